/*
 * Draws the outer element of a slide object and, inside it, the view that belongs to the object's
 * kind. The outer element carries the classes, the placement and what screen readers are told, all
 * read from the model and the view's state at each draw. The inner view is looked up by kind and
 * gets the outer view as its parent and that view's state as its playerProps.
 */
import type { StateGroupSlideObject as StateGroup } from '../../course/objects/StateGroupSlideObject.ts';
import { viewClass } from '../../view/registry.ts';
import type { ComponentType } from '../../view/view.ts';
import { isChecked, isDisabled, roleOf } from './accessibility.ts';
import { cursorOf } from './cursor.ts';
import { type InnardProps, innardOf } from './innard.ts';
import type { SlideObjectView } from './SlideObjectView.ts';

/**
 * Line breaks in the label become spaces. A tabIndex of -1 lets scripts focus the element but
 * keeps it out of the Tab order.
 */
export function SlideObject(view: SlideObjectView) {
  const { model, winScale } = view.props;
  const markerType = model.get<string | undefined>('markerType');
  return (
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: the role depends on the object
    <div
      class={classesOf(view)}
      style={view.getStyles()}
      role={roleOf(model)}
      aria-label={view.state.accessibleText?.replaceAll('\n', ' ')}
      aria-checked={isChecked(model)}
      aria-disabled={isDisabled(model)}
      data-model-id={model.id}
      data-model-abs-id={model.absoluteId}
      tabIndex={-1}
    >
      {markerType && (
        <div
          class={`marker-animation marker-animation-${markerType}`}
          style={markerType === 'swirl' ? swirlStyle(winScale) : markerStyle(winScale)}
        />
      )}
      {model.isHotSpotMarker() && (
        <div style={{ transform: `scale(${winScale})` }}>
          <div class="hotspot-marker">
            <span />
          </div>
        </div>
      )}
      {innard(view)}
    </div>
  );
}

function classesOf(view: SlideObjectView): string {
  const { model } = view.props;
  return [
    'slide-object',
    `slide-object-${model.get('kind')}`,
    view.displayClass(),
    cursorOf(model, view.state.Enabled),
    view.state.tabFocused && 'focused',
    model.isToolTip() && 'tooltip',
    model.isDraggable() && 'draggable',
    model.isRotatable() && 'rotatable',
    model.isTweenable() && 'tweenable',
    model.isKind('stategroup') &&
      (model as StateGroup).getIsSlideableParent() &&
      'slideable-parent',
  ]
    .filter(Boolean)
    .join(' ');
}

function swirlStyle(winScale: number) {
  const px = (length: number) => `${length * winScale}px`;
  return {
    left: px(-3),
    top: px(14),
    width: px(17),
    height: px(17),
    borderBottomLeftRadius: px(34),
  };
}

/**
 * The translation comes before the scale, so it is not scaled with it and has to be multiplied
 * here: at 1.5 it is -7.5 pixels.
 */
const markerStyle = (winScale: number) => ({
  transform: `translate(${-5 * winScale}px, ${-5 * winScale}px) scale(${winScale})`,
  transformOrigin: '0 0',
});

/**
 * The order of the spreads matters: innardConfigs may override the view's props, but not the
 * model, parent or playerProps that follow. A topOffset of 0 is passed on; only undefined is left
 * out.
 */
function innard(view: SlideObjectView) {
  const { model, slideVisible, topOffset, ...props } = view.props;
  const Innard = viewClass(innardOf(model.get('kind'))) as unknown as ComponentType<InnardProps>;
  return (
    <Innard
      {...props}
      {...view.innardConfigs}
      key={view.key}
      ref={view.ref('innard')}
      model={model}
      parent={view}
      playerProps={view.state}
      isInnard
      slideVisible={Boolean(slideVisible)}
      {...(topOffset !== undefined && { topOffset })}
    />
  );
}
