import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { appState } from '../../course/appState.ts';
import type { SlideWindow } from '../../course/windows/SlideWindow.ts';
import type { Window } from '../../course/windows/Window.ts';
import type { WindowHost } from '../../course/windows/windowManager.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { scaler } from '../../view/scaler.ts';
import { type ComponentType, h, render } from '../../view/view.ts';
import { LightBoxView } from './LightBoxView.tsx';
import { MessageWindowView } from './MessageWindowView.tsx';
import type { Windowed } from './windowed.ts';

/** Where a kind of window is drawn. The kind stands in a window's id before the first "_". */
const CONTAINERS: Record<string, string> = {
  LightboxControlsWnd: 'overlay-container-controls',
  LightboxTab: 'overlay-container-controls',
  LightboxWnd: 'overlay-container',
  MessageWnd: 'overlay',
};

let lastZIndex = 99;
/** Two kinds share a container, so each window has a place of its own in it. */
const places = new Map<SlideWindow, HTMLElement>();

/** Draws the windows over the main one in the page. */
export const pageWindowHost: WindowHost = {
  open(model) {
    const container = containerOf(model.id ?? '');
    const place = document.createElement('div');
    // All that is drawn there belongs to this window.
    place.dataset.windowId = model.id;
    container?.append(place);
    container?.classList.add('opaque');
    pageWindowHost.raise(model.id ?? '');

    const view = describe(model);
    pubSub.trigger(events.window.CREATED, view);
    let window: SlideWindow | undefined;
    const ref = (opened: Windowed | null) => {
      window = opened?.window ?? window;
    };
    const props: object = { ...view.props, ref };
    render(h(view.type, props), place);
    if (!window) throw new Error(`Window ${model.id} was not drawn.`);
    places.set(window, place);
    return window;
  },

  raise(windowId) {
    const container = containerOf(windowId);
    if (!container) return;
    lastZIndex += 1;
    container.style.zIndex = String(lastZIndex);
  },

  close(window) {
    const place = places.get(window);
    const container = place?.parentElement;
    if (!place) return;
    render(null, place);
    place.remove();
    places.delete(window);
    if (!container?.hasChildNodes()) container?.classList.remove('opaque');
  },

  leaveSlide: keyManager.leaveSlide,
};

/** The view that is about to be drawn, as `window:created` announces it. */
function describe(model: Window): {
  type: ComponentType<object>;
  props: { model: Window; [name: string]: unknown };
} {
  const kind = kindOf(model.id ?? '');
  if (kind === 'MessageWnd') {
    return { type: MessageWindowView as never, props: { model, winScale: scaler.getScale() } };
  }
  const isRtl = document.documentElement.classList.contains('text-direction-rtl');
  const hasControls = kind !== 'LightboxWnd';
  return { type: LightBoxView as never, props: { model, hasControls, state: appState, isRtl } };
}

function containerOf(windowId: string): HTMLElement | null {
  return document.getElementById(CONTAINERS[kindOf(windowId)] ?? '');
}

function kindOf(windowId: string): string {
  return windowId.split('_')[0] ?? '';
}
