/*
 * Decides which gestures count for a group and when its expanding label unfolds or folds. A
 * gesture's element is traced to one of the group's object views, whose model is then looked up in
 * the group's click definition. For the label, two callbacks made before mounting take the opening
 * and closing from the objects' wrappers, and check them against the label's state and the current
 * focus.
 */
import { keyManager, type Tabbable } from '../../helpers/keyManager.ts';
import { resolver } from '../../helpers/resolver.ts';
import { getGroupFocusTarget } from '../../helpers/slideObjectUtils.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import type { SlideObject as SlideObjectModel } from '../../models/presentation/SlideObject.ts';
import type { StateGroupSlideObject as StateGroupModel } from '../../models/presentation/StateGroupSlideObject.ts';
import { detection } from '../../polyfills/detection.ts';
import { BaseView } from '../BaseView.ts';
import * as dom from '../helpers/dom.ts';
import { elementUnderPointer } from '../helpers/underPointer.ts';
import type { SlideObject } from './SlideObject.ts';
import type { InnardProps } from './slideObject/innard.ts';

interface Props extends InnardProps {
  model: StateGroupModel;
}

/** The view of an expanding label, as far as the marker beside it goes. */
type LabelInnard = BaseView & { toggleComplete(): void; hideComplete(): void };

/**
 * A group whose state says which of its objects can be clicked. One of them may be a label that
 * unfolds from the marker beside it.
 */
export class StateGroupSlideObject extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'StateGroupSlideObject' });
  }

  /** Handed to the wrappers of the group's objects. */
  declare checkElso: () => boolean;
  declare onElsoAction: (isOpening: boolean, item?: Tabbable) => void;

  /**
   * The callbacks are arrow functions, so they keep this view as `this` when the wrappers call
   * them. They look the label up at each call, as its view does not exist yet when they are made.
   */
  override willMount(): void {
    this.checkElso = () => this.props.model.getIsExpandingLabel();
    this.onElsoAction = (isOpening, item) => {
      const label = this.getElso()?.innard as LabelInnard | undefined;
      if (isOpening) {
        // Without an item the label toggles at once; with one, only if that item has a marker, so
        // that focusing another object of the group does not unfold it.
        if (!item || hasMarker(item)) label?.toggleComplete();
      } else if (this.isExpanded() && !this.isStillFocused()) label?.hideComplete();
    };
  }

  override getFocusTarget(): Tabbable | undefined {
    return getGroupFocusTarget(this) as Tabbable | undefined;
  }

  /** Whether a gesture on this element counts as one on the group. */
  isClickDefAllowed(target: Element, gesture: string): boolean {
    const { model, parent } = this.props;
    const element = this.objectAt(target);
    const object = this.findObject(element);
    // An object of the group is judged by the click definition alone, whatever the gesture. The
    // rules below are for elements that are not one of its objects.
    if (object) return this.isClickable(object.props.model);
    if (element === parent.el || gesture === 'releaseoutside') return true;
    return gesture === 'clickoutside' && model.hasEvent('onclickoutside');
  }

  private objectAt(target: Element): Element | undefined {
    const object = dom.closest(target, dom.isSlideObject);
    if (object || !detection.isMobileOrTouchableTheme) return object;
    // What was touched may have been redrawn since.
    const touched = elementUnderPointer();
    // The pointer may by now be over something outside the group, which must not count as one of
    // its objects.
    return touched && this.el?.contains(touched)
      ? dom.closest(touched, dom.isSlideObject)
      : undefined;
  }

  private findObject(element?: Element): SlideObject | undefined {
    return this.findAllComponents<SlideObject>('SlideObject').find(({ el }) => el === element);
  }

  private isClickable({ id }: SlideObjectModel): boolean {
    const { model } = this.props;
    // The definition holds references, not ids: each is resolved to a path and then to a model
    // before the ids are compared. A group without a definition has nothing to click.
    return (model.getClickDef() ?? []).some((ref) => {
      const path = resolver.getRef<string>(ref, model);
      return model.resolvePath<SlideObjectModel>(path)?.id === id;
    });
  }

  getElso(): SlideObject | undefined {
    return this.findAllComponents<SlideObject>('SlideObject').find(({ props }) =>
      props.model.isKind('expandinglabel'),
    );
  }

  isExpanded(): boolean {
    return Boolean(this.getElso()?.props.model.prop('Expanded'));
  }

  /**
   * Compares the views themselves, so the focus counts as within the group only if it is on one of
   * the group's own object views.
   */
  isStillFocused(): boolean {
    const item = keyManager.getCurrentTabbable() as SlideObject | undefined;
    return this.findAllComponents('SlideObject').some((object) => object === item);
  }
}

/**
 * The item has to be the view of a slide object, since its model is read without a check.
 */
const hasMarker = (item: Tabbable): boolean =>
  Boolean((item as SlideObject).props.model.get('markerType'));
