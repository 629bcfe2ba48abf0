/*
 * Guards the way out of a slide with one variable. The handler for `onbeforeslidejump` looks at
 * `hasTicket` before a jump; while it is false, the jump is cancelled and the `reminder` layer
 * opens. The button `take` sets the variable, disables itself and raises the arm. The button
 * `leave` merely asks for the jump and holds no check of its own, so the rule stays in one place
 * for other ways of leaving too.
 */
import type { PathNode } from '../../src/course-data/index.ts';
import {
  disable,
  goTo,
  setState,
  setVariable,
  showLayer,
  variableIs,
  when,
} from '../../tools/course/actions.ts';
import { path, rectangle } from '../../tools/course/drawing.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, margin, note, openWater, stop } from '../parts.ts';

/**
 * Drawn in the ticket shape's own box of 336 by 176, with later paths on top of earlier ones. The
 * circle is made of two half arcs, since an SVG arc that ends where it starts draws nothing.
 */
const ticket = [
  path(rectangle(336, 176, 14), { fill: colours.sun }),
  path('M 240,16 L 240,160', { stroke: colours.white, strokeWidth: 3 }),
  path(
    'M 60,96 a 28,28 0 1,0 56,0 a 28,28 0 1,0 -56,0 M 88,44 L 88,60 M 40,96 L 52,96 M 124,96 L 136,96',
    {
      stroke: colours.white,
      strokeWidth: 5,
    },
  ),
];

/**
 * The height of the arm's middle line, shared by the bars, the pin and the centre of rotation,
 * which must agree or the arm swings off its pin. On the stage the joint lies at 804, 360: the
 * middle of the post, which spans 776 to 832. SVG's y axis points down, so a negative angle lifts
 * the free end.
 */
const JOINT = 264;

/**
 * A closed bar between two x positions, 24 high: it reaches 12 to either side of the joint's
 * height, from 252 to 276. The same outline serves for the white fill, the stripes and the ink
 * line, which is drawn after the stripes so that they don't cover it.
 */
const bar = (from: number, to: number) =>
  `M ${from},${JOINT - 12} L ${to},${JOINT - 12} L ${to},${JOINT + 12} L ${from},${JOINT + 12} z`;

/** The gate's arm, turned up by some degrees about its joint. */
const boom = (degrees: number): PathNode => ({
  nodeType: 'g',
  transform: [{ type: 'rotate', args: [degrees, 28, JOINT] }],
  children: [
    path(bar(8, 400), { fill: colours.white }),
    ...[64, 192, 320].map((x) => path(bar(x, x + 64), { fill: colours.sun })),
    path(bar(8, 400), { stroke: colours.ink, strokeWidth: 4 }),
    path(`M 22,${JOINT} a 6,6 0 1,0 12,0 a 6,6 0 1,0 -12,0`, { fill: colours.ink }),
  ],
});

/** Wherever the learner wants to go from here, the slide is asked first, and it may say no. */
export const gate: Slide = {
  name: 'gate',
  title: 'Tickets, please',
  background: colours.paper,
  variables: [
    { kind: 'variable', name: 'hasTicket', type: 'boolean', value: false, resume: false },
  ],
  events: [
    {
      kind: 'onbeforeslidejump',
      actions: [
        when(variableIs('@hasTicket', 'eq', false), [
          { kind: 'cancel_event' },
          showLayer('reminder'),
        ]),
      ],
    },
  ],
  objects: [
    ...stop(
      'Tickets, please',
      'Whichever way you leave this slide, it takes a ticket. Try it without.',
    ),
    shape({
      name: 'ticket',
      x: margin,
      y: 232,
      width: 336,
      height: 176,
      details: ticket,
      text: 'Ferry',
      textStyle: type.heading,
      textBox: { align: 'right', valign: 'center', padding: [17, 0] },
      label: 'A ticket for the ferry',
      extras: { accType: 'image' },
    }),
    shape({ name: 'quay', x: 640, y: 528, width: 640, height: 192, fill: colours.line }),
    openWater(),
    shape({
      name: 'post',
      x: 776,
      y: 328,
      width: 56,
      height: 200,
      radius: 8,
      fill: colours.ink,
    }),
    shape({
      name: 'boom',
      x: 776,
      y: 96,
      width: 408,
      height: 300,
      details: [boom(0)],
      label: 'The gate',
      states: { Open: { details: [boom(-28)] } },
      extras: { accType: 'image' },
    }),
    button({
      name: 'take',
      x: margin,
      y: 456,
      text: 'Take the ticket',
      onRelease: [setVariable('@hasTicket', true), ...disable('take'), ...setState('boom', 'Open')],
    }),
    button({
      name: 'leave',
      x: margin + 224,
      y: 456,
      text: 'Through the gate',
      quiet: true,
      onRelease: [goTo('kept')],
    }),
  ],
  layers: [
    note({
      name: 'reminder',
      title: 'One moment',
      words: 'You have no ticket yet. Take one, they are free.',
      answer: 'All right',
    }),
  ],
};
