import type { PlaylistRecord } from '../../src/course-data/index.ts';
import { goTo } from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { sound } from '../../tools/course/film.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, seascape, stop } from '../parts.ts';

/** The music that slides name as their `globalAudioId`. */
export const backgroundMusic = [sound('shipsBand', media.asset('morning.mp3'))];

/** One tune after the other, for as long as the learner stays on these slides. */
export const concertMusic: PlaylistRecord = {
  slideids: ['concert'],
  filenames: ['evening.mp3', 'morning.mp3'],
  volume: 60,
  loop: true,
};

/** Notes rise above the deck, one after the other. */
const notes = Array.from({ length: 4 }, (_, index) =>
  shape({
    name: `note${index + 1}`,
    x: 700 + index * 104,
    y: 420 - index * 44,
    width: 56,
    height: 64,
    details: [
      path('M 18,52 V 12 L 50,4 V 44', { stroke: colours.sea, strokeWidth: 5 }),
      path('M 2,52 a 9,6 0 1,0 18,0 a 9,6 0 1,0 -18,0 z', { fill: colours.sea }),
      path('M 34,44 a 9,6 0 1,0 18,0 a 9,6 0 1,0 -18,0 z', { fill: colours.sea }),
    ],
    extras: { appears: 600 + index * 600 },
  }),
);

const onward = (text: string, slide: string) =>
  button({ name: 'onward', x: margin, y: 200, text, onRelease: [goTo(slide)] });

/** The music begins here and plays on over the next slide. */
export const band: Slide = {
  name: 'band',
  title: 'The band strikes up',
  background: colours.mist,
  globalAudioId: 'shipsBand',
  objects: [
    ...stop('The band strikes up', 'Go on to the next slide, and the music comes with you.'),
    onward('Take a stroll', 'stroll'),
    seascape('ferry'),
    ...notes,
  ],
};

export const stroll: Slide = {
  name: 'stroll',
  title: 'A stroll on deck',
  background: colours.paper,
  globalAudioId: 'shipsBand',
  objects: [
    ...stop('A stroll on deck', 'It is still the same tune. On the next slide it makes room.'),
    onward('To the concert', 'concert'),
    seascape('ferryAgain'),
    ...notes,
  ],
};

/** A list of tunes: it pauses when the slide does. */
export const concert: Slide = {
  name: 'concert',
  title: 'A concert at dusk',
  background: colours.dusk,
  duration: 30_000,
  objects: [
    ...stop(
      'A concert at dusk',
      'Two tunes take turns for as long as you listen. Pause the slide, and the band waits.',
    ),
    seascape('ferryAtDusk'),
    ...notes,
  ],
};
