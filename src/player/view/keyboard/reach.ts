import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import type { ViewedModel } from '../BaseView.ts';
import { isHiddenRelated } from '../dom/slideObjectUtils.ts';
import { asView, elementOf, innardOf, type Tabbable, viewOf } from './Tabbable.ts';

/** Keys act on nothing that is hidden or lies under a modal layer. */
export function isInReach(item: Tabbable, slide: Slide | undefined): boolean {
  const layer = layerOf(item);
  return isVisible(item) && !(layer && isUnderModalLayer(layer, slide));
}

function isVisible(item: Tabbable): boolean {
  const view = asView(item);
  const element = elementOf(item);
  if (!element?.isConnected || isHiddenRelated(element)) return false;
  // The style sheet hides some too.
  if (element.checkVisibility?.({ visibilityProperty: true }) === false) return false;
  return !view || (view.isVisible() && !isCollapsed(view.props.model as ViewedModel | undefined));
}

function isCollapsed(model: ViewedModel | undefined): boolean {
  return model?.get?.('kind') === 'expandinglabel' && model.prop?.('Expanded') !== true;
}

export function wantsFocus(item: Tabbable): boolean {
  const asked = innardOf(item) ?? (item as { isTabbable?(): boolean });
  return asked.isTabbable?.() ?? true;
}

/** Layers above the modal one are in reach, those below it and the slide itself are not. */
export function isUnderModalLayer(layer: SlideLayer, slide: Slide | undefined): boolean {
  const openLayers = slide?.slideLayers().activeLayers ?? [];
  const modalAt = openLayers.findLastIndex((open) => open.modal() && open.isOpen);
  return openLayers.indexOf(layer) < modalAt;
}

/** Of a slide's object; inside a slide frame, the layer that the frame is on. */
function layerOf(item: Tabbable): SlideLayer | undefined {
  const view = viewOf(item);
  if (!view || !innardOf(view)) return undefined;
  const { model, slideFrame } = view.props;
  return ((slideFrame?.props.model ?? model) as SlideObject).getLayer();
}
