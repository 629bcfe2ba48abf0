import type { SlideObjectKind } from '../../../course-data/index.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { LinkEvent } from '../../drawing/draw.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import type { Tabbable, TabTaker } from '../../view/keyboard/keyManager.ts';
import type { Propertizable } from '../../view/propertizable.ts';
import type { ComponentType } from '../../view/view.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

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
  /** Asks a state group whether it has an expanding label. Nothing for what lies in that label. */
  checkElso?(): boolean;
  /** A key presses this beside the label. Without it, the focus has gone on. */
  onElsoAction?(pressed?: SlideObject): void;
  onBeforeScrollFocus?(): void;
  onScrollFocus?(reached: HTMLElement, byClick?: boolean): void;
  /** Slide pixels, for what a scroll area holds. */
  topOffset?: number;
}

/** Told of a link in the object's text, with the link's id. */
export type LinkHandlers = Partial<Record<LinkEvent, (linkId: string) => void>>;

export interface InnardProps extends ContainedProps, LinkHandlers {
  parent: SlideObjectView;
  playerProps: Record<string, unknown>;
  setPlayerProp: Propertizable['setPlayerProp'];
}

/** What an innard may take over from its wrapper. */
export interface Innard extends BaseView, TabTaker {
  /**
   * The object comes or goes. An innard that has this is told, and is not drawn again for it: what
   * it shows then is the same.
   */
  onToggled?(): void;
  /** Whether a gesture on this element counts. */
  isClickDefAllowed?(target: Element, gesture: string): boolean;
  innardFocus?(item: Tabbable, byClick?: boolean): void;
  innardRelease?(item: Tabbable): void;
}

type InnardView = ComponentType<InnardProps>;

/** Views of single kinds ask for a model of that kind. */
type ViewClass = new (props: never) => BaseView;

let views: Partial<Record<string, ViewClass>> = {};

/**
 * Handed over once, by the module that knows every kind: an object may hold others, so its view
 * can't import the views of all kinds without a cycle.
 */
export function setInnardViews(known: Record<SlideObjectKind, ViewClass>): void {
  views = known;
}

/** The view that draws a kind; undefined for what this player does not know. */
export const innardViewOf = (kind: string): InnardView | undefined =>
  Object.hasOwn(views, kind) ? (views[kind] as InnardView | undefined) : undefined;
