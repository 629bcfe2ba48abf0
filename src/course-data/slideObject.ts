import type { ActionGroups, ActionRecord } from './actions.ts';
import type { AnimationRecord } from './animations.ts';
import type { AssetPicture, Background, NamedFill, VectorDrawing } from './colours.ts';
import type { ObjectPath, ObjectRef } from './references.ts';
import type { TextItem } from './text.ts';
import type { TriggerRecord } from './triggers.ts';
import type { VariableRecord } from './variables.ts';

/** How an object looks, measures and reads out in one of its states. */
export interface ObjectData {
  hotlinkId?: string;
  /** Accessibility bits; 16 is "checked". */
  accState?: number;
  vectorData?: VectorDrawing;
  html5data?: DrawingBox;
  imagedata?: AssetPicture;
  videodata?: VideoData;
  /** The text of a button, drop list, drop area or drag item. */
  textdata?: TextItem;
  /** The entries of a drop list or sequence. */
  itemlist?: ListItem[];
}

/** The drawing inside the object's box, in pixels. */
export interface DrawingBox {
  xPos: number;
  yPos: number;
  width: number;
  height: number;
  strokewidth: number;
  url?: string;
  /** Runs of a hexadecimal count and "X" (takes hits) or "O"; count n covers n + 1 pixels. */
  mask?: string;
}

export interface VideoData {
  assetId: number;
  posterAssetId?: number;
  /** Template of the accessible text. */
  altText?: string;
  progindex?: string;
  lmstext?: string;
  playgroupid?: string;
}

export interface ListItem {
  /** What the entry stands for; it becomes the control's value. */
  itemdata: string;
  textdata: TextItem;
}

/** A look other than "_default". Its place in the list is stored in the resume data. */
interface ObjectState {
  kind: 'state';
  name: string;
  data: ObjectData;
}

/** A state of a state group: what it does on entering, and which children can be clicked. */
export interface ActionState {
  kind: 'state';
  name: string;
  actions: ActionRecord[];
  clickdef: ObjectRef[];
}

/** A picture that the object's drawings name by `id`. */
export interface ImageEntry extends AssetPicture {
  kind: 'imagedata';
  /** "01", "02", … */
  id: string;
  altText?: string;
}

/** Free drag and drop. Two lists of ids that share one make a pair. */
export interface DragDrop {
  dragenabled?: boolean;
  dropenabled?: boolean;
  dragoverenabled?: boolean;
  dragdropids?: string[];
  dragoverids?: string[];
  droptype?: 'stackoffset' | 'tile' | 'stackrandom' | 'snap' | 'free';
  multidrop?: boolean;
  /** An item released anywhere but on a target returns home. */
  dragreturn?: boolean;
  /** Slide pixels. */
  snapx?: number;
  snapy?: number;
  dropoffsetx?: number;
  dropoffsety?: number;
}

/** A number variable that the learner sets by moving the object. */
interface BoundRange {
  bindto: ObjectPath;
  startvalue: number;
  endvalue: number;
  increment: number;
  snap?: boolean;
  /** The variable follows the pointer; otherwise it is written at release. */
  liveupdating?: boolean;
}

/** Makes the object a slider's thumb. */
export type DragPath = BoundRange;

/** Makes the object a dial. */
export interface DragRotation extends BoundRange {
  /** Degrees. */
  startrotation: number;
  endrotation: number;
  /** The pivot, from the object's top-left corner. */
  rotateXPos: number;
  rotateYPos: number;
}

export interface ZoomData {
  imagedata: AssetPicture;
  /** Slide pixels. */
  html5data: { width: number; height: number };
}

export type AccessibilityType =
  'text' | 'image' | 'button' | 'radio' | 'checkbox' | 'slider' | 'dial';

/** What every kind of object carries. Pixels of the authored slide, from the parent's corner. */
export interface SlideObjectFields {
  id: string;
  xPos: number;
  yPos: number;
  width: number;
  height: number;
  /** Degrees, clockwise. */
  rotation: number;
  /** The centre of rotation, from the object's top-left corner. */
  rotateXPos: number;
  rotateYPos: number;
  /** Percent. */
  scaleX: number;
  scaleY: number;
  /** Percent. */
  alpha: number;
  /** Stacking order among siblings; 1 is the bottom. */
  depth: number;
  /** Place in the layer's keyboard order; -1 takes no focus. */
  tabIndex: number;
  tabEnabled: boolean;

  accType?: AccessibilityType;
  /** Template of the accessible text, for kinds whose drawing has none. */
  altText?: string;
  xOffset?: number;
  yOffset?: number;
  /** The shape whose box clips this object; empty for none. */
  shapemaskId?: ObjectPath;
  scrolling?: boolean;
  /** Keeps the object in its place inside a shuffle group. */
  shuffleLock?: boolean;
  resume?: boolean;
  useHandCursor?: boolean;
  cliptobounds?: boolean;
  defaultAction?: '' | 'onrelease' | 'onpress';
  /** "swirl" turns for ever. */
  markerType?: string;

  data?: ObjectData;
  states?: ObjectState[];
  imagelib?: ImageEntry[];
  textLib?: TextItem[];
  animations?: AnimationRecord[];
  variables?: VariableRecord[];
  actionGroups?: ActionGroups;
  events?: TriggerRecord[];

  dragdrop?: DragDrop;
  dragpath?: DragPath;
  dragrotation?: DragRotation;
  zoomdata?: ZoomData;
}

interface ObjectKinds {
  vectorshape: unknown;
  objgroup: { objects: SlideObjectRecord[] };
  stategroup: { objects: SlideObjectRecord[]; actionstates: ActionState[] };
  video: {
    autoplay?: boolean;
    showcontrols?: boolean;
    captureanimation?: boolean;
    maskwidth?: number;
    maskheight?: number;
    playwithanimation?: boolean;
    autorewind?: boolean;
    loop?: boolean;
    usedefaultcontrols?: boolean;
  };
  button: unknown;
  image: {
    /** "htmlwindow" opens the large picture in a browser window; otherwise it zooms in place. */
    zoomtype?: string;
    /** The zoomed picture fits the slide, not the whole player. */
    zoomslide?: boolean;
    zoomiconurl?: string;
    /** The zoom icon's centre inside the object. */
    btnxpos?: number;
    btnypos?: number;
  };
  webobject: {
    /** Relative to the package. */
    html5Url: string;
    /** "onclick" shows the thumbnail until it is clicked. */
    loadtype?: string;
    thumbAssetId?: number;
    /** "TL13" is a course player of its own, which talks to this one. */
    objtype?: string;
  };
  shufflegroup: { objects: SlideObjectRecord[]; shuffle?: boolean };
  scrollarea: {
    objects: SlideObjectRecord[];
    background: Background;
    contentheight: number;
    contentwidth: number;
  };
  expandinglabel: {
    objects: SlideObjectRecord[];
    /** "border" and "bg". */
    colors: NamedFill[];
    background?: Background;
    borderwidth: number;
    /** The point that the label's arrow touches and the label grows out of. */
    arrowxpos: number;
    arrowypos: number;
  };
  textinput: {
    background?: Background;
    /** The variable that the field edits. */
    bindto?: ObjectPath;
    multiline?: boolean;
    numeric?: boolean;
    /** 0 is no limit. */
    maxchars?: number;
    placeholder?: string;
    font?: string;
    fontsize?: number;
    bold?: boolean;
    textcolor?: string;
    align?: string;
    rtl?: boolean;
    verticalAlign?: 'top' | 'center' | 'bottom';
    margintop?: number;
    marginright?: number;
    marginbottom?: number;
    marginleft?: number;
  };
  droplist: {
    shuffle?: boolean;
    /** "button_hover" and "item_hover". */
    colors?: NamedFill[];
    reviewwidth?: number;
  };
  droparea: DragMatch;
  dragitem: DragMatch;
  sequencectrl: { colors?: NamedFill[] };
  slideframe: {
    background?: Background;
    startingslide: ObjectPath;
    scalecontents?: boolean;
  };
  annotation: {
    style: 'arrow' | 'rectangle' | 'spotlight';
    arrowstyle?: 'arrowsquare' | 'arrowround' | 'arrowtriangle' | 'arrowv' | 'check' | 'cross';
    animationtype?: 'none' | 'appear' | 'draw' | 'bounce' | 'fade' | 'stretch';
    /** -1 is for ever. */
    loopcount?: number;
    borderwidth?: number;
    boxradius?: number;
    /** "fillcolor" and "bordercolor". */
    colors?: NamedFill[];
  };
}

interface DragMatch {
  style: 'matching' | 'wordbank';
  reviewdata?: string;
  connectdata?: string;
  /** "hover". */
  colors?: NamedFill[];
}

/** An object of a slide. A kind outside this list shows a box with the kind's name. */
export type SlideObjectRecord = {
  [Kind in keyof ObjectKinds]: { kind: Kind } & SlideObjectFields & ObjectKinds[Kind];
}[keyof ObjectKinds];

export type SlideObjectKind = SlideObjectRecord['kind'];

/** The records of one kind, or of a few. */
export type SlideObjectOf<Kind extends SlideObjectKind> = Extract<
  SlideObjectRecord,
  { kind: Kind }
>;
