import type { SlideObjectKind } from '../../../course-data/index.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import type { SlideObjectView } from './SlideObjectView.ts';

/*
 * The wrapper of an object places it and answers for it; its innard, a view for each kind, draws
 * what is inside.
 */

/** What containers hand to the wrappers of their objects, and these to their innards. */
export interface ContainedProps extends ViewProps {
  model: SlideObject;
  /** The innard of the group around it. Nothing for what stands on a layer itself. */
  parent?: BaseView;
  /** Window pixels for a pixel of the authored slide. */
  winScale: number;
  /** The layer shows. */
  slideVisible?: boolean;
  /** Asks a state group whether it has an expanding label. */
  checkElso?(): boolean;
  /** Opens or closes that label. */
  onElsoAction?(isOpening: boolean, item?: Tabbable): void;
  onBeforeScrollFocus?(byClick?: boolean): void;
  onScrollFocus?(object: BaseView): void;
  /** Slide pixels, for what a scroll area holds. */
  topOffset?: number;
}

/** Told of a link in the object's text, with the link's id. */
export type LinkHandlers = Partial<
  Record<'textHit' | 'textOver' | 'textOut', (linkId: string) => void>
>;

export interface InnardProps extends ContainedProps, LinkHandlers {
  parent: SlideObjectView;
  playerProps: Record<string, unknown>;
  setPlayerProp(name: string, value: unknown): void;
}

/** What an innard may take over from its wrapper. */
export interface Innard extends BaseView {
  /** Whether a gesture on this element counts. */
  isClickDefAllowed?(target: Element, gesture: string): boolean;
  innardFocus?(item: Tabbable): void;
  innardRelease?(item: Tabbable): void;
}

const INNARDS = {
  annotation: 'AnnotationSlideObject',
  button: 'ButtonSlideObject',
  dragitem: 'DragitemSlideObject',
  droparea: 'DropareaSlideObject',
  droplist: 'DropListSlideObject',
  expandinglabel: 'ExpandingLabelSlideObject',
  image: 'ImageSlideObject',
  objgroup: 'GroupingSlideObject',
  scrollarea: 'ScrollAreaSlideObject',
  sequencectrl: 'SequenceCtrlSlideObject',
  shufflegroup: 'GroupingSlideObject',
  slideframe: 'SlideFrameSlideObject',
  stategroup: 'StateGroupSlideObject',
  textinput: 'TextInputSlideObject',
  vectorshape: 'VectorSlideObject',
  video: 'VideoSlideObject',
  webobject: 'WebObjectSlideObject',
} as const satisfies Record<SlideObjectKind, string>;

type InnardName = (typeof INNARDS)[SlideObjectKind] | 'PlaceHolderSlideObject';

/** The module of the view that draws a kind. What a newer course brings gets a placeholder. */
export function innardOf(kind: string): `views/presentation/${InnardName}` {
  const name: InnardName = Object.hasOwn(INNARDS, kind)
    ? INNARDS[kind as SlideObjectKind]
    : 'PlaceHolderSlideObject';
  return `views/presentation/${name}`;
}
