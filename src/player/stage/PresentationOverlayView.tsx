import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  className?: string;
  onClick?(event: Event): void;
}

/** Covers the whole window behind what is to have the learner's attention. */
export class PresentationOverlayView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'PresentationOverlay', template: markup });
  }

  /** The click that follows a touch would hit what the overlay has covered. */
  onTouch(event: TouchEvent): void {
    event.preventDefault();
    this.props.onClick?.(event);
  }
}

function markup(view: PresentationOverlayView) {
  const { className = '', onClick } = view.props;
  return (
    <div
      class={`overlay ${view.displayClass()} ${className}`}
      onClick={onClick}
      onTouchStart={(event) => view.onTouch(event)}
    />
  );
}
