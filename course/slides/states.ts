/*
 * Lets the learner pick one of three cabins and then book it. Each card is a group whose children
 * change their looks with the group's state, and pressing a card puts it in Picked and the others
 * back to default. The choice is kept in the variable cabin, which the line of live text shows.
 * Booking appends words to that variable and disables its own button; picking a cabin afterwards
 * writes the variable afresh and enables the button again. So the text never collects the ending
 * twice.
 */
import { add, disable, enable, setState, setVariable } from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { stateGroup } from '../../tools/course/groups.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, openWater, stop, tick } from '../parts.ts';

/**
 * The name becomes the group's name and the stem of its children's names, so it must be unique.
 * The position decides where the card stands and which view its porthole has. There are three
 * views, and a fourth cabin would get an empty path.
 */
const cabins = [
  { name: 'sunrise', title: 'Sunrise', promise: 'Wakes you early, and gently' },
  { name: 'midships', title: 'Midships', promise: 'Hardly notices the waves' },
  { name: 'lookout', title: 'Lookout', promise: 'Sees the harbour first' },
];

/** An area, a porthole, a text and a mark that take their looks from one group. */
function cabinCard({ name, title, promise }: (typeof cabins)[number], index: number): StageObject {
  // The pressed card has to be left out: the resets run after its own change to Picked and would
  // undo it at once. Together the two steps keep at most one card picked.
  const others = cabins.filter((cabin) => cabin.name !== name);
  // Cards are 352 wide and start 384 apart, so 32 stays free between them. The children are placed
  // from the group's corner and not from the stage's, which is why the area starts at 0, 0 and
  // borrows only the width and height.
  const place = { x: margin + index * 384, y: 216, width: 352, height: 252 };
  // The names in states are the ones under which the children describe their looks, so a new state
  // has to be added in both places. The porthole is drawn by view, a constant declared further
  // down. That works because the cards are built only when the slide's objects are listed, below
  // view; building one earlier would fail.
  return stateGroup({
    name,
    ...place,
    states: ['_default_Hover', 'Picked', 'Picked_Hover'],
    onRelease: [
      ...setState(name, 'Picked'),
      ...others.flatMap((other) => setState(other.name, '_default')),
      setVariable('@cabin', title),
      ...enable('book'),
    ],
    children: [
      shape({
        name: `${name}Area`,
        x: 0,
        y: 0,
        width: place.width,
        height: place.height,
        radius: 16,
        fill: colours.white,
        stroke: colours.line,
        strokeWidth: 2,
        label: `${title}. ${promise}.`,
        extras: { accType: 'radio' },
        states: {
          _default_Hover: { fill: colours.mist, stroke: colours.sea },
          Picked: { fill: colours.sea, stroke: colours.sea, checked: true },
          Picked_Hover: { fill: colours.deepSea, stroke: colours.deepSea, checked: true },
        },
      }),
      shape({
        name: `${name}Porthole`,
        x: 28,
        y: 28,
        width: 88,
        height: 88,
        radius: 44,
        fill: colours.mist,
        stroke: colours.sea,
        strokeWidth: 6,
        details: [view(index)],
        states: { Picked: { stroke: colours.sun } },
      }),
      shape({
        name: `${name}Text`,
        x: 0,
        y: 112,
        width: place.width,
        height: 140,
        text: [{ text: `${title}\n`, style: type.heading }, promise],
        textStyle: type.body,
        textBox: { padding: 28, valign: 'bottom' },
        label: '',
        states: {
          Picked: {
            text: [
              { text: `${title}\n`, style: { ...type.heading, colour: colours.white } },
              promise,
            ],
            textStyle: { ...type.body, colour: colours.mist },
          },
        },
      }),
      shape({
        name: `${name}Mark`,
        x: place.width - 60,
        y: 28,
        width: 32,
        height: 32,
        radius: 16,
        states: { Picked: { fill: colours.sun, details: [tick(32, colours.white)] } },
      }),
    ],
  });
}

/** What each porthole looks out on: the sun, the waves, a lighthouse. */
const view = (index: number) =>
  [
    path('M 22,58 A 22,22 0 0,1 66,58 z', { fill: colours.sun }),
    path('M 14,40 q 10,-10 20,0 t 20,0 t 20,0 M 14,56 q 10,-10 20,0 t 20,0 t 20,0', {
      stroke: colours.sea,
      strokeWidth: 4,
    }),
    path('M 38,30 L 50,30 L 54,68 L 34,68 z M 36,26 L 44,16 L 52,26 z', { fill: colours.ink }),
  ][index] ?? path('');

/** Looks for every state: hovered, disabled, picked; alone and in groups that share them. */
export const states: Slide = {
  name: 'states',
  title: 'Choose your cabin',
  background: colours.paper,
  variables: [
    { kind: 'variable', name: 'cabin', type: 'string', value: 'no cabin yet', resume: false },
  ],
  objects: [
    ...stop('Choose your cabin', 'Press one, and it stays picked until you press another.'),
    ...cabins.map(cabinCard),
    openWater(),
    button({
      name: 'book',
      x: margin,
      y: 524,
      text: 'Book it',
      startsDisabled: true,
      onRelease: [...disable('book'), add('@cabin', ', and the key to it')],
    }),
    liveText({
      name: 'choice',
      x: margin + 232,
      y: 524,
      width: 600,
      height: 52,
      text: 'You have %@cabin%.',
      style: type.lead,
      valign: 'center',
    }),
  ],
};
