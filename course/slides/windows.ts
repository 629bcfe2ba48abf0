import { closeWindow, goTo } from '../../tools/course/actions.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, heading, margin, panel, text } from '../parts.ts';

const ways = [
  {
    name: 'picture',
    title: 'A lightbox',
    words: 'One slide above the course, and nothing else.',
    action: goTo('postcard', 'LightboxWnd'),
  },
  {
    name: 'album',
    title: 'With controls',
    words: 'Several slides to leaf through, with buttons of their own.',
    action: goTo('albumCompass', 'LightboxControlsWnd'),
  },
  {
    name: 'news',
    title: 'A message',
    words: 'A few words that want an answer before you go on.',
    action: goTo('HarbourNewsSlide', 'MessageWnd'),
  },
];

const offer = ({ name, title, words, action }: (typeof ways)[number], index: number) => {
  const x = margin + index * 384;
  return [
    panel({ name: `${name}Panel`, x, y: 232, width: 352, height: 256 }),
    text({
      name: `${name}Words`,
      x: x + 28,
      y: 260,
      width: 296,
      text: [{ text: `${title}\n`, style: type.heading }, words],
    }),
    button({
      name: `${name}Open`,
      x: x + 28,
      y: 408,
      text: 'Open',
      label: `Open: ${title}`,
      width: 128,
      onRelease: [action],
    }),
  ];
};

/** Slides that open in windows of their own, above this one. */
export const windows: Slide = {
  name: 'windows',
  title: 'Above the slide',
  background: colours.paper,
  objects: [
    ...heading('Above the slide', 'What opens here lies above the course, which waits below.'),
    ...ways.flatMap(offer),
  ],
};

const close = (): StageObject =>
  button({
    name: 'close',
    x: margin,
    y: 588,
    text: 'Back to the tour',
    onRelease: [closeWindow()],
  });

export const postcard: Slide = {
  name: 'postcard',
  title: 'A postcard',
  background: colours.paper,
  unlisted: true,
  objects: [
    shape({
      name: 'view',
      x: 640,
      y: 0,
      width: 640,
      height: 720,
      picture: media.asset('harbour.jpg'),
      label: 'A sailing boat passes a lighthouse at dawn',
      extras: { accType: 'image' },
    }),
    text({
      name: 'greeting',
      x: margin,
      y: 168,
      width: 480,
      text: 'Greetings from the harbour',
      style: type.poster,
    }),
    text({
      name: 'words',
      x: margin,
      y: 400,
      width: 460,
      text: 'The sun rises behind the lighthouse, whatever the map says.',
      style: type.lead,
    }),
    close(),
  ],
};

const page = (
  name: string,
  picture: string,
  size: { width: number; height: number },
  title: string,
  neighbours: Pick<Slide, 'next' | 'previous' | 'layout'>,
): Slide => ({
  name,
  title,
  background: colours.mist,
  unlisted: true,
  ...neighbours,
  objects: [
    text({ name: 'title', x: margin, y: 56, width: 800, text: title, style: type.title }),
    shape({
      name: 'picture',
      x: 640 - size.width / 2,
      y: 168,
      ...size,
      picture: media.asset(picture),
      label: title,
      extras: { accType: 'image' },
    }),
    close(),
  ],
});

export const album: Slide[] = [
  page('albumCompass', 'compass.png', { width: 360, height: 360 }, 'The compass', {
    layout: 'first',
    next: 'albumFerry',
  }),
  page('albumFerry', 'ferry.png', { width: 1120, height: 350 }, 'The ferry', {
    layout: 'last',
    previous: 'albumCompass',
  }),
];
