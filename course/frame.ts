/*
 * Gathers everything the player shows around a slide: two sets of colours, the controls each kind
 * of slide gets, the sidebar and the links in the top bar. The control layouts are variations on
 * one base, and the frame's list of layouts is made from their names, so the two cannot drift
 * apart. Words, glossary, presenters and resources come from neighbouring modules and are only put
 * in place here. The course takes the finished frame and both colour sets, and answers the links
 * with triggers of its own.
 */
import type { ControlLayout, TabRecord } from '../src/course-data/index.ts';
import type { Course, FrameColours } from '../tools/course/course.ts';
import { colours } from './look.ts';
import { glossary, presenters, resources } from './reading.ts';
import { strings } from './strings.ts';

/**
 * The day colours follow the palette in `look.ts`, so a change there reaches the frame too.
 * `nightColours` has the same keys with values of its own and has to be changed by hand; the
 * course offers it as the scheme `night`.
 */
export const frameColours: FrameColours = {
  page: colours.sand,
  surface: colours.linen,
  raised: colours.paper,
  line: colours.line,
  text: colours.ink,
  mutedText: colours.slate,
  accent: colours.sea,
  accentText: colours.white,
  control: colours.rope,
};

/** For those who learn in the evening. */
export const nightColours: FrameColours = {
  page: '#0E181F',
  surface: '#14212A',
  raised: '#20313C',
  line: '#33464F',
  text: '#F1ECE3',
  mutedText: '#A9B6BC',
  accent: '#7CC7CB',
  accentText: '#0D2228',
  control: '#71858F',
};

/**
 * The base that the other layouts spread before they override it, so a flag changed here changes
 * in each layout that does not set it. Buttons and swipes are switched off in pairs: `first` drops
 * both `previous` and `swipeleft`, since otherwise a swipe could still go where the button is
 * gone. `lastQuestion` starts from here and not from `question`, so it has `submitall` but not
 * `submit`.
 */
const tour: ControlLayout = {
  volume: true,
  seekbar: true,
  replay: true,
  pauseplay: true,
  logo: false,
  previous: true,
  next: true,
  swipeleft: true,
  swiperight: true,
  submit: false,
  finish: false,
  submitall: false,
  resources: true,
  glossary: true,
  transcript: true,
  outline: { enabled: true, search: true },
  close_btn: true,
};

/** What the frame shows around a slide. A slide names one of these as its `layout`. */
const controlLayouts: Record<string, ControlLayout> = {
  tour,
  first: { ...tour, previous: false, swipeleft: false },
  last: { ...tour, next: false, swiperight: false },
  /** The answers are handed in with the frame's own buttons. */
  question: { ...tour, submit: true },
  lastQuestion: { ...tour, next: false, swiperight: false, submitall: true },
  result: {
    ...tour,
    previous: false,
    swipeleft: false,
    next: false,
    swiperight: false,
    finish: true,
  },
  message: {
    ...tour,
    seekbar: false,
    pauseplay: false,
    replay: false,
    previous: false,
    next: false,
    swipeleft: false,
    swiperight: false,
  },
};

/** A link of our own: its title is a string, and the course has a trigger of its name. */
const link = (name: string): TabRecord => ({
  name,
  properties: { title: `link_${name}`, data: `customlink_${name}` },
});

/**
 * Several parts are tied together by name alone. `default_layout` must be a key of
 * `controlLayouts`, and `string_table` a key of `stringTables`. A new entry in `controlLayouts`
 * gets its record in `layouts` without further work, with the same font, colour scheme and strings
 * as the rest. Each `link` needs two partners: `link('chart')` takes its title from the string
 * `link_chart` and sets off `customlink_chart`, which the course's events must handle. The font's
 * name is the one that the course gives as the family of its `frameFont`.
 */
export const frame: Course['frame'] = {
  default_layout: 'tour',
  textdirection: 'ltr',
  device: false,
  fontscale: 100,
  kbshortcuts: true,
  skip_nav_enabled: true,
  chromeless: false,
  outputtype: '',
  theme: 'unified',
  layouts: Object.fromEntries(
    Object.keys(controlLayouts).map((name) => [
      name,
      {
        kind: 'layout',
        font: 'Figtree2D9B61C8',
        controllayout: name,
        colorscheme: 'tour',
        string_table: 'english',
      },
    ]),
  ),
  orientations: { phone: ['portrait', 'landscape'], tablet: ['portrait', 'landscape'] },
  controlOptions: {
    sidebarOptions: {
      titleEnabled: true,
      titleText: 'Welcome aboard',
      sidebarEnabled: true,
      sidebarPos: 'left',
      closed: false,
      tabs: {
        sidebar: [
          { name: 'outline', properties: {} },
          { name: 'glossary', properties: {} },
          { name: 'transcript', properties: {} },
        ],
        linkRight: [
          { name: 'resources', properties: {} },
          link('chart'),
          link('postcard'),
          link('album'),
          link('news'),
        ],
      },
      timeEnabled: false,
      timeFormat: 'remaining',
    },
    menuOptions: {
      flow: 'free',
      wrapListItems: true,
      tooltips: true,
      autocollapse: false,
      autonumber: true,
    },
    controls: {
      readonly: false,
      readonlyOnce: false,
      search: true,
      closed_captions: true,
      font: 'Figtree2D9B61C8',
      elapsedandtotaltime: true,
      enableKeyboardShortcuts: true,
    },
    bottomBarOptions: { bottomBarEnabled: true },
    buttonoptions: { next: 'icontext', previous: 'icontext', submit: 'text' },
  },
  controlLayouts,
  stringTables: { english: strings },
  resourceData: { description: '<p>Things to take along.</p>', resources },
  glossaryData: glossary,
  presenters,
  sounds: { enabled: false, sound: [] },
};
