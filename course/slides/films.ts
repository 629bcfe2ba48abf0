import { film, play, playSlideFrom } from '../../tools/course/film.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, stop, text } from '../parts.ts';

/** A video that the timeline starts, with its controls, and one that a button starts. */
export const films: Slide = {
  name: 'films',
  title: 'Across the harbour',
  background: colours.paper,
  duration: 20_000,
  cues: [{ kind: 'ontimelinetick', time: 3000, actions: [play('crossing')] }],
  objects: [
    ...stop('Across the harbour', 'The ferry casts off after three seconds.'),
    film({
      name: 'crossing',
      x: margin,
      y: 184,
      width: 704,
      height: 396,
      video: media.asset('crossing-640x360.mp4'),
      poster: media.asset('crossing.jpg'),
      label: 'The ferry crosses the harbour',
      hasControls: true,
    }),
    film({
      name: 'lighthouse',
      x: 816,
      y: 184,
      width: 384,
      height: 216,
      video: media.asset('lighthouse-640x360.mp4'),
      poster: media.asset('lighthouse.jpg'),
      label: 'A lighthouse turns its beam',
    }),
    text({
      name: 'dark',
      x: 816,
      y: 424,
      width: 384,
      text: 'When it gets dark, someone has to light the lamp.',
    }),
    button({
      name: 'castOff',
      x: 816,
      y: 584,
      width: 184,
      text: 'Cast off again',
      quiet: true,
      onRelease: playSlideFrom(2000),
    }),
    button({
      name: 'halfway',
      x: 1016,
      y: 584,
      width: 184,
      text: 'Half-way over',
      quiet: true,
      onRelease: playSlideFrom(9000),
    }),
    button({
      name: 'light',
      x: 816,
      y: 500,
      text: 'Light the lamp',
      onRelease: [play('lighthouse')],
    }),
  ],
};
