/*
 * Plays one slide inside another. The inner slide is an ordinary one, marked as unlisted, and the
 * outer one refers to it by its name in a frame that the two buttons hide and show. Hiding affects
 * the frame alone, so the dark rim behind it stays. Two more buttons lead on to other slides.
 */
import { goTo, hide, show } from '../../tools/course/actions.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { slideFrame } from '../../tools/course/slideFrame.ts';
import { boat } from '../boat.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, stop, text } from '../parts.ts';

/**
 * The size of the inner slide and of the frame around it, shared so that the one fits the other
 * exactly. The rim adds 24 to both and starts 12 further left and higher, which leaves an even
 * border of 12. The contents of the inner slide do not follow this size: its picture is 720 high
 * and starts at -320, so its lower 400 fill the view, and the boat starts at -60, beyond the left
 * edge.
 */
const view = { width: 640, height: 400 };

/** What is seen through the porthole: a slide like any other. */
export const openSea: Slide = {
  name: 'openSea',
  title: 'The open sea',
  ...view,
  background: colours.mist,
  unlisted: true,
  objects: [
    shape({
      name: 'sea',
      x: 0,
      y: -320,
      width: 640,
      height: 720,
      picture: media.asset('harbour.jpg'),
    }),
    boat({
      way: [
        [-60, 300],
        [140, 300],
        [240, 340],
        [400, 340],
      ],
      appears: 300,
      duration: 3500,
    }),
    text({
      name: 'greeting',
      x: 32,
      y: 352,
      width: 400,
      text: 'This is another slide.',
      style: { ...type.heading, colour: colours.white },
    }),
  ],
};

/** A slide that plays inside this one. */
export const porthole: Slide = {
  name: 'porthole',
  title: 'The porthole',
  background: colours.paper,
  objects: [
    ...stop('The porthole', 'Open it, and the slide behind it plays from its beginning.'),
    shape({
      name: 'rim',
      x: margin - 12,
      y: 204,
      width: view.width + 24,
      height: view.height + 24,
      radius: 24,
      fill: colours.ink,
    }),
    slideFrame({
      name: 'glass',
      x: margin,
      y: 216,
      ...view,
      slide: 'openSea',
      fill: colours.mist,
    }),
    button({ name: 'shut', x: 784, y: 216, text: 'Shut it', onRelease: [hide('glass')] }),
    button({
      name: 'open',
      x: 784,
      y: 292,
      text: 'Open it',
      quiet: true,
      onRelease: [show('glass')],
    }),
    text({
      name: 'more',
      x: 784,
      y: 448,
      width: 400,
      text: 'Web pages fit into a slide as well, and even a whole course.',
    }),
    button({
      name: 'toNotices',
      x: 784,
      y: 520,
      text: 'Web pages',
      quiet: true,
      onRelease: [goTo('office')],
    }),
    button({
      name: 'toTow',
      x: 1000,
      y: 520,
      text: 'A course',
      quiet: true,
      onRelease: [goTo('tow')],
    }),
  ],
};
