import type { ObjectPath } from './references.ts';

/** What surrounds the slides of a course: layouts, options, texts and the contents of the panels. */
export interface FrameRecord {
  /** A name of `layouts`. */
  default_layout: string;
  textdirection: string;
  /** Percent. */
  fontscale?: number;
  /** No frame around the slides. */
  chromeless?: boolean;
  outputtype?: string;
  layouts: Record<string, LayoutRecord>;
  orientations?: { phone: Orientation[]; tablet: Orientation[] };
  controlOptions?: ControlOptions;
  controlLayouts: Record<string, ControlLayout>;
  stringTables: Record<string, StringTable>;
  navData?: NavData;
  resourceData?: { description?: string; resources?: ResourceRecord[] };
  glossaryData?: GlossaryEntry[];
  notesData?: NoteRecord[];
  presenters?: PresenterRecord[];

  device?: boolean;
  kbshortcuts?: boolean;
  skip_nav_enabled?: boolean;
  theme?: string;
  fonts?: FontRecord[];
  sounds?: { enabled: boolean; sound: unknown[] };
}

type Orientation = 'portrait' | 'landscape';

export interface LayoutRecord {
  kind?: 'layout';
  font?: string;
  /** A name of `controlLayouts`. */
  controllayout: string;
  colorscheme: string;
  /** A name of `stringTables`. */
  string_table: string;
}

/** Which controls of the frame show. */
export interface ControlLayout {
  volume?: boolean;
  seekbar?: boolean;
  replay?: boolean;
  pauseplay?: boolean;
  logo?: boolean;
  previous?: boolean;
  next?: boolean;
  swipeleft?: boolean;
  swiperight?: boolean;
  submit?: boolean;
  finish?: boolean;
  submitall?: boolean;
  resources?: boolean;
  glossary?: boolean;
  transcript?: boolean;
  /** The menu and its search box. */
  outline: { enabled: boolean; search: boolean };
  /** The close button of a lightbox. */
  close_btn?: boolean;
  closed_captions?: boolean;
}

export interface ControlOptions {
  sidebarOptions?: SidebarOptions;
  menuOptions?: MenuOptions;
  controls?: ControlSettings;
  bottomBarOptions?: { bottomBarEnabled: boolean };
  buttonoptions?: Record<'next' | 'previous' | 'submit', ButtonStyle>;
}

type ButtonStyle = 'icon' | 'text' | 'icontext';

export interface SidebarOptions {
  titleEnabled?: boolean;
  titleText?: string;
  logoEnabled?: boolean;
  /** Relative to the package. */
  html5_logo_url?: string;
  sidebarEnabled?: boolean;
  sidebarPos?: 'left' | 'right';
  closed?: boolean;
  /** A top-bar list makes the top bar present, even when it is empty. */
  tabs?: { sidebar?: TabRecord[]; linkLeft?: TabRecord[]; linkRight?: TabRecord[] };
  timeEnabled?: boolean;
  timeFormat?: '' | 'remaining' | 'totalelapsed' | 'elapsed' | 'none';
  videoEnabled?: boolean;
  height?: number;
}

export interface TabRecord {
  /** "outline", "glossary", "resources", "transcript", or a custom link's own name. */
  name: string;
  properties?: {
    /** String id of the label. */
    title?: string;
    /** The course-level trigger that this link runs. */
    data?: string;
  };
}

export interface MenuOptions {
  /** How far the menu lets the learner jump: anywhere, to visited slides, nowhere. */
  flow?: 'free' | 'restricted' | 'locked';
  wrapListItems?: boolean;
  tooltips?: boolean;
  autocollapse?: boolean;
  autonumber?: boolean;
  enableResultsIcons?: boolean;
}

/** Once a layout is applied, its flags stand here too. */
export interface ControlSettings extends Partial<ControlLayout> {
  /** The seek bar cannot be dragged … */
  readonly?: boolean;
  /** … until the slide has played through once. */
  readonlyOnce?: boolean;
  search?: boolean;
  font?: string;
  settings?: boolean;
  elapsedandtotaltime?: boolean;
  enableKeyboardShortcuts?: boolean;
}

/** Texts of the interface by their ids; those of "acc_" are for screen readers. */
export interface StringTable {
  kind?: 'string_table';
  string: Record<string, string>;
}

export interface NavData {
  outline?: { links: NavLink[] };
  search?: SearchEntry[];
}

export interface SearchEntry {
  Text: string;
  slideid: ObjectPath;
  /** The slide stands in the bank; its drawn copy is looked up. */
  slidebank?: boolean;
}

export type NavLink = SlideNavLink | DrawNavLink;

/** An entry of the menu. */
export interface SlideNavLink {
  kind: 'slidelink';
  /** A scene or slide; empty for a heading; an action link's id with the type "action". */
  slideid: ObjectPath;
  slidetitle?: string;
  displaytext: string;
  expand?: boolean;
  type?: 'slide' | 'action';
  links?: NavLink[];
}

/** Stands for the slides of a question-bank draw. */
interface DrawNavLink {
  kind: 'slidedrawref';
  drawid: ObjectPath;
}

export interface ResourceRecord {
  title: string;
  url: string;
}

export interface GlossaryEntry {
  title: string;
  /** Plain text; line breaks make paragraphs. */
  content: string;
}

/** The notes of a slide: markup, a picture, or a drawing of the path library. */
export interface NoteRecord {
  slideId: ObjectPath;
  content: string;
  usePngNotesHtml5?: boolean;
  notesPng?: string;
  pathLib?: string;
  pathIndex?: number;
}

export interface PresenterRecord {
  id: string;
  name: string;
  title?: string;
  email?: string;
  biotext?: string;
  bio?: string;
  mobilephoto?: string;
}

interface FontRecord {
  name: string;
  files: { bold: boolean; italic: boolean; fileData: string }[];
}
