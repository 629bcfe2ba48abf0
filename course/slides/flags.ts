/*
 * Shows three ships, each with a flag and a drop-down list, and hands the three choices in as one
 * matching question. `flags` gives the drawing and the right answer, `meanings` the wording;
 * `ship` draws from both, and `answer` builds the question from the same two. They meet in ids of
 * the form `choices.pilot`, which the list items carry and the right pairs name. Once the answer
 * is right, the lists are disabled.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import { setEnabled } from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { dropList } from '../../tools/course/dropList.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { handIn } from '../handIn.ts';
import { colours, type } from '../look.ts';
import { margin, panel, stop } from '../parts.ts';

/**
 * The keys become choice ids, so each `says` in `flags` must be one of them. Six meanings for
 * three flags leave three that fit none.
 */
const meanings = {
  diver: 'I have a diver down',
  pilot: 'I have a pilot on board',
  overboard: 'Man overboard',
  healthy: 'All healthy, let me in',
  dangerous: 'I carry dangerous goods',
  clear: 'Keep clear of me',
};

/**
 * Fills the part that `over` outlines: the right half of `hotel`, a triangle on `oscar`.
 */
const red = '#C8372D';
const yellow = '#F2C230';

/** Each flag with its colours, and what it says. */
const flags = [
  { name: 'hotel', says: 'pilot', fill: colours.white, over: 'M 108,0 H 216 V 144 H 108 z' },
  { name: 'oscar', says: 'overboard', fill: yellow, over: 'M 0,0 H 216 V 144 z' },
  { name: 'quebec', says: 'healthy', fill: yellow, over: '' },
] as const;

/**
 * `hotel` becomes `hotelList`. The list, the collected pairs and the final disabling all take the
 * name from here, so they cannot drift apart.
 */
const listOf = (flag: string) => `${flag}List`;

/**
 * Returns a panel, a flag and a list, which the slide flattens into its objects. `over` is
 * measured inside the flag's 216 by 144 box; when it is empty, as for `quebec`, no path is added.
 */
const ship = ({ name, fill, over }: (typeof flags)[number], index: number): StageObject[] => {
  // A panel of 352 and a gap of 32 make the step of 384, so the third ship starts at `margin +
  // 768`.
  const x = margin + index * 384;
  return [
    panel({ name: `${name}Ship`, x, y: 208, width: 352, height: 352 }),
    shape({
      name,
      x: x + 68,
      y: 248,
      width: 216,
      height: 144,
      fill,
      stroke: colours.ink,
      strokeWidth: 2,
      details: over ? [path(over, { fill: red })] : [],
      label: `The flag ${name}`,
      extras: { accType: 'image' },
    }),
    dropList({
      name: listOf(name),
      x: x + 32,
      y: 456,
      width: 288,
      height: 40,
      prompt: 'What does it say?',
      items: Object.fromEntries(
        Object.entries(meanings).map(([id, words]) => [`choices.${id}`, words]),
      ),
      style: { ...type.body, colour: colours.ink },
      hover: colours.mist,
      shuffle: true,
      extras: { resume: true },
    }),
  ];
};

/**
 * Pairs each flag's statement with the data of the item selected in its list, then compares that
 * with `says`.
 */
const answer = handIn({
  name: 'flags',
  question: 'What do the flags say?',
  type: 'matching',
  statements: flags.map(({ name }) => ({ id: name, lmstext: name })),
  choices: Object.entries(meanings).map(([id, lmstext]) => ({ id, lmstext })),
  collect: flags.map(
    ({ name }): ActionRecord => ({
      kind: 'addpairresponse',
      interactionId: '@question',
      valuea: `statements.${name}`,
      valueb: `@${listOf(name)}.$SelectedItemData`,
    }),
  ),
  right: flags.map(({ name, says }) => ({
    kind: 'pair',
    statementid: `statements.${name}`,
    choiceid: `choices.${says}`,
  })),
  onRight: flags.map(({ name }) => setEnabled(`@${listOf(name)}`, false)),
  y: 608,
  button: 'Signal back',
  praise: 'Understood. They wave back.',
  advice: 'They shake their heads. Try again.',
});

/** Lists that open over the slide. There is little room below them, so they scroll. */
export const flagSignals: Slide = {
  name: 'flagSignals',
  title: 'Flag signals',
  background: colours.paper,
  resume: true,
  interactions: [answer.question],
  objects: [
    ...stop('Flag signals', 'Three ships tell you something. Choose what it is.'),
    ...flags.flatMap(ship),
    ...answer.objects,
  ],
};
