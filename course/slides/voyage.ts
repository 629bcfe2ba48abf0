/*
 * Builds a slide whose printed-looking paragraph holds numbers that change while it is being read.
 * The timeline cues add to `miles` as time passes, and the two buttons change `guests` and the
 * wind. None of them touches the text itself: the `log` paragraphs refer to the variables between
 * percent signs. Both of the slide's own variables have `resume: false` and start at 3 miles and
 * 12 guests, so one press of the first button makes 40.
 */
import type { TimelineCue } from '../../src/course-data/index.ts';
import { add, random, setVariable } from '../../tools/course/actions.ts';
import { richText } from '../../tools/course/richText.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, fonts, type } from '../look.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/**
 * Marks the three phrases whose numbers can change. The phrase about the soup takes only the font,
 * without this colour, because it is fixed text.
 */
const strong = { font: fonts.strong, colour: colours.sea };

/** The ferry sails on while its log is read. Milliseconds between two miles. */
const MILE = 1500;
/**
 * Sets both the number of cues and the slide's duration, so the two stay in step. The last cue
 * falls at 36000 ms and the slide ends one `MILE` later, at 37500, with the count gone from 3 to
 * 27.
 */
const MILES = 24;

/**
 * The index counts from 0, so the added 1 puts the first cue at 1500 ms instead of at the very
 * start. Each cue adds to the variable and sets no total, so the result depends on its starting
 * value.
 */
const mile = (index: number): TimelineCue => ({
  kind: 'ontimelinetick',
  time: (index + 1) * MILE,
  actions: [add('@miles', 1)],
});

/** A text set like a printed one, in which the numbers change. */
export const voyage: Slide = {
  name: 'voyage',
  title: 'The voyage so far',
  background: colours.paper,
  duration: (MILES + 1) * MILE,
  cues: Array.from({ length: MILES }, (_, index) => mile(index)),
  variables: [
    { kind: 'variable', name: 'miles', type: 'number', value: 3, resume: false },
    { kind: 'variable', name: 'guests', type: 'number', value: 12, resume: false },
  ],
  objects: [
    ...stop('The voyage so far', 'The log writes itself while you read, and its lines stay flush.'),
    panel({ name: 'page', x: margin, y: 208, width: 736, height: 424 }),
    richText({
      name: 'log',
      x: margin + 48,
      y: 248,
      width: 640,
      height: 344,
      style: { ...type.body, size: 24, lineHeight: 1.55, colour: colours.ink },
      paragraphs: [
        {
          justification: 'justify',
          spacingAfter: 9,
          text: [
            'Cast off at a quarter past nine with ',
            { text: '%@guests% passengers', style: strong },
            ' aboard and a wind of ',
            { text: 'force %@wind%', style: strong },
            ' on the port side. We have sailed ',
            { text: '%@miles% miles', style: strong },
            ' since, past the old mole and the three buoys, and the lighthouse has answered our horn.',
          ],
        },
        {
          justification: 'justify',
          text: [
            'Two dolphins kept us company as far as the sandbank. The cook says that ',
            { text: 'the soup stays in its pot', style: { font: fonts.strong } },
            ' up to force five, and that nobody has ever asked for it beyond that. The harbour is in sight.',
          ],
        },
      ],
    }),
    text({
      name: 'question',
      x: 872,
      y: 232,
      width: 328,
      text: 'Change the day',
      style: type.heading,
    }),
    text({
      name: 'hint',
      x: 872,
      y: 272,
      width: 328,
      text: 'The words move up and make room for what is new.',
    }),
    button({
      name: 'board',
      x: 872,
      y: 388,
      width: 248,
      text: 'A school class boards',
      onRelease: [add('@guests', 28)],
    }),
    button({
      name: 'blow',
      x: 872,
      y: 460,
      width: 248,
      text: 'The wind turns',
      quiet: true,
      onRelease: [setVariable('@wind', random(1, 6))],
    }),
  ],
};
