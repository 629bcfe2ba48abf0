/*
 * Builds a drag and drop slide from one table of goods, which yields both the places and the
 * pieces to be put there. A piece and its place find each other through the name of their goods,
 * used as the drag id on both sides. Connecting a piece adds one to the slide's variable `stowed`
 * and disconnecting takes one away. Each change of that variable, and each start of the slide,
 * decides anew whether the closing words are shown.
 */
import type { DragDrop, PathNode } from '../../src/course-data/index.ts';
import { add, goTo, hide, setState, show, variableIs, when } from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { liveText } from '../../tools/course/liveText.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/**
 * One kind of thing together with its place.
 */
interface Goods {
  /**
   * Serves as the drag id and as the stem of object names, such as "crate1" and "cratePlace", so
   * it must be unique among the goods.
   */
  name: string;
  /** Of the place that they belong to. */
  place: string;
  hint: string;
  /** How the place arranges what is dropped on it. */
  stowage: DragDrop;
  pieces: { label: string; width: number; height: number; colour: string }[];
  /**
   * Lines drawn on a piece, measured from its own top left corner.
   */
  details(width: number, height: number): PathNode[];
}

const piece = (label: string, colour: string, width = 60, height = 60) => ({
  label,
  colour,
  width,
  height,
});
const line = { stroke: colours.white, strokeWidth: 3 };

/** Five ways to arrange things: on one point, as a pile, in rows, as a heap, and as they fall. */
const goods: Goods[] = [
  {
    name: 'buoy',
    place: 'The hook',
    hint: 'Holds one',
    stowage: { droptype: 'snap', snapx: 104, snapy: 84 },
    pieces: [piece('Orange lifebuoy', colours.sun), piece('Green lifebuoy', colours.sea)],
    // A hole of radius 12 round the point 30,30, the middle of a piece of 60 by 60. With the
    // corner radius of 30 that buoys get, the piece looks like a ring.
    details: () => [
      path('M 18,30 a 12,12 0 1,0 24,0 a 12,12 0 1,0 -24,0', { fill: colours.paper }),
    ],
  },
  {
    name: 'paper',
    place: 'The kiosk',
    hint: 'Piles them up',
    stowage: {
      droptype: 'stackoffset',
      multidrop: true,
      snapx: 48,
      snapy: 28,
      dropoffsetx: 30,
      dropoffsety: 18,
    },
    pieces: ['Monday', 'Tuesday', 'Wednesday'].map((day) =>
      piece(`${day}’s paper`, colours.slate, 52, 64),
    ),
    // Drawn for a sheet 52 wide: lines of 32 leave 10 free on either side, and the last one is
    // short, like the end of a paragraph.
    details: () => [path('M 10,14 h 32 M 10,28 h 32 M 10,38 h 32 M 10,48 h 20', line)],
  },
  {
    name: 'crate',
    place: 'The hold',
    hint: 'Packs in rows',
    stowage: {
      droptype: 'tile',
      multidrop: true,
      snapx: 12,
      snapy: 32,
      dropoffsetx: 16,
      dropoffsety: 12,
    },
    pieces: [
      piece('Crate of pears', colours.deepSea, 72, 48),
      piece('Crate of tea', colours.deepSea, 56, 48),
      piece('Crate of lamps', colours.deepSea, 88, 48),
      piece('Crate of nails', colours.deepSea, 56, 48),
    ],
    // Takes the width because crates are from 56 to 88 wide. The two lines divide the height of 48
    // into three boards.
    details: (width) => [path(`M 0,16 h ${width} M 0,32 h ${width}`, { ...line, strokeWidth: 2 })],
  },
  {
    name: 'bag',
    place: 'The mail room',
    hint: 'Heaps them up',
    stowage: {
      droptype: 'stackrandom',
      multidrop: true,
      snapx: 104,
      snapy: 84,
      dropoffsetx: 36,
      dropoffsety: 22,
    },
    pieces: ['Northern', 'Southern', 'Island'].map((from) =>
      piece(`${from} mailbag`, colours.sun, 56, 60),
    ),
    // An envelope of 28 by 20 in the middle of a bag of 56 by 60, with its flap folded down to
    // 28,32.
    details: () => [path('M 14,20 h 28 v 20 h -28 z M 14,20 l 14,12 l 14,-12', line)],
  },
  {
    name: 'parasol',
    place: 'The sun deck',
    hint: 'Lets them lie',
    stowage: { droptype: 'free', multidrop: true },
    pieces: [piece('Green parasol', colours.sea), piece('Orange parasol', colours.sun)],
    details: () => [path('M 12,32 a 18,18 0 0,1 36,0 z M 30,32 v 18', line)],
  },
];

/**
 * Five places of 208 and four gaps of 20 come to 1120, exactly the width of the quay below. A
 * sixth place would run past it.
 */
const GAP = 20;
const BAY = { width: 208, height: 208, top: 216 };
/** A place that holds one leaves the others on the quay. */
const count = goods.reduce(
  (sum, { pieces, stowage }) => sum + (stowage.multidrop ? pieces.length : 1),
  0,
);

/**
 * The count is 1 + 3 + 4 + 3 + 2 = 13, although 14 pieces lie on the quay, because the hook holds
 * one of the two buoys. Taking a piece out again brings the number to 12 and hides the words. It
 * runs at the start too, since a slide that is resumed may already be full.
 */
const tellWhenDone = when(variableIs('@stowed', 'eq', count), [show('done')], [hide('done')]);

/** Lights up while something is held over it that belongs there. */
const bay = ({ name, place, hint, stowage }: Goods, index: number): StageObject =>
  panel({
    name: `${name}Place`,
    x: margin + index * (BAY.width + GAP),
    y: BAY.top,
    width: BAY.width,
    height: BAY.height,
    label: `${place}. ${hint}.`,
    text: [{ text: `${place}\n`, style: type.label }, hint],
    textStyle: type.small,
    textBox: { align: 'center', valign: 'bottom', padding: [8, 10] },
    states: { Lit: { fill: colours.mist, stroke: colours.sea } },
    extras: {
      resume: true,
      dragdrop: {
        dropenabled: true,
        dragoverenabled: true,
        dragdropids: [name],
        dragoverids: [name],
        ...stowage,
      },
      events: [
        { kind: 'ondragover', actions: setState(`${name}Place`, 'Lit') },
        { kind: 'ondragout', actions: setState(`${name}Place`, '_default') },
      ],
    },
  });

/**
 * Lays all pieces in one row from left to right, group after group. The row begins 24 inside the
 * quay and its last piece ends at 1068 of the 1120, so about 50 are left for more. Each piece is
 * centred on 560, the middle of the quay, whatever its height: a crate of 48 starts at 536.
 */
function piecesOnTheQuay(): StageObject[] {
  // Shared by all the groups, so that each goes on where the one before ended. The row therefore
  // depends on the order of the goods.
  let x = margin + 24;
  return goods.flatMap(({ name, pieces, details }) =>
    pieces.map(({ label, width, height, colour }, index) => {
      // Kept before `x` moves on to the next piece. The first buoy gets margin + 24, and the
      // second margin + 24 + 60 + 16 = margin + 100.
      const left = x;
      x += width + 16;
      // Buoys, bags and parasols get a snap point in their own middle, such as 28,30 for a bag.
      // Papers and crates get none, as the condition is then false and spreading false adds
      // nothing. On connecting, the place also goes back to its default look, which dragging over
      // it had changed to Lit.
      return shape({
        name: `${name}${index + 1}`,
        x: left,
        y: 560 - height / 2,
        width,
        height,
        label,
        radius: name === 'buoy' ? 30 : 8,
        fill: colour,
        details: details(width, height),
        stroke: colours.paper,
        strokeWidth: 2,
        extras: {
          resume: true,
          dragdrop: {
            dragenabled: true,
            dragreturn: true,
            dragdropids: [name],
            dragoverids: [name],
            ...(name !== 'paper' && name !== 'crate' && { snapx: width / 2, snapy: height / 2 }),
          },
          events: [
            {
              kind: 'ondragconnect',
              actions: [add('@stowed', 1), ...setState(`${name}Place`, '_default')],
            },
            { kind: 'ondragdisconnect', actions: [add('@stowed', -1)] },
          ],
        },
      });
    }),
  );
}

/** Free drag and drop: each place takes what belongs there, and arranges it in its own way. */
export const cargo: Slide = {
  name: 'cargo',
  title: 'Load the ferry',
  background: colours.paper,
  resume: true,
  variables: [{ kind: 'variable', name: 'stowed', type: 'number', value: 0, resume: true }],
  events: [
    { kind: 'onslidestart', actions: [tellWhenDone] },
    { kind: 'onvarchanged', varname: '@stowed', actions: [tellWhenDone] },
  ],
  objects: [
    ...stop(
      'Load the ferry',
      'Drag each thing to its place. What does not belong there comes back.',
    ),
    ...goods.map(bay),
    panel({ name: 'quay', x: margin, y: 496, width: 1120, height: 128, fill: colours.sand }),
    liveText({
      name: 'tally',
      x: margin,
      y: 640,
      width: 216,
      height: 40,
      text: `%@stowed% of ${count} stowed`,
      style: type.heading,
      valign: 'center',
    }),
    text({
      name: 'done',
      x: margin + 224,
      y: 646,
      width: 680,
      text: 'She is loaded. The other lifebuoy stays ashore.',
      extras: { appears: 'later' },
    }),
    button({
      name: 'toWordbank',
      x: 1000,
      y: 640,
      text: 'What else to do?',
      quiet: true,
      onRelease: [goTo('wordbank')],
    }),
    ...piecesOnTheQuay(),
  ],
};
