/*
 * Lets the learner play with two sounds and with the timeline that starts them. The cues play the
 * water at 0 and the guide at 2000 milliseconds, and the buttons act either on one sound by its
 * name or on the slide as a whole. Times are repeated in several places and must move together:
 * "To the guide" jumps to the very moment of the guide's cue, and "To the bell" to 7000, one
 * second before the bell's text appears.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import {
  pause,
  pauseSlide,
  play,
  playOrPause,
  playSlideFrom,
  resumeSlide,
  setVolume,
  sound,
} from '../../tools/course/film.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/**
 * One button on a board. The record is spread last into the button, so what it sets wins over the
 * board's defaults.
 */
interface Choice {
  name: string;
  text: string;
  /**
   * Replaces the usual 142. Columns are 150 apart, so a wider button needs the place beside it to
   * be free, as with the guide's single button of 184.
   */
  width?: number;
  /**
   * Takes a list: single actions are wrapped in brackets, while playSlideFrom already gives
   * something that fits here as it is.
   */
  onRelease: ActionRecord[];
}

/** A panel with a title, a line below it, and pairs of buttons. */
const board = (
  name: string,
  place: number,
  title: string,
  line: string,
  choices: Choice[],
): StageObject[] => {
  // Panels are 356 wide and start 382 apart, which leaves 26 between them.
  const x = margin + place * 382;
  // Buttons fill two columns row by row: the fourth, at index 3, lands at x + 182 and y 464. The
  // first alone is not quiet. A fifth would start at 532, just above the panel's lower edge at
  // 552.
  return [
    panel({ name: `${name}Panel`, x, y: 216, width: 356, height: 336 }),
    text({ name: `${name}Title`, x: x + 32, y: 248, width: 292, text: title, style: type.heading }),
    text({ name: `${name}Line`, x: x + 32, y: 286, width: 292, text: line }),
    ...choices.map((choice, index) =>
      button({
        x: x + 32 + (index % 2) * 150,
        y: 396 + Math.floor(index / 2) * 68,
        width: 142,
        quiet: index > 0,
        ...choice,
      }),
    ),
  ];
};

/** Two sounds that the timeline starts. Buttons play them, and the slide as a whole. */
export const sounds: Slide = {
  name: 'sounds',
  title: 'On the quay',
  background: colours.paper,
  duration: 12_000,
  audiolib: [
    sound('water', media.asset('quay-waves.mp3')),
    sound('guide', media.asset('quay-guide.mp3')),
  ],
  cues: [
    { kind: 'ontimelinetick', time: 0, actions: [play('water')] },
    { kind: 'ontimelinetick', time: 2000, actions: [play('guide')] },
  ],
  objects: [
    ...stop('On the quay', 'You hear the water first, and after two seconds the guide.'),
    ...board('waterSound', 0, 'The water', 'As loud as you like it.', [
      { name: 'playWater', text: 'Play', onRelease: [play('water')] },
      { name: 'pauseWater', text: 'Pause', onRelease: [pause('water')] },
      { name: 'softer', text: 'Softer', onRelease: [setVolume('water', 25)] },
      { name: 'louder', text: 'Louder', onRelease: [setVolume('water', 100)] },
    ]),
    ...board('guideSound', 1, 'The guide', 'Turn on the captions, and read along.', [
      { name: 'toggleGuide', text: 'Stop or go on', width: 184, onRelease: [playOrPause('guide')] },
    ]),
    ...board('slideTime', 2, 'The slide', 'What it plays waits with it, and goes on with it.', [
      { name: 'pauseAll', text: 'Pause', onRelease: [pauseSlide] },
      { name: 'resumeAll', text: 'Go on', onRelease: [resumeSlide] },
      { name: 'toGuide', text: 'To the guide', onRelease: playSlideFrom(2000) },
      { name: 'toBell', text: 'To the bell', onRelease: playSlideFrom(7000) },
    ]),
    text({
      name: 'bell',
      x: margin,
      y: 592,
      width: 800,
      text: 'There goes the bell. All aboard!',
      style: type.heading,
      extras: { appears: 8000 },
    }),
  ],
  notes: '<p>Captions are on when the player variable `displayCaptions` is.</p>',
};
