/**
 * A course as another publishing tool writes it: what every course must have, in another order than
 * that of the demonstration course, and hardly a field that may be left out.
 */
import {
  type ActionRecord,
  type FrameRecord,
  type PathLibraries,
  type PathNode,
  type PresentationRecord,
  type SlideObjectOf,
  type SlideRecord,
  writeContainer,
} from '../src/course-data/index.ts';

/**
 * References here are paths of ids: "_player.bay.pier" leads through the presentation and the
 * scene to the slide, while slideRefs leave out the "_player". The notice is a slide of the scene
 * but not in slideMap. MessageWnd has the size of the notice, 800 by 400, and the display that of
 * the other two slides.
 */
const presentation: PresentationRecord = {
  playervars: [],
  scenes: [
    {
      startingSlide: '_player.bay.pier',
      slides: [
        { id: 'pier', html5url: 'html5/data/js/pier.js' },
        { id: 'island', html5url: 'html5/data/js/island.js' },
        { id: 'notice', html5url: 'html5/data/js/notice.js' },
      ],
      id: 'bay',
    },
  ],
  slideMap: { queueSize: 0, slideRefs: [{ id: 'bay.pier' }, { id: 'bay.island' }] },
  display: {
    height: 600,
    width: 1300,
    windows: [{ id: 'MessageWnd', width: 800, height: 400 }],
  },
  entryPoint: '_player.bay',
  version: '3.31.19951.0',
  id: '_player',
};

/**
 * default_layout has to be a key of layouts, and that layout's string_table and controllayout have
 * to be keys of the two tables above it.
 */
const frame: FrameRecord = {
  textdirection: 'LTR',
  stringTables: { few: { string: {} } },
  controlLayouts: { none: { outline: { enabled: false, search: false } } },
  layouts: {
    pxabnsnfns00001100100: { string_table: 'few', controllayout: 'none', colorscheme: 'grey' },
  },
  default_layout: 'pxabnsnfns00001100100',
};

const area = (look: object): PathNode => ({
  className: 'eventable',
  nodeType: 'g',
  children: [{ nodeType: 'path', d: 'M 0,0 L 300,0 300,200 0,200 z', ...look }],
});

/**
 * A shape finds its drawing by library and number: l "Lib" with i 0 means "commandset-0", the
 * filled one, and i 1 the one with only a stroke. The tests ask for this library by its file name,
 * in the query "svgfilename=drawings".
 */
const drawings: PathLibraries = {
  Lib: {
    'commandset-0': area({ fill: '#336699' }),
    'commandset-1': area({ fill: 'none', stroke: '#336699' }),
  },
};

const at = (value: string) => ({ type: 'string', value }) as const;
const show = (id: string): ActionRecord => ({ kind: 'show', objRef: at(id) });

/**
 * A shape of 300 by 200, the size of the path in area. Its xPos is its tabIndex too, so within a
 * layer the keyboard goes from left to right. Without actions it still has an onrelease event,
 * with an empty list.
 */
function button(
  id: string,
  xPos: number,
  altText: string,
  ...actions: ActionRecord[]
): SlideObjectOf<'vectorshape'> {
  return {
    events: [{ actions, kind: 'onrelease' }],
    data: {
      vectorData: { altText, left: 0, top: 0, right: 300, bottom: 200, pr: { l: 'Lib', i: 0 } },
    },
    accType: 'button',
    tabEnabled: true,
    tabIndex: xPos,
    depth: 1,
    width: 300,
    height: 200,
    xPos,
    yPos: 100,
    id,
    kind: 'vectorshape',
    // What stands upright, in full size, needs not say so.
  } as SlideObjectOf<'vectorshape'>;
}

/** Without a fill. */
function outlined<T extends SlideObjectOf<'vectorshape'>>(object: T): T {
  // Only the drawing is exchanged; the label and the bounds stay. The object passed in is left as
  // it was, but its data is replaced as a whole, so anything in it besides vectorData would be
  // lost.
  const vectorData = { ...object.data?.vectorData, pr: { l: 'Lib', i: 1 } };
  return { ...object, data: { vectorData } };
}

/**
 * The base layer has no id, and its timeline lists the moment 100 before the moment 0, so a player
 * can't rely on the order of the list: the kite comes last all the same. "_parent" depends on
 * where it is used: the sign opens its sibling layer as "_parent.note", while the button in that
 * layer closes the layer itself as plain "_parent".
 */
const pier: SlideRecord = {
  slideLayers: [
    {
      objects: [
        button('sign', 0, 'It says:\r\n\'Don’t\', "שלום"', {
          kind: 'show_slidelayer',
          objRef: at('_parent.note'),
        }),
        button('boat', 400, 'To the island', {
          kind: 'gotoplay',
          objRef: at('_player.bay.island'),
        }),
        // Around the boat, which is pressed through it.
        { ...outlined(button('rail', 400, '')), events: [], tabEnabled: false, depth: 2 },
        // Of a later version of the format.
        { ...button('kite', 800, ''), kind: 'hologram' as 'vectorshape' },
      ],
      timeline: {
        events: [
          { time: 100, actions: [show('kite')] },
          { time: 0, actions: [show('sign'), show('boat'), show('rail')] },
        ],
        duration: 1000,
      },
      isBaseLayer: true,
      kind: 'slidelayer',
    },
    {
      hideobjectsondisplay: [{ kind: 'objref', ...at('_parent.boat') }],
      objects: [
        button('tear', 400, 'Tear it off', { kind: 'hide_slidelayer', objRef: at('_parent') }),
      ],
      timeline: { events: [{ time: 0, actions: [show('tear')] }], duration: 1000 },
      id: 'note',
      kind: 'slidelayer',
    },
  ],
  height: 600,
  width: 1300,
  title: 'The pier',
  id: 'pier',
};

/**
 * The board names a window, so the notice opens as a dialog over this slide, and closing it leads
 * back here. "Back" names no slide: history_prev goes to wherever the learner came from, which is
 * the pier in the test.
 */
const island: SlideRecord = {
  slideLayers: [
    {
      objects: [
        // A hot spot, on which nothing is painted.
        outlined(button('back', 0, 'Back', { kind: 'history_prev' })),
        button('board', 400, 'Read the notice', {
          kind: 'gotoplay',
          window: 'MessageWnd',
          objRef: at('_player.bay.notice'),
        }),
      ],
      timeline: { events: [{ time: 0, actions: [show('back'), show('board')] }], duration: 1000 },
      isBaseLayer: true,
      kind: 'slidelayer',
    },
  ],
  height: 600,
  width: 1300,
  title: 'The island',
  id: 'island',
};

/** A message without a button of its own kind: a shape closes it. */
const notice: SlideRecord = {
  slideLayers: [
    {
      objects: [button('ok', 200, 'All right', { kind: 'close_window' })],
      timeline: { events: [{ time: 0, actions: [show('ok')] }], duration: 1000 },
      isBaseLayer: true,
      kind: 'slidelayer',
    },
  ],
  height: 400,
  width: 800,
  title: 'No ferry today',
  id: 'notice',
};

/** By their paths in the package. */
export const otherCourse: Record<string, string> = {
  'html5/data/js/data.js': writeContainer('data', presentation),
  'html5/data/js/frame.js': writeContainer('frame', frame),
  'html5/data/js/drawings.js': writeContainer('paths', drawings),
  'html5/data/js/pier.js': writeContainer('slide', pier),
  'html5/data/js/island.js': writeContainer('slide', island),
  'html5/data/js/notice.js': writeContainer('slide', notice),
  'html5/data/css/output.min.css': '',
};
