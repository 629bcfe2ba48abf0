import {
  Component,
  type ComponentChildren,
  type ComponentType,
  h,
  options,
  type RefCallback,
  render,
} from 'preact';
// Also what makes references to class components work.
import { findDOMNode } from 'preact/compat';

export { Component, type ComponentChildren, type ComponentType, h, type RefCallback, render };

// A change of state is on the page before the call that made it returns.
// What measures, focuses or moves elements right after a change relies on that.
options.debounceRendering = (renderNow) => renderNow();

/** The element that a mounted view has drawn; nothing for a view that draws nothing. */
export function rootElement(view: Component): HTMLElement | undefined {
  return (findDOMNode(view) as HTMLElement | null) ?? undefined;
}
