/**
 * A course of one slide that has each kind of trigger once. Whatever the learner sets off is noted, and
 * opens a pop-up: a layer, and in one case an object. A click outside closes them, and so does Escape.
 */
import { course } from '../course/index.ts';
import { colours, type } from '../course/look.ts';
import { media } from '../course/media.ts';
import { rowingBoat } from '../course/rowingBoat.ts';
import { type ActionRecord, type TriggerRecord, writeContainer } from '../src/course-data/index.ts';
import { add, hide, hideLayer, setEnabled, show, showLayer } from '../tools/course/actions.ts';
import { expandingLabel, labelAction } from '../tools/course/expandingLabel.ts';
import { stateGroup } from '../tools/course/groups.ts';
import { liveText } from '../tools/course/liveText.ts';
import { zoomablePicture } from '../tools/course/picture.ts';
import { publishCourse } from '../tools/course/publishCourse.ts';
import { richText } from '../tools/course/richText.ts';
import { shape } from '../tools/course/shape.ts';
import type { Slide } from '../tools/course/slide.ts';
import { slider } from '../tools/course/slider.ts';
import type { Extras, Place, StageObject } from '../tools/course/stageObject.ts';
import { textField } from '../tools/course/textField.ts';

/**
 * Adds the name and a blank to `heard`, then opens the pop-up. Names pile up in the order of their
 * triggers, so a press followed by a release reads "press release ". The default is worked out at
 * each call, so no two lists share one record.
 */
const tell = (name: string, popUp = showLayer('news')): ActionRecord[] => [
  add('@heard', `${name} `),
  popUp,
];

const closeOutside = (popUp: string, closing: ActionRecord): TriggerRecord => ({
  kind: 'onclickoutsideobjects',
  objects: [{ value: `@${popUp}` }],
  actions: [closing],
});

/**
 * Places things on a grid that starts at 20, with 48 pixels free between neighbours both ways: 248
 * - 200 and 112 - 64. Column 4 in row 1 gives x 1012 and y 132.
 */
const at = (name: string, column: number, row: number): Place => ({
  name,
  x: 20 + column * 248,
  y: 20 + row * 112,
  width: 200,
  height: 64,
});

const look = { fill: colours.white, stroke: colours.sea, strokeWidth: 2, textStyle: type.label };

/** Is called what it tells. */
const sign = (place: Place, kind: TriggerRecord['kind'], extras: Extras = {}): StageObject =>
  shape({
    ...place,
    ...look,
    text: place.name,
    extras: {
      accType: 'button',
      events: [{ kind, actions: tell(place.name) } as TriggerRecord],
      ...extras,
    },
  });

/** A dot with a label, which unfolds at the press that the author has a use for, too. */
const marker = (place: Place): StageObject =>
  stateGroup({
    ...place,
    width: 40,
    height: 40,
    states: [],
    extras: {
      events: [
        { kind: 'onrollover', actions: [labelAction('label', 'showtitle')] },
        {
          kind: 'onrelease',
          actions: [labelAction('label', 'togglecontent'), ...tell(place.name)],
        },
        { kind: 'onclickoutside', actions: [labelAction('label', 'hidecomplete')] },
      ],
    },
    children: [
      shape({
        ...{ name: 'dot', x: 0, y: 0, width: 40, height: 40 },
        ...look,
        label: place.name,
        extras: { accType: 'button', markerType: 'none' },
      }),
      expandingLabel({
        ...{ name: 'label', x: 60, y: 0, width: 120, height: 80 },
        tip: [-20, 20],
        fill: colours.white,
        stroke: colours.sea,
        title: { height: 40, text: 'A dot', textStyle: type.label },
        children: [],
      }),
    ],
  });

/**
 * Escape runs both, whichever of the two pop-ups is open.
 */
const closeAll = [hide('hint'), hideLayer('news')];

/**
 * The parts find each other by name, so `heard`, `speed`, `hint`, `news` and `sheet` have to be
 * the same wherever they occur. The two pop-ups stand in row 4, which nothing else uses, so they
 * cover neither the signs above nor the log in row 5. `info` is the one that opens the object
 * `hint` in place of the layer. The slider has no trigger of its own: it writes to `speed`, and
 * the slide listens for that variable. `locked` has a trigger like the others, but is disabled
 * when the slide starts.
 */
const everything: Slide = {
  name: 'everything',
  title: 'Everything',
  layout: 'question',
  events: [
    { kind: 'onslidestart', actions: [setEnabled('@locked', false)] },
    { kind: 'onsubmitslide', actions: tell('Submit') },
    { kind: 'onnextslide', actions: tell('Next') },
    { kind: 'onkeypress', keycode: 27, shift: false, ctrl: false, alt: false, actions: closeAll },
    { kind: 'onvarchanged', varname: '@speed', actions: tell('slider') },
    closeOutside('hint', hide('hint')),
  ],
  objects: [
    sign(at('press', 0, 0), 'onpress'),
    sign(at('release', 1, 0), 'onrelease'),
    sign(at('doubleClick', 2, 0), 'ondoubleclick'),
    sign(at('rollover', 3, 0), 'onrollover'),
    sign(at('rollout', 4, 0), 'onrollout'),
    sign(at('rightClick', 0, 1), 'onrightrelease'),
    sign(at('releaseOutside', 1, 1), 'onreleaseoutside'),
    sign(at('drag', 4, 3), 'ondragstart', { dragdrop: { dragenabled: true } }),
    sign(at('locked', 2, 1), 'onrelease'),
    marker(at('marker', 3, 1)),
    shape({ ...at('info', 4, 1), ...look, text: 'info', onRelease: tell('info', show('hint')) }),
    richText({
      ...at('text', 0, 2),
      height: 32,
      style: type.body,
      paragraphs: [{ text: [{ text: 'link in a text', link: 'link' }] }],
      links: { link: tell('link in a text') },
    }),
    textField({
      ...at('field', 1, 2),
      label: 'field',
      style: type.body,
      look,
      extras: { events: [{ kind: 'onlosefocus', actions: tell('field') }] },
    }),
    slider({
      ...at('slider', 2, 2),
      label: 'slider',
      colours: {
        knob: colours.sea,
        hovered: colours.sea,
        mark: colours.white,
        track: colours.line,
      },
      dragpath: { bindto: '@speed', startvalue: 0, endvalue: 1, increment: 1, snap: true },
    }),
    zoomablePicture({
      ...at('picture', 3, 2),
      label: 'picture',
      picture: media.asset('map.png'),
      icon: media.asset('magnifier.png'),
      large: { width: 560, height: 315 },
      extras: { events: [{ kind: 'onzoomclosed', actions: tell('picture') }] },
    }),
    shape({ ...at('hint', 0, 4), ...look, text: 'A hint', extras: { appears: 'later' } }),
    liveText({ ...at('log', 0, 5), width: 1200, text: 'Heard: %@heard%', style: type.body }),
  ],
  layers: [
    {
      name: 'news',
      objects: [shape({ ...at('sheet', 1, 4), ...look, text: 'The news' })],
      events: [closeOutside('sheet', hideLayer('news'))],
    },
  ],
};

/**
 * What both variables have in common. `as const` keeps 'variable' as a literal type, where a plain
 * string would be too wide. `speed` begins at 0, the slider's start value.
 */
const word = { kind: 'variable', resume: false } as const;

/**
 * The settings come from `rowingBoat`, and the keys after the spread replace its own, so its
 * scenes and variables do not get in. The frame is copied with one change, which leaves the shared
 * object as it was. Of the real course's events, those whose names end in `_pressed` are kept; if
 * it has none at all, `events` is undefined.
 */
const { slides, documents } = publishCourse({
  ...rowingBoat,
  media,
  frame: { ...rowingBoat.frame, chromeless: false },
  scenes: [{ name: 'scene', title: 'Scene', slides: [everything] }],
  start: everything.name,
  variables: [
    { ...word, name: 'heard', type: 'string', value: '' },
    { ...word, name: 'speed', type: 'number', value: 0 },
  ],
  events: course.events?.filter(({ eventName }) => eventName?.endsWith('_pressed')),
});

/** By their paths in the package. */
export const triggerCourse: Record<string, string> = {
  'html5/data/js/data.js': writeContainer('data', documents.data),
  'html5/data/js/frame.js': writeContainer('frame', documents.frame),
  'html5/data/js/paths.js': writeContainer('paths', documents.paths),
  ...Object.fromEntries(
    slides.map(({ record }) => [`html5/data/js/${record.id}.js`, writeContainer('slide', record)]),
  ),
};
