/*
 * Holds the markup of a button, a group, a state group, a placeholder and an overlay, each as a
 * function that reads what it needs from its view. Vector text and the objects of a group are
 * drawn by views fetched by name from the registry at drawing time. Both kinds of group draw their
 * objects through members and differ in the handlers they hand down.
 */
import { viewClass } from '../../view/registry.ts';
import type { PresentationOverlayView } from '../PresentationOverlayView.ts';
import type { ButtonSlideObjectView } from './ButtonSlideObjectView.ts';
import type { GroupingSlideObjectView } from './GroupingSlideObjectView.ts';
import type { ContainedProps } from './innard.ts';
import type { PlaceHolderSlideObjectView } from './PlaceHolderSlideObjectView.ts';
import type { StateGroupSlideObjectView } from './StateGroupSlideObjectView.ts';

export function ButtonSlideObject(view: ButtonSlideObjectView) {
  const { model, winScale } = view.props;
  const text = model.data()?.textdata;
  // Without data, or with text of another type, there is no label and the svg stays empty.
  const label = text?.type === 'vectortext' ? text.vectortext.pr : undefined;
  const VectorTextItem = viewClass('views/presentation/VectorTextItem');
  return (
    // The object around it is the button for the keyboard and for screen readers.
    <div class={view.getClassNames()} style={{ padding: 0 }} data-accepts="events">
      <svg
        class="slide-object-button-text"
        style={{ transform: `scale(${winScale})`, transformOrigin: '0 0' }}
        aria-hidden
      >
        {label && <VectorTextItem commandsetId={label.i} pathLib={label.l} />}
      </svg>
    </div>
  );
}

export function GroupingSlideObject(view: GroupingSlideObjectView) {
  const { checkElso, onElsoAction, onScrollFocus, onBeforeScrollFocus } = view.props;
  // A plain group passes on what it was given, so objects nested in it still answer to the state
  // group further out.
  const handlers = { checkElso, onElsoAction, onScrollFocus, onBeforeScrollFocus };
  return <div class="group">{members(view, handlers)}</div>;
}

export function StateGroupSlideObject(view: StateGroupSlideObjectView) {
  // Taken from the view and not from its props: a state group answers for its own objects here.
  const { checkElso, onElsoAction } = view;
  // Off the stage the objects are still drawn, and only the class hides them, so their views and
  // state are kept.
  return (
    <div class={view.props.playerProps.OnStage ? 'group' : 'group hidden'}>
      {members(view, { checkElso, onElsoAction })}
      {/* A slider puts its control here. */}
      <div class="state-group-top-level" />
    </div>
  );
}

/**
 * The key is the object's absoluteId, so a view stays with its object when the order changes; the
 * ref goes by the position. Handlers are spread first and can't override the props after them.
 */
function members(
  view: GroupingSlideObjectView | StateGroupSlideObjectView,
  handlers: Partial<ContainedProps>,
) {
  const { model, winScale, slideVisible, slideFrame } = view.props;
  const SlideObject = viewClass('views/presentation/SlideObject');
  return model
    .objects()
    .map((object, index) => (
      <SlideObject
        {...handlers}
        key={object.absoluteId}
        ref={view.ref(`obj${index}`)}
        model={object}
        parent={view}
        winScale={winScale}
        slideVisible={slideVisible}
        slideFrame={slideFrame}
      />
    ));
}

export function PlaceHolderSlideObject(view: PlaceHolderSlideObjectView) {
  const { model, winScale } = view.props;
  // Slide pixels become window pixels: a width of 200 at a winScale of 1.5 gives 300px.
  const size = { width: `${model.width() * winScale}px`, height: `${model.height() * winScale}px` };
  return (
    <div class="placeholder-object" style={size}>
      {model.kind()}
    </div>
  );
}

export function PresentationOverlay(view: PresentationOverlayView) {
  // The default keeps the word "undefined" out of the class attribute.
  const { className = '', onClick } = view.props;
  return (
    <div
      class={`overlay ${view.displayClass()} ${className}`}
      onClick={onClick}
      onTouchStart={(event) => view.onTouch(event)}
    />
  );
}
