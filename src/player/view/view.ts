import {
  Component,
  type ComponentChildren,
  type ComponentClass,
  type ComponentType,
  h,
  options,
  type RefCallback,
  render,
  type VNode,
} from 'preact';
import { detection } from '../device/detection.ts';
import { featuresHelper } from '../device/featuresHelper.ts';

export { Component, type ComponentChildren, type ComponentType, h, type RefCallback, render };

// A change of state is on the page before the call that made it returns.
// What measures, focuses or moves elements right after a change relies on that.
options.debounceRendering = (renderNow) => renderNow();

/** Elements that the browser would stop at by itself. */
const STOPS_OF_THE_BROWSER = ['a', 'button', 'input', 'select', 'textarea'];

// Where the player leads the keyboard, the browser stops at nothing: who comes back into the page
// would start in the middle of the frame.
// A feature of the page may draw another view in place of this one.
// `ref` on a view is answered with the view. By itself, Preact hands it to the view as a property.
options.vnode = (node: VNode<{ ref?: unknown; tabIndex?: number }>) => {
  const { type, props } = node;
  if (STOPS_OF_THE_BROWSER.includes(type as string) && !detection.isMobile) props.tabIndex ??= -1;
  if (typeof type !== 'function' || !type.prototype?.render) return;
  node.type = featuresHelper.standInFor(type as ComponentClass);
  if (!props.ref) return;
  node.ref = props.ref as typeof node.ref;
  // Emptied in its place: a slide makes a thousand views, and a copy for each takes its time.
  props.ref = undefined;
};

/** For a view that has caught an error: what is being drawn must come to its end first. */
export function redrawSoon(view: Component): void {
  const { debounceRendering } = options;
  options.debounceRendering = queueMicrotask;
  view.forceUpdate();
  options.debounceRendering = debounceRendering;
}

/** For a change that somebody waits for while the page around it is still being drawn. */
export function redrawNow(change: () => void): void {
  const { debounceRendering } = options;
  options.debounceRendering = (renderNow) => renderNow();
  change();
  options.debounceRendering = debounceRendering;
}

/** Where Preact keeps what a view has drawn, under the names that its own add-ons rely on. */
interface Drawn {
  __v?: { __e?: HTMLElement | null };
}

/** The root element of a mounted view; nothing for a view that draws nothing. */
export function rootElement(view: Component): HTMLElement | undefined {
  return (view as Drawn).__v?.__e ?? undefined;
}
