import { goTo } from '../../tools/course/actions.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, heading, margin } from '../parts.ts';

/** Where each entry leads, and what it promises. */
const stops = [
  ['states', 'Cabins', 'Lit up, and one stays picked'],
  ['layers', 'The ferry', 'Layers open above the deck'],
  ['variables', 'Passengers', 'Numbers and words that count'],
  ['voyage', 'The voyage', 'Words that change as you read'],
  ['notices', 'Notices', 'Lists, links and two directions'],
  ['motion', 'Under way', 'All that can move, moves'],
  ['masks', 'Curtains', 'Fourteen ways to come and go'],
  ['telescope', 'The telescope', 'A closer look at the lighthouse'],
  ['porthole', 'The porthole', 'Another slide, inside a slide'],
  ['windows', 'Windows', 'Slides that open above the slide'],
  ['turned', 'Flags', 'Turned, and still in reach'],
  ['gate', 'The gate', 'A slide that may hold you back'],
  ['map', 'The map', 'Press it, and it grows'],
  ['sounds', 'The quay', 'Sounds in step with the slide'],
  ['films', 'The crossing', 'Films, by time or by hand'],
  ['band', 'Music', 'It plays on over several slides'],
  ['wheelhouse', 'The wheelhouse', 'Slide and turn what steers her'],
  ['logbook', 'The logbook', 'Write down what happened'],
  ['radio', 'On the radio', 'Answer in writing'],
  ['flagSignals', 'Flag signals', 'Choose what they say'],
  ['cargo', 'Deck hands', 'Drag, drop and put in order'],
  ['keyboard', 'The bells', 'Rung by hand or by keyboard'],
  ['kept', 'The bay', 'Is as you left it when you return'],
] as const;

const COLUMNS = 4;
/** Pixels, for all rows together and from one to the next. */
const HEIGHT = 440;
const rowHeight = HEIGHT / Math.ceil(stops.length / COLUMNS);

const entry = ([slide, title, promise]: (typeof stops)[number], index: number): StageObject =>
  shape({
    name: `to${slide}`,
    x: margin + (index % COLUMNS) * 288,
    y: 184 + Math.floor(index / COLUMNS) * rowHeight,
    width: 256,
    height: rowHeight - 14,
    radius: 16,
    fill: colours.white,
    stroke: colours.line,
    strokeWidth: 2,
    text: [{ text: `${title}\n`, style: type.heading }, promise],
    textStyle: type.small,
    textBox: { padding: [20, 2], valign: 'center' },
    states: { _default_Hover: { fill: colours.mist, stroke: colours.sea } },
    onRelease: [goTo(slide)],
  });

/** The player itself keeps count: "3 of 12, 25%". */
const progress =
  '%_playerVars.#projectSlidesViewed% of %_playerVars.#projectTotalSlides%, %_playerVars.#projectProgress%,';

/** The tour's table of contents: each card goes to a slide. */
export const chart: Slide = {
  name: 'chart',
  title: 'Where to?',
  background: colours.paper,
  objects: [
    ...heading('Where to?', 'Pick a stop. Each of them leads back here.'),
    shape({
      name: 'compass',
      x: 1104,
      y: 56,
      width: 96,
      height: 96,
      picture: media.asset('compass.png'),
    }),
    ...stops.map(entry),
    liveText({
      name: 'progress',
      x: margin,
      y: 632,
      width: 800,
      height: 52,
      text: `You have seen ${progress} of the tour. When you are ready, earn your licence.`,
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
