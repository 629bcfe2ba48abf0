import { resolver } from '../../base/resolver.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { StateGroupSlideObject } from '../../course/objects/StateGroupSlideObject.ts';
import { BaseView } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { getGroupFocusTarget } from '../../view/dom/slideObjectUtils.ts';
import { elementUnderPointer } from '../../view/dom/underPointer.ts';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { viewOf } from '../../view/keyboard/Tabbable.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';
import { isLocked, releaseByKey } from './keyRelease.ts';
import { members } from './members.tsx';
import type { SlideObjectView } from './SlideObjectView.tsx';

interface Props extends InnardProps {
  model: StateGroupSlideObject;
}

/** The view of an expanding label, as far as the marker beside it goes. */
type LabelInnard = BaseView & { toggleByKey(press: () => void): void; hideComplete(): void };

/**
 * A group whose state says which of its objects can be clicked. One of them may be a label that
 * unfolds from the marker beside it.
 */
export class StateGroupSlideObjectView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'StateGroupSlideObject', template: markup });
  }

  /** Handed to the wrappers of the group's objects. */
  declare checkElso: () => boolean;
  declare onElsoAction: (pressed?: SlideObject) => void;

  override willMount(): void {
    this.checkElso = () => this.props.model.getIsExpandingLabel();
    this.onElsoAction = (pressed) => {
      const label = this.getElso()?.innard as LabelInnard | undefined;
      if (pressed) {
        if (!isLocked(this.props.model)) label?.toggleByKey(() => releaseByKey(pressed));
      } else if (this.isExpanded() && !this.isStillFocused()) label?.hideComplete();
    };
  }

  onToggled(): void {
    this.showOrHide(this.props);
  }

  /** What was toggled since its last drawing, Preact does not know. */
  override willUpdate(next: Props): void {
    this.showOrHide(next);
  }

  private showOrHide({ playerProps }: Props): void {
    this.el?.classList.toggle('hidden', !playerProps.OnStage);
  }

  override getFocusTarget(): Tabbable | undefined {
    return getGroupFocusTarget(this) as Tabbable | undefined;
  }

  /** Whether a gesture on this element counts as one on the group. */
  isClickDefAllowed(target: Element, gesture: string): boolean {
    const { model, parent } = this.props;
    const element = this.objectAt(target);
    const object = this.findObject(element);
    if (object) return this.isClickable(object.props.model);
    if (element === parent.el || gesture === 'releaseoutside') return true;
    return gesture === 'clickoutside' && model.hasEvent('onclickoutside');
  }

  private objectAt(target: Element): Element | undefined {
    const object = dom.closest(target, dom.isSlideObject);
    if (object) return object;
    // What a finger touched may have been redrawn since.
    const touched = elementUnderPointer();
    return touched && this.el?.contains(touched)
      ? dom.closest(touched, dom.isSlideObject)
      : undefined;
  }

  private findObject(element?: Element): SlideObjectView | undefined {
    return this.findAllComponents<SlideObjectView>('SlideObject').find(({ el }) => el === element);
  }

  private isClickable({ id }: SlideObject): boolean {
    const { model } = this.props;
    return (model.getClickDef() ?? []).some((ref) => {
      const path = resolver.getRef<string>(ref, model);
      return model.resolvePath<SlideObject>(path)?.id === id;
    });
  }

  getElso(): SlideObjectView | undefined {
    return this.findAllComponents<SlideObjectView>('SlideObject').find(({ props }) =>
      props.model.isKind('expandinglabel'),
    );
  }

  isExpanded(): boolean {
    return Boolean(this.getElso()?.props.model.prop('Expanded'));
  }

  isStillFocused(): boolean {
    const object = viewOf(keyManager.getCurrentTabbable());
    return this.findAllComponents('SlideObject').some((each) => each === object);
  }
}

function markup(view: StateGroupSlideObjectView) {
  const { checkElso, onElsoAction } = view;
  return (
    <div class={view.props.playerProps.OnStage ? 'group' : 'group hidden'}>
      {members(view, { checkElso, onElsoAction })}
      {/* A slider puts its control here. */}
      <div class="state-group-top-level" />
    </div>
  );
}
