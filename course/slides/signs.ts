/*
 * Builds a matching exercise in which meanings are dragged onto signs inside a scrolling box.
 * Everything is derived from pairs: statements, choices, drop areas, drag items, the collected
 * answers and the right ones. They find each other by numbered names, sign1 with meaning1 and so
 * on. A dragged item carries its choice id as connectdata, and the answer is read from the sign as
 * $DragConnectData.
 */
import { goTo } from '../../tools/course/actions.ts';
import { dragMatch, scrollArea } from '../../tools/course/questionControls.ts';
import { board, dutySlide } from '../duties.ts';
import { colours, type } from '../look.ts';

/**
 * The position in this list, plus one, is the number in all the names. Another pair also needs its
 * index in mixed, or its meaning would have no drag item. As mixed stands, no meaning starts
 * opposite its own sign.
 */
const pairs = [
  ['A red light', 'Her port side'],
  ['A green light', 'Her starboard side'],
  ['A white light astern', 'She sails away from you'],
  ['Three balls in a row', 'She has run aground'],
  ['An orange smoke', 'She needs help'],
  ['A yellow flag', 'All aboard are well'],
] as const;

/** As they lie there at first. */
const mixed = [3, 0, 5, 2, 1, 4];

/**
 * An item's height of 56 and a gap of 16. Six rows with 24 above and below make 2 * 24 + 6 * 72 -
 * 16 = 464, because the last row needs no gap after it.
 */
const ROW = 72;
/**
 * Shared by signs and meanings. The width also places the right column, whose items end EDGE
 * before the board's right side.
 */
const size = { width: 344, height: 56 };
/** Free at both edges of the box: there a finger scrolls it, on a phone, too, and drags nothing. */
const EDGE = 192;
const look = { style: 'matching', textStyle: type.label, hover: colours.mist } as const;

/** Pairs to put together, in a box that scrolls along while something is dragged to its edge. */
export const signs = dutySlide({
  name: 'signs',
  title: 'Lights and flags',
  type: 'matching',
  question: 'What does the other ship tell you?',
  lead: 'Drag each meaning to its sign. Scroll for more.',
  statements: pairs.map(([lmstext], index) => ({ id: `sign${index + 1}`, lmstext })),
  choices: pairs.map(([, lmstext], index) => ({ id: `meaning${index + 1}`, lmstext })),
  objects: [
    scrollArea({
      name: 'pairs',
      ...board,
      radius: 16,
      label: 'Signs and meanings',
      contentheight: 2 * 24 + pairs.length * ROW - 16,
      children: [
        ...pairs.map(([sign], index) =>
          dragMatch({
            kind: 'droparea',
            name: `sign${index + 1}`,
            ...size,
            ...look,
            text: sign,
            x: EDGE,
            y: 24 + index * ROW,
            reviewdata: String(index + 1),
          }),
        ),
        ...mixed.map((pair, place) =>
          dragMatch({
            kind: 'dragitem',
            name: `meaning${pair + 1}`,
            ...size,
            ...look,
            text: pairs[pair]?.[1],
            x: board.width - EDGE - size.width,
            y: 24 + place * ROW,
            connectdata: `choices.meaning${pair + 1}`,
            reviewdata: String(pair + 1),
          }),
        ),
      ],
    }),
  ],
  collect: pairs.map((_, index) => ({
    kind: 'addpairresponse',
    interactionId: '@question',
    valuea: `statements.sign${index + 1}`,
    valueb: `@sign${index + 1}.$DragConnectData`,
  })),
  right: pairs.map((_, index) => ({
    kind: 'pair',
    statementid: `statements.sign${index + 1}`,
    choiceid: `choices.meaning${index + 1}`,
  })),
  reviewed: [...mixed.map((pair) => `meaning${pair + 1}`), ...pairs.map((_, i) => `sign${i + 1}`)],
  lesson: 'Red is port and green is starboard, on every ship in the world.',
  next: goTo('castingOff'),
});
