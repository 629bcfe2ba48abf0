/*
 * Draws the signs that the slide is loading or locked, from the state of their views. The overlay
 * includes the indicator only while showIndicator is set, and the indicator stands at the cursor
 * position in its state.
 */
import type { SlideLoaderIndicator as IndicatorView } from '../../views/player/SlideLoaderIndicator.ts';
import type { SlideLoaderOverlay as OverlayView } from '../../views/player/SlideLoaderOverlay.ts';
import type { SlideLockCursor as LockCursorView } from '../../views/presentation/SlideLockCursor.ts';
import { viewClass } from '../../views/registry.ts';

export function SlideLoaderOverlay({ state: { showIndicator } }: OverlayView) {
  // Looked up in the registry with each drawing, not imported as a class.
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

export function SlideLoaderIndicator({ state: { cursorX, cursorY } }: IndicatorView) {
  return <div class="slide-loader" style={{ left: `${cursorX}px`, top: `${cursorY}px` }} />;
}

export function SlideLockCursor({ state: { show } }: LockCursorView) {
  // Without pointer events, clicks reach what lies beneath.
  return (
    <div id="slide-lock" class={show ? 'shown' : 'hidden'} style={{ pointerEvents: 'none' }} />
  );
}

export function SlideLockCursorMobile() {
  return <div />;
}
