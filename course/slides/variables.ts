/*
 * Derives the whole picture from two variables, the number of passengers and the flag. Buttons
 * change only the variables; one list of actions then sets seats, buttons, flag and final message,
 * and it runs at the start of the slide and after each change of either variable. Because the list
 * states both outcomes of every condition, it can run at any time and in any state. The wind
 * stands apart: its button draws a new number, and the live text shows it.
 */
import {
  add,
  disable,
  enable,
  hide,
  random,
  setState,
  setVariable,
  show,
  toggle,
  variableIs,
  when,
} from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/**
 * Sets the number of seats drawn, the limit for boarding and the total in the text. The panel is
 * 496 wide and the sixth seat ends at 432; a seventh would end at 500, beyond its edge.
 */
const SEATS = 6;

/**
 * Names count from 1 while the index counts from 0, and showWhoIsAboard relies on the same names.
 * It compares the passengers with the index: with 2 aboard, indexes 0 and 1 are below 2, so seat1
 * and seat2 are taken and the rest go back to default. The figure used here is declared further
 * down, which works because seats are made only when the slide's objects are listed.
 */
const seat = (index: number): StageObject =>
  shape({
    name: `seat${index + 1}`,
    x: margin + 40 + index * 68,
    y: 344,
    width: 52,
    height: 52,
    radius: 12,
    fill: colours.sand,
    states: { Taken: { fill: colours.sea, details: [person] } },
  });

/**
 * A head and shoulders, drawn for the seat's box of 52: both are centred on 26, and the shoulders
 * end at 42. Another seat size needs another drawing.
 */
const person = path('M 18,18 a 8,8 0 1,0 16,0 a 8,8 0 1,0 -16,0 M 12,42 a 14,14 0 0,1 28,0 z', {
  fill: colours.white,
});

/**
 * A condition that the course checks when the actions run, not a value known here. It decides both
 * whether the flag is shown and, together with a full boat, whether the ferry is ready. The count
 * itself is kept between 0 and SEATS by disabling the button that would go beyond, as the buttons
 * add or take one without a check of their own.
 */
const flagIsUp = variableIs('@flagIsUp', 'eq', true);

/** Everything that follows from the number of passengers and from the flag. */
const showWhoIsAboard = [
  ...Array.from({ length: SEATS }, (_, index) =>
    when(
      variableIs('@passengers', 'gt', index),
      setState(`seat${index + 1}`, 'Taken'),
      setState(`seat${index + 1}`, '_default'),
    ),
  ),
  when(variableIs('@passengers', 'gte', SEATS), disable('more'), enable('more')),
  when(variableIs('@passengers', 'lte', 0), disable('fewer'), enable('fewer')),
  when(flagIsUp, [show('flag')], [hide('flag')]),
  when(
    { kind: 'and', statements: [variableIs('@passengers', 'gte', SEATS), flagIsUp] },
    [show('ready')],
    [hide('ready')],
  ),
];

/** Numbers, words and yes-or-no values, and what the course decides by them. */
export const variables: Slide = {
  name: 'variables',
  title: 'Who is aboard?',
  background: colours.paper,
  events: [
    { kind: 'onslidestart', actions: showWhoIsAboard },
    { kind: 'onvarchanged', varname: '@passengers', actions: showWhoIsAboard },
    { kind: 'onvarchanged', varname: '@flagIsUp', actions: showWhoIsAboard },
  ],
  objects: [
    ...stop('Who is aboard?', 'The ferry leaves when every seat is taken and the flag is up.'),
    panel({ name: 'seats', x: margin, y: 216, width: 496, height: 320 }),
    liveText({
      name: 'count',
      x: margin + 40,
      y: 248,
      width: 416,
      height: 40,
      text: `%@passengers% of ${SEATS} seats taken`,
      style: type.heading,
      valign: 'center',
    }),
    ...Array.from({ length: SEATS }, (_, index) => seat(index)),
    button({
      name: 'fewer',
      x: margin + 40,
      y: 440,
      width: 192,
      text: 'One leaves',
      quiet: true,
      onRelease: [add('@passengers', -1)],
    }),
    button({
      name: 'more',
      x: margin + 252,
      y: 440,
      width: 192,
      text: 'One boards',
      onRelease: [add('@passengers', 1)],
    }),
    panel({ name: 'mast', x: 616, y: 216, width: 280, height: 320 }),
    text({
      name: 'flagTitle',
      x: 656,
      y: 248,
      width: 200,
      text: 'The flag',
      style: type.heading,
      align: 'center',
    }),
    shape({
      name: 'pole',
      x: 704,
      y: 300,
      width: 6,
      height: 116,
      radius: 3,
      fill: colours.ink,
    }),
    shape({
      name: 'flag',
      x: 710,
      y: 304,
      width: 96,
      height: 60,
      outline: 'M 0,0 L 96,0 L 76,30 L 96,60 L 0,60 z',
      fill: colours.sun,
      label: 'The flag is up',
      extras: { appears: 'later' },
    }),
    button({
      name: 'hoist',
      x: 656,
      y: 440,
      text: 'Hoist or lower',
      quiet: true,
      onRelease: [toggle('@flagIsUp')],
    }),
    panel({ name: 'weather', x: 936, y: 216, width: 264, height: 320 }),
    text({
      name: 'windTitle',
      x: 968,
      y: 248,
      width: 200,
      text: 'Wind force',
      style: type.heading,
      align: 'center',
    }),
    liveText({
      name: 'windForce',
      x: 968,
      y: 304,
      width: 200,
      height: 96,
      text: '%@wind%',
      style: type.number,
      align: 'center',
      valign: 'center',
    }),
    button({
      name: 'newWind',
      x: 968,
      y: 440,
      text: 'Ask again',
      quiet: true,
      onRelease: [setVariable('@wind', random(1, 6))],
    }),
    text({
      name: 'ready',
      x: margin,
      y: 584,
      width: 800,
      text: 'All aboard. Cast off!',
      style: type.title,
      extras: { appears: 'later' },
    }),
  ],
};
