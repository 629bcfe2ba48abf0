/*
 * Defines two slides that each bind a film to the same presenter, so she goes on speaking from one
 * to the next with a film of its own for each. The films are looked up by file name when the
 * module loads, and the first slide's button leads to the second by its name.
 */
import { goTo } from '../../tools/course/actions.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, seascape, stop } from '../parts.ts';

/** Leila speaks beside the slide, in the player's own panel. */
const leila = (film: string): Slide['presenterRef'] => ({
  id: 'leila',
  videodata: { assetId: media.asset(film).id },
});

export const captain: Slide = {
  name: 'captain',
  title: 'Meet the captain',
  background: colours.paper,
  duration: 19_000,
  presenterRef: leila('leila-rail-480x270.mp4'),
  objects: [
    ...stop(
      'Meet the captain',
      'Leila speaks beside the slide, or in the menu of a small screen. Pause, and she waits.',
    ),
    button({ name: 'goAshore', x: margin, y: 200, text: 'Go ashore', onRelease: [goTo('ashore')] }),
    seascape('harbourFerry'),
  ],
};

/**
 * The name is what the button on the captain's slide goes to, so the two have to change together.
 */
export const ashore: Slide = {
  name: 'ashore',
  title: 'Mind the step',
  background: colours.paper,
  duration: 8000,
  presenterRef: leila('leila-ashore-480x270.mp4'),
  objects: [...stop('Mind the step', 'A new slide, and Leila begins anew.'), seascape('shore')],
};
