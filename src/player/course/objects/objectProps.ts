import type { SlideObjectFields } from '../../../course-data/index.ts';
import type { PropsOf } from '../variables/propertizable.ts';
import { DEFAULT_STATE } from './drawable.ts';
import type { SlideObject } from './SlideObject.ts';

/** What may change of an object while the course plays, and how it starts. */
export const OBJECT_PROPS = {
  OnStage: false,
  HiddenByLayer: false,
  ObjectState: DEFAULT_STATE,
  Enabled: true,
  /** The last show, hide or animation came from a cue of the timeline. */
  TimelineControlled: true,
  MouseOver: false,
  ReviewMode: null as boolean | null,
  /** A cue has set it moving, and it is not there yet. */
  Moved: null as boolean | null,
  Expanded: false,
  DragConnected: false as SlideObject | false,
  DragOverId: null as string | null,
  DropTargetId: null as string | null,
  DragConnectData: '',
  SelectedItemData: '',
  Text: null as string | null,
  LastKeyCode: -1,
  LastKeyValue: null as string | null,
  LastKeyCtrl: false,
  LastKeyShift: false,
  LastKeyAlt: false,
  /** Animated pictures begin anew when the object is next shown. */
  updateGifOnShow: false,
  model: {
    Alpha: 'alpha',
    depth: 'depth',
    InitDepth: 'depth',
    RawXPos: 'xPos',
    RawYPos: 'yPos',
    InitXPos: 'xPos',
    InitYPos: 'yPos',
    nXPos: 'xPos',
    nYPos: 'yPos',
    ShuffleXPos: 'xPos',
    ShuffleYPos: 'yPos',
    rotateXPos: 'rotateXPos',
    rotateYPos: 'rotateYPos',
    Rotation: 'rotation',
    ScaleX: 'scaleX',
    ScaleY: 'scaleY',
    width: 'width',
    height: 'height',
    tabIndex: 'tabIndex',
  } as const,
};

export type ObjectProps = PropsOf<typeof OBJECT_PROPS, SlideObjectFields> & {
  /** The place among the layer's objects by which resume data know it. */
  slideIndex: number;

  // Of some kinds only
  /** Among the items that lie on the same drop area. */
  DropIndex?: number;
  ItemOrder?: string;
  /** How far the content is scrolled, in slide pixels. */
  Position?: number;
  SelectedItem?: number;
  SelectedItemIndex?: number;
  /** A list or scroll area was seen to its end. */
  Viewed?: boolean;
};
