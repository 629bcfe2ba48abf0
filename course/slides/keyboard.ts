/*
 * Lets the learner ring four bells and see the last key pressed. Pressing a bell stores its number
 * in `lastBell` and puts that bell in the state `Rung`; the others keep theirs until `silence`
 * returns all four to `_default` and the variable to "none". A key press goes into `lastKey`,
 * which a live text shows. Ctrl, Shift and A together reveal `ahoy`, which waits hidden and hides
 * again when pressed.
 */
import { hide, setState, setVariable, show } from '../../tools/course/actions.ts';
import { group } from '../../tools/course/groups.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/** Drawn from left to right, walked through in the order of their numbers. */
const bells = [3, 1, 4, 2];

/**
 * The number gives the name and the index gives the place. With 3, 1, 4, 2 the first call makes
 * `bell3` at x 0 and the second `bell1` at x 112, while `tabOrder` goes by name from `bell1` to
 * `bell4`. The x counts from the group's left edge: four bells of 88 with gaps of 24 end at 424,
 * the group's width. The number is turned into text because `lastBell` is a string variable.
 */
const bell = (number: number, index: number): StageObject =>
  shape({
    name: `bell${number}`,
    x: index * 112,
    y: 0,
    width: 88,
    height: 88,
    radius: 44,
    fill: colours.white,
    stroke: colours.sea,
    strokeWidth: 4,
    text: String(number),
    textStyle: type.heading,
    textBox: { align: 'center', valign: 'center' },
    // Whoever listens hears which bell rang last.
    label: `Bell ${number}. Last rung: %@lastBell%`,
    states: {
      _default_Hover: { fill: colours.mist },
      Rung: { fill: colours.sun, stroke: colours.sun },
    },
    onRelease: [setVariable('@lastBell', String(number)), ...setState(`bell${number}`, 'Rung')],
  });

/**
 * The key code of the A key, not of a character: it stays the same while Shift is held, as this
 * shortcut requires. The trigger also wants Ctrl down and Alt up.
 */
const A = 65;

/** Everything here can be done without a mouse, and heard without a screen. */
export const keyboard: Slide = {
  name: 'keyboard',
  presenterRef: { id: 'jonas' },
  notes:
    '<p>On a keyboard, Tab goes from one to the next, Space and Enter press. Each key that rings a bell has a trigger of its own.</p>',
  title: 'Ring the bells',
  background: colours.paper,
  variables: [
    { kind: 'variable', name: 'lastBell', type: 'string', value: 'none', resume: false },
    { kind: 'variable', name: 'lastKey', type: 'string', value: 'nothing yet', resume: false },
  ],
  tabOrder: ['title', 'lead', 'bell1', 'bell2', 'bell3', 'bell4', 'silence', 'toChart'],
  events: [
    {
      kind: 'onanykeypress',
      actions: [setVariable('@lastKey', { type: 'property', value: '$LastKeyCodeString' })],
    },
    {
      kind: 'onkeypress',
      keycode: A,
      ctrl: true,
      shift: true,
      alt: false,
      actions: [show('ahoy')],
    },
  ],
  objects: [
    ...stop(
      'Ring the bells',
      'Ring them from one to four: press them, or use Tab and Enter on a keyboard.',
    ),
    panel({ name: 'belfry', x: margin, y: 216, width: 536, height: 272 }),
    group({
      name: 'bells',
      x: margin + 56,
      y: 256,
      width: 424,
      height: 88,
      children: bells.map(bell),
    }),
    button({
      name: 'silence',
      x: margin + 56,
      y: 392,
      text: 'Silence',
      quiet: true,
      onRelease: [
        ...bells.flatMap((number) => setState(`bell${number}`, '_default')),
        setVariable('@lastBell', 'none'),
      ],
    }),
    panel({ name: 'radio', x: 664, y: 216, width: 536, height: 272 }),
    text({
      name: 'radioTitle',
      x: 704,
      y: 252,
      width: 456,
      text: 'The key you pressed last',
      style: type.heading,
    }),
    liveText({
      name: 'pressed',
      x: 704,
      y: 296,
      width: 456,
      height: 64,
      text: '%@lastKey%',
      style: type.title,
      valign: 'center',
    }),
    text({
      name: 'secret',
      x: 704,
      y: 400,
      width: 456,
      text: 'On a keyboard, Ctrl, Shift and A call the captain.',
    }),
    shape({
      name: 'ahoy',
      x: margin,
      y: 536,
      width: 1120,
      height: 88,
      radius: 16,
      fill: colours.sea,
      text: 'Ahoy! The captain is listening.',
      textStyle: { ...type.heading, colour: colours.white },
      textBox: { align: 'center', valign: 'center' },
      onRelease: [hide('ahoy')],
      extras: { appears: 'later' },
    }),
  ],
};
