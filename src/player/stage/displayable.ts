import { events } from '../base/events.ts';
import { mixin } from '../base/mixer.ts';
import type { SlideObject } from '../course/objects/SlideObject.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import type { BaseView, ViewedModel } from '../view/BaseView.ts';
import { visibilityUpdates } from './visibilityUpdates.ts';

/**
 * Tells whether a layer or an object truly shows: it does so itself, and so does all that it lies
 * in. The model raises `trueVisibilityChanged` when that changes.
 */
export interface Displayable {
  trulyVisible: boolean;
  /** The container shows, as far as this view is concerned. Containers write it. */
  parentVisible: boolean;
  /** What this view has told its children last. */
  childrenVisible: boolean;
  /** Works it out anew. A given value stands in for whether the view itself shows. */
  updateTrueVisibility(isShown?: boolean): void;
}

type DisplayedModel = SlideObject | SlideLayer;

interface Self extends BaseView, Displayable {
  props: BaseView['props'] & { model: DisplayedModel };
}

export const displayable = mixin<Self>({
  willMount() {
    this.trulyVisible = false;
    this.parentVisible = false;
    this.childrenVisible = false;
  },

  didMount() {
    const { model, slideFrame } = this.props;
    if (isObject(model)) {
      // Resume data, seeks and other objects write the property without a show or a hide.
      this.listenTo(model.playerProps, 'change:OnStage', () => visibilityUpdates.soon(this));
      return;
    }
    this.listenTo(model.timeline(), events.timeline.BEFORE_SEEK_UPDATE, () =>
      visibilityUpdates.hold(this),
    );
    this.listenTo(model.timeline(), events.timeline.AFTER_SEEK_UPDATE, () =>
      visibilityUpdates.release(this),
    );
    if (slideFrame?.props.model) {
      this.listenTo(slideFrame.props.model, 'trueVisibilityChanged', () =>
        this.updateTrueVisibility(),
      );
    }
    if (model.isBaseLayer()) this.updateTrueVisibility();
  },

  willUnmount() {
    // A cue may leave the slide in the middle of a seek.
    visibilityUpdates.release(this);
  },

  updateTrueVisibility(isShown?: boolean) {
    if (visibilityUpdates.isHeld()) {
      visibilityUpdates.soon(this);
      return;
    }
    const { model } = this.props;
    const isParentShown = doesParentShow(this);
    const isTrulyShown = (isShown ?? doesShow(this)) && isParentShown;
    if (isTrulyShown !== this.trulyVisible) {
      this.trulyVisible = isTrulyShown;
      this.parentVisible = isParentShown;
      (model as ViewedModel).trigger('trueVisibilityChanged', isTrulyShown);
    }
    const doChildrenShow = isTrulyShown && (!isLabel(model) || Boolean(model.prop('Expanded')));
    if (doChildrenShow === this.childrenVisible) return;
    this.childrenVisible = doChildrenShow;
    for (const child of childrenOf(model)) {
      const view = child.currView as (BaseView & Partial<Displayable>) | null | undefined;
      if (!view?.updateTrueVisibility || view.parentVisible === doChildrenShow) continue;
      view.parentVisible = doChildrenShow;
      view.updateTrueVisibility();
    }
  },
});

const isObject = (model: DisplayedModel): model is SlideObject =>
  Boolean((model as ViewedModel).isSlideObject);

const isLabel = (model: DisplayedModel): model is SlideObject => model.isKind('expandinglabel');

function doesShow({ props: { model }, parentVisible }: Self): boolean {
  if (!isObject(model)) return Boolean(model.isBaseLayer() || model.isOpen);
  if (model.get('kind') === 'shufflegroup') return parentVisible;
  return Boolean(model.prop('OnStage') && !model.prop('HiddenByLayer'));
}

function doesParentShow({ props: { model, slideFrame }, parentVisible }: Self): boolean {
  if (isObject(model)) return parentVisible;
  return (slideFrame as Partial<Displayable> | undefined)?.trulyVisible ?? true;
}

function childrenOf(model: DisplayedModel): Iterable<SlideObject> {
  return model.objects?.() ?? [];
}
