/*
 * Builds a question in which words are dragged into two gaps. Each word carries the path of its
 * choice as `connectdata`; the response is collected from the `$DragConnectData` of each gap and
 * the right answers are written as the same paths.
 */
import { goTo } from '../../tools/course/actions.ts';
import { dragMatch } from '../../tools/course/questionControls.ts';
import { dutySlide } from '../duties.ts';
import { colours, type } from '../look.ts';
import { margin, text } from '../parts.ts';

/**
 * The order fixes the ids `word1` to `word5` and the places in the row, 216 pixels apart: 176 for
 * a word and 40 between.
 */
const words = ['a crew', 'a parrot', 'a chart', 'a cannon', 'a mermaid'];
/**
 * Each entry must be spelled exactly as in `words`.
 */
const right = ['a crew', 'a chart'];
/**
 * These name the drop areas and are reused to collect and review them.
 */
const gaps = ['firstGap', 'secondGap'];

/**
 * Gaps and words share one size, so a word fits its gap.
 */
const size = { width: 176, height: 48 };
/**
 * `as const` keeps `style` a literal type instead of any string.
 */
const look = { style: 'wordbank', textStyle: type.label, hover: colours.mist } as const;
/**
 * "a chart" has index 2 and gives `choices.word3`. An unlisted word would give `word0`, which
 * matches no choice.
 */
const choiceOf = (word: string) => `choices.word${words.indexOf(word) + 1}`;

/** Words to drag into the gaps of a sentence. */
export const wordbank = dutySlide({
  name: 'wordbank',
  title: 'Before we cast off',
  type: 'wordbank',
  question: 'What does every ferry need?',
  lead: 'Drag two words into the gaps. Another word takes the place of the first.',
  choices: words.map((lmstext, index) => ({ id: `word${index + 1}`, lmstext })),
  objects: [
    ...['No ferry leaves without', 'and'].map((words, index) =>
      text({
        name: `sentence${index}`,
        x: index ? 582 : margin + 40,
        y: 273,
        width: index ? 48 : 264,
        text: words,
        style: { ...type.lead, colour: colours.ink },
      }),
    ),
    ...gaps.map((name, index) =>
      dragMatch({
        kind: 'droparea',
        name,
        x: 390 + index * 244,
        y: 266,
        ...size,
        ...look,
        label: index ? 'Second gap' : 'First gap',
      }),
    ),
    ...words.map((word, index) =>
      dragMatch({
        kind: 'dragitem',
        name: `word${index + 1}`,
        ...size,
        ...look,
        text: word,
        x: margin + 40 + index * 216,
        y: 440,
        connectdata: choiceOf(word),
        reviewdata: right.includes(word) ? 'right' : '',
      }),
    ),
  ],
  collect: gaps.map((gap) => ({
    kind: 'addchoiceresponse',
    interactionId: '@question',
    type: 'property',
    value: `@${gap}.$DragConnectData`,
  })),
  right: right.map((word) => ({ choiceid: choiceOf(word) })),
  reviewed: [...gaps, ...words.map((_, index) => `word${index + 1}`)],
  lesson: 'A crew sails her, and a chart finds the way. The parrot may come, too.',
  next: goTo('signs'),
});
