import type { PlaylistRecord } from '../../src/course-data/index.ts';
import { goTo } from '../../tools/course/actions.ts';
import { sound } from '../../tools/course/film.ts';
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
  ],
};

export const stroll: Slide = {
  name: 'stroll',
  title: 'A stroll on deck',
  background: colours.sand,
  globalAudioId: 'shipsBand',
  objects: [
    ...stop('A stroll on deck', 'It is still the same tune. On the next slide it makes room.'),
    onward('To the concert', 'concert'),
    seascape('ferryAgain'),
  ],
};

/** A list of tunes: it pauses when the slide does. */
export const concert: Slide = {
  name: 'concert',
  title: 'A concert at dusk',
  background: colours.mist,
  duration: 30_000,
  objects: [
    ...stop(
      'A concert at dusk',
      'Two tunes take turns for as long as you listen. Pause the slide, and the band waits.',
    ),
    seascape('ferryAtDusk'),
  ],
};
