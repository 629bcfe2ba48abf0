/*
 * Shows how the quiz ended and offers the ways on from there: review, another try, printing and
 * the chart. Score, percentage and pass mark are read live from the quiz, while two course
 * variables, isReviewing and pointsSeen, steer the looking back. On each start of the slide
 * isReviewing is cleared, one of the two stamps is shown and the other hidden, and the review
 * button is set. That button works only while the score is below the points seen: 20 of 30 seen
 * enables it, 20 of 20 leaves nothing to look at and disables it.
 */
import type { ActionRecord } from '../../src/course-data/index.ts';
import {
  compare,
  disable,
  enable,
  goTo,
  hide,
  literal,
  setVariable,
  show,
  showLayer,
  when,
} from '../../tools/course/actions.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { textField } from '../../tools/course/textField.ts';
import { colours, type } from '../look.ts';
import { button, harbourView, margin, note, panel, paper, text } from '../parts.ts';
import { nextMistake } from '../questions.ts';

const property = (name: string) =>
  ({ type: 'property', value: `@_player.licence.$${name}` }) as const;

/**
 * Resets the quiz and nothing else. The course's own variables are not part of it, which is why
 * the retry button also clears isReviewing and sets pointsSeen back to 0. Without that, old points
 * would still be compared with the new score. All of this stands before the jump to the signal
 * slide, so that the new round begins from a clean state.
 */
const startAnew: ActionRecord = {
  kind: 'resetquiz',
  quizRef: { type: 'string', value: '@_player.licence' },
};

/** In a window of its own, with every question and answer. */
const printResults: ActionRecord = {
  kind: 'printresults',
  quizidtype: 'string',
  quizid: '@_player.licence',
  usernamevar: '@learner',
  showuserscore: true,
  showpassingscore: true,
  showpassfail: true,
  showquizreview: true,
};

/** The stamp on the licence. */
const stamp = (name: string, words: string, colour: string) =>
  shape({
    name,
    x: 424,
    y: 392,
    width: 224,
    height: 72,
    radius: 12,
    stroke: colour,
    strokeWidth: 4,
    text: words,
    textStyle: { ...type.heading, colour },
    textBox: { align: 'center', valign: 'center' },
    extras: { appears: 'later', rotation: -6 },
  });

/** What the quiz knows of itself, and what follows from it. */
export const result: Slide = {
  name: 'result',
  title: 'Your licence',
  background: colours.mist,
  unlisted: true,
  layout: 'result',
  next: '',
  previous: '',
  events: [
    { kind: 'onfinishslide', actions: [showLayer('farewell')] },
    {
      kind: 'onslidestart',
      actions: [
        setVariable('@isReviewing', false),
        when(
          compare(property('Passed'), 'eq', literal(true)),
          [show('granted'), hide('refused')],
          [show('refused'), hide('granted')],
        ),
        // What the learner has never opened cannot be looked back on.
        when(
          compare(property('Score'), 'lt', { type: 'var', value: '@pointsSeen' }),
          enable('review'),
          disable('review'),
        ),
      ],
    },
  ],
  objects: [
    harbourView('The harbour at dawn'),
    panel({ name: 'card', x: margin, y: 88, width: 640, height: 416 }),
    shape({
      name: 'mark',
      x: margin + 40,
      y: 128,
      width: 56,
      height: 6,
      radius: 3,
      fill: colours.sun,
    }),
    text({
      name: 'title',
      x: margin + 40,
      y: 148,
      width: 560,
      text: 'Licence for small ferries',
      style: type.title,
    }),
    liveText({
      name: 'percent',
      x: margin + 40,
      y: 232,
      width: 560,
      height: 80,
      text: '%@_player.licence.$PercentScore%^%^',
      style: type.number,
    }),
    liveText({
      name: 'points',
      x: margin + 40,
      y: 320,
      width: 560,
      height: 40,
      text: '%@_player.licence.$Score% points. It takes %@_player.licence.$PassScore% to pass.',
      style: type.lead,
    }),
    textField({
      name: 'holder',
      x: margin + 40,
      y: 404,
      width: 272,
      height: 48,
      style: { ...type.body, colour: colours.ink },
      look: paper,
      label: 'Your name, as it is printed',
      placeholder: 'Your name',
      bindto: '@learner',
    }),
    stamp('granted', 'Granted', colours.sea),
    stamp('refused', 'Not yet', colours.sun),
    button({
      name: 'review',
      x: margin,
      y: 544,
      width: 224,
      text: 'See what was wrong',
      onRelease: [setVariable('@isReviewing', true), nextMistake],
    }),
    button({
      name: 'retry',
      x: margin + 248,
      y: 544,
      text: 'Try again',
      quiet: true,
      onRelease: [
        setVariable('@isReviewing', false),
        setVariable('@pointsSeen', 0),
        startAnew,
        goTo('signal'),
      ],
    }),
    button({
      name: 'print',
      x: margin + 248,
      y: 616,
      text: 'Print',
      quiet: true,
      onRelease: [printResults],
    }),
    button({
      name: 'toChart',
      x: margin,
      y: 616,
      width: 224,
      text: 'All stops',
      quiet: true,
      onRelease: [goTo('chart')],
    }),
  ],
  layers: [
    note({
      name: 'farewell',
      title: 'That was the tour',
      words:
        'Thank you for sailing with us. Your result is kept, and you can close the course now.',
      answer: 'Stay a while',
    }),
  ],
};
