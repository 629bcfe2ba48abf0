/*
 * Lays out a menu of picture cards in a grid, with a line of progress and a button to the exam
 * below it. Each row of `stops` becomes one card through `card`, which works out the place from
 * the row's index and jumps to the slide named first in the row. The order of the rows is
 * therefore the order on the stage.
 */
import { goTo } from '../../tools/course/actions.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, heading, margin } from '../parts.ts';

/** Where each card leads, the scene that begins there, what it shows, and its picture. */
const stops = [
  ['states', 'On board', 'Looks, layers, numbers', 'card-aboard.png'],
  ['cargo', 'Lend a hand', 'Drag, drop and sort', 'card-deck.png'],
  ['motion', 'Under way', 'All that moves', 'card-underway.png'],
  ['wheelhouse', 'On watch', 'Dials, fields and lists', 'card-watch.png'],
  ['map', 'Round the harbour', 'Pictures that explain', 'card-harbour.png'],
  ['sounds', 'Sound and film', 'Listen, watch, read along', 'card-quay.png'],
  ['windows', 'Beyond the slide', 'Windows and web pages', 'card-windows.png'],
  ['kept', 'Back home', 'Memory, clocks and keys', 'card-home.png'],
] as const;

/**
 * Four cards of 256 with three gaps of 32 take 1120 pixels; a fifth column would need 1408.
 */
const COLUMNS = 4;
/**
 * Two rows of this height start at 176 and 400 and end at 604, just above the progress line at
 * 632. A ninth stop would open a third row at 624 and run into it.
 */
const CARD = { width: 256, height: 204 };

/**
 * The remainder of the index gives the column and the whole quotient the row: index 5 is column 1,
 * row 1, so x is `margin + 288` and y is 400. The slide's name serves twice, in the object's name
 * and as the target of the jump.
 */
const card = (
  [slide, title, promise, picture]: (typeof stops)[number],
  index: number,
): StageObject =>
  shape({
    name: `to${slide}`,
    x: margin + (index % COLUMNS) * (CARD.width + 32),
    y: 176 + Math.floor(index / COLUMNS) * (CARD.height + 20),
    ...CARD,
    radius: 16,
    fill: colours.white,
    stroke: colours.line,
    strokeWidth: 2,
    picture: media.asset(picture),
    text: [{ text: `${title}\n`, style: type.heading }, promise],
    textStyle: type.small,
    textBox: { padding: [16, 12], valign: 'bottom' },
    states: { _default_Hover: { fill: colours.mist, stroke: colours.sea } },
    onRelease: [goTo(slide)],
  });

/** The player itself keeps count: "3 of 12". */
const progress = '%_playerVars.#projectSlidesViewed% of %_playerVars.#projectTotalSlides%';

/** The tour's table of contents: each card leads to the first slide of a scene. */
export const chart: Slide = {
  name: 'chart',
  title: 'Where to?',
  background: colours.paper,
  objects: [
    ...heading('Where to?', 'Pick a stop, or see them all, one after the other.'),
    shape({
      name: 'compass',
      x: 1104,
      y: 56,
      width: 96,
      height: 96,
      picture: media.asset('compass.png'),
    }),
    ...stops.map(card),
    liveText({
      name: 'progress',
      x: margin,
      y: 632,
      width: 840,
      height: 52,
      text: `You have seen ${progress} slides. Ready for your licence?`,
      style: type.body,
      valign: 'center',
    }),
    button({
      name: 'toExam',
      x: 1000,
      y: 632,
      text: 'To the exam',
      onRelease: [goTo('signal')],
    }),
  ],
};
