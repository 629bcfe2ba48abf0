/*
 * Offers three ways to open a slide in a window and defines the slides for two of them, the
 * postcard and the album. `offer` turns each entry of `ways` into a panel, its words and a button
 * that runs the entry's action. The opened slides are found by name, so the names in `ways` must
 * match those given to `postcard` and to the first album page. Each of them carries a `close`
 * button that leads back, and the album pages also link to each other.
 */
import { closeWindow, goTo } from '../../tools/course/actions.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, harbourView, margin, openWater, panel, stop, text } from '../parts.ts';

/**
 * The second argument of `goTo` picks the kind of window. `name` becomes the prefix of the object
 * names that `offer` builds, so it must differ between entries.
 */
const ways = [
  {
    name: 'picture',
    title: 'A lightbox',
    words: 'One slide above the course, and nothing else.',
    action: goTo('postcard', 'LightboxWnd'),
  },
  {
    name: 'album',
    title: 'An album',
    words: 'Several slides in one box, to leaf through.',
    action: goTo('albumCompass', 'LightboxControlsWnd'),
  },
  {
    name: 'news',
    title: 'A message',
    words: 'A few words that want an answer before you go on.',
    action: goTo('HarbourNewsSlide', 'MessageWnd'),
  },
];

/**
 * Returns three objects for one entry, which is why the slide uses `flatMap`. The buttons all read
 * "Open", so each label adds the title to tell them apart.
 */
const offer = ({ name, title, words, action }: (typeof ways)[number], index: number) => {
  // A step of 384 is the panel's width of 352 plus a gap of 32. The third panel therefore starts
  // 768 pixels right of the margin.
  const x = margin + index * 384;
  return [
    panel({ name: `${name}Panel`, x, y: 216, width: 352, height: 264 }),
    text({
      name: `${name}Words`,
      x: x + 28,
      y: 244,
      width: 296,
      text: [{ text: `${title}\n`, style: type.heading }, words],
    }),
    button({
      name: `${name}Open`,
      x: x + 28,
      y: 400,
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
    ...stop('Above the slide', 'What opens here lies above the course, which waits below.'),
    ...ways.flatMap(offer),
    openWater(),
  ],
};

/**
 * The object name is fixed, so a slide should hold one of these; the position is left to the
 * caller.
 */
const close = (x: number, y: number): StageObject =>
  button({ name: 'close', x, y, text: 'Back to the tour', onRelease: [closeWindow()] });

/**
 * Opened by the first entry of `ways`. It links to no other slide, so `close` is its only button.
 */
export const postcard: Slide = {
  name: 'postcard',
  title: 'A postcard',
  background: colours.paper,
  unlisted: true,
  objects: [
    harbourView(),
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
      y: 332,
      width: 480,
      text: 'The sun rises behind the lighthouse, whatever the map says.',
      style: type.lead,
    }),
    close(margin, 448),
  ],
};

/**
 * Builds an album page. The turn button goes to the next page, or to the previous one where there
 * is no next, or to the page itself if it has neither. With two pages it therefore leads back and
 * forth. The title also serves as the picture's label.
 */
const page = (
  name: string,
  picture: string,
  place: { x: number; y: number; width: number; height: number },
  title: string,
  neighbours: Pick<Slide, 'next' | 'previous' | 'layout'>,
): Slide => ({
  name,
  title,
  background: colours.mist,
  unlisted: true,
  ...neighbours,
  objects: [
    text({ name: 'title', x: margin, y: 56, width: 680, text: title, style: type.title }),
    shape({
      name: 'picture',
      ...place,
      picture: media.asset(picture),
      label: title,
      extras: { accType: 'image' },
    }),
    button({
      name: 'turn',
      x: 776,
      y: 56,
      text: 'Turn the page',
      quiet: true,
      onRelease: [goTo(neighbours.next ?? neighbours.previous ?? name)],
    }),
    close(1000, 56),
  ],
});

/**
 * The links are written on both sides, so adding or renaming a page means changing its neighbours'
 * `next` and `previous`, and perhaps their `layout`.
 */
export const album: Slide[] = [
  page('albumCompass', 'compass.png', { x: 430, y: 200, width: 420, height: 420 }, 'The compass', {
    layout: 'first',
    next: 'albumFerry',
  }),
  page('albumFerry', 'ferry.png', { x: 0, y: 320, width: 1280, height: 400 }, 'The ferry', {
    layout: 'last',
    previous: 'albumCompass',
  }),
];
