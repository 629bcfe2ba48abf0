/*
 * Holds eight exam questions and the draw that picks from them. Each question is plain data;
 * `slideOf` makes a slide of it and adds the way on, and the bank in `exam` lists the slides with
 * the links that tie some of them to a neighbour. The draw comes after `signal` and leads to
 * `opinion`. Some wording relies on the order in the bank, so check the text before moving an
 * entry.
 */
import type { Draw } from '../../tools/course/course.ts';
import { type Asked, questionSlide } from '../questions.ts';

/**
 * Leaves out `next`, so that a question cannot name a slide to follow it: which one comes next
 * depends on the draw.
 */
type Question = Omit<Asked, 'next'>;

/**
 * `right` counts from zero, here as in the other questions: 1 is the second choice.
 */
const starboard: Question = {
  name: 'starboard',
  title: 'Port and starboard',
  question: 'You stand on deck and look ahead.\nWhich side is starboard?',
  choices: ['The left one', 'The right one'],
  right: [1],
  lesson: 'Starboard is on the right, and port on the left, wherever you stand yourself.',
};

/**
 * Index 2 points at "Red". Reordering the choices means changing `right` with them.
 */
const lights: Question = {
  name: 'lights',
  title: 'Lights at night',
  question: 'What colour is the light on the port side?',
  choices: ['Green', 'White', 'Red'],
  right: [2],
  lesson: 'Red is port and green is starboard. So you see at night which way a boat is heading.',
};

const knots: Question = {
  name: 'knots',
  title: 'Knots',
  question: 'The ferry does twelve knots. What is that?',
  choices: ['Her speed', 'Her length', 'The depth below her'],
  right: [0],
  lesson: 'One knot is one nautical mile in an hour. It was once counted with knots in a line.',
};

/**
 * Tied to `foghorn` from both sides in the bank: `linknext` here, `linkprev` there. The two must
 * stay neighbours.
 */
const fog: Question = {
  name: 'fog',
  title: 'Fog',
  question: 'Fog comes in. What does the captain do first?',
  choices: ['Hurry home', 'Slow down', 'Turn off the lights'],
  right: [1],
  lesson: 'A boat must always be able to stop in time, and in fog that means going slowly.',
};

/**
 * The question opens with "And how", which makes sense just after `fog`.
 */
const foghorn: Question = {
  name: 'foghorn',
  title: 'The foghorn',
  question: 'And how do the others know where the ferry is?',
  choices: ['By her horn', 'By her flag', 'By her funnel'],
  right: [0],
  lesson: 'One long blast at least every two minutes says that a ferry is under way.',
};

/**
 * The answer matches the first step of the safety drill on the `layers` slide; change both
 * together.
 */
const jackets: Question = {
  name: 'jackets',
  title: 'Life jackets',
  question: 'Where are the life jackets on our ferry?',
  choices: ['On the bridge', 'Under every seat', 'In the funnel'],
  right: [1],
  lesson: 'There is one under every seat. The safety drill tells more.',
};

/**
 * Two indexes make two right choices, the first and the third.
 */
const leaving: Question = {
  name: 'leaving',
  title: 'Ready to leave',
  question: 'What does our ferry wait for before she leaves?',
  choices: ['Every seat is taken', 'The gulls are quiet', 'The flag is up'],
  right: [0, 2],
  lesson: 'She leaves when every seat is taken and the flag is up. Gulls are never quiet.',
};

/**
 * The text says "Last one", so this belongs at the end of the bank.
 */
const atAnchor: Question = {
  name: 'atAnchor',
  title: 'At anchor',
  question: 'Last one. What holds an anchored ferry best?',
  choices: ['A short chain', 'A long chain', 'A shiny anchor'],
  right: [1],
  lesson: 'A long chain lies flat on the ground, so that it pulls the anchor in and not out.',
};

/**
 * `next` is the same action for every question: play whatever slide the draw has next, instead of
 * a fixed one.
 */
const slideOf = (question: Question) =>
  questionSlide({ ...question, next: { kind: 'playnextdrawslide' } });

/**
 * Three questions of eight, others for each try. The first and the last are always there; the two
 * about fog only make sense together, so that some learners get one more.
 */
export const exam: Draw = {
  name: 'exam',
  after: 'signal',
  shuffle: true,
  shufflecount: 3,
  bank: [
    { slide: slideOf(starboard), linkprev: true },
    { slide: slideOf(lights) },
    { slide: slideOf(knots) },
    { slide: slideOf(fog), linknext: true },
    { slide: slideOf(foghorn), linkprev: true },
    { slide: slideOf(jackets) },
    { slide: slideOf(leaving) },
    { slide: slideOf(atAnchor), linknext: true },
  ],
  next: 'opinion',
};
