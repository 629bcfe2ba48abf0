/*
 * Holds templates as plain functions that turn a view's state into elements; the views are
 * imported as types only. The overlay draws the indicator inside itself once `showIndicator` is
 * set, and the indicator places itself by the cursor's coordinates.
 */
import type { SlideLockCursorView } from '../stage/SlideLockCursorView.ts';
import { viewClass } from '../view/registry.ts';
import type { SlideLoaderIndicatorView } from './SlideLoaderIndicatorView.ts';
import type { SlideLoaderOverlayView } from './SlideLoaderOverlayView.ts';

export function SlideLoaderOverlay({ state: { showIndicator } }: SlideLoaderOverlayView) {
  // Looked up by name at each drawing, so no import ties this template to the class.
  const SlideLoaderIndicator = viewClass('views/player/SlideLoaderIndicator');
  return (
    <div
      class={`slide-loader-overlay ${showIndicator ? 'with-indicator' : ''}`}
      onContextMenu={(event: Event) => event.preventDefault()}
    >
      {showIndicator && <SlideLoaderIndicator />}
    </div>
  );
}

export function SlideLoaderIndicator({ state: { cursorX, cursorY } }: SlideLoaderIndicatorView) {
  return <div class="slide-loader" style={{ left: `${cursorX}px`, top: `${cursorY}px` }} />;
}

export function SlideLockCursor({ state: { show } }: SlideLockCursorView) {
  // Without `pointerEvents: 'none'` the element could catch clicks meant for what lies beneath it.
  return (
    <div id="slide-lock" class={show ? 'shown' : 'hidden'} style={{ pointerEvents: 'none' }} />
  );
}

export function SlideLockCursorMobile() {
  return <div />;
}
