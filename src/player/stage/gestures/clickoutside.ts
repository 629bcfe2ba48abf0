import { windowManager } from '../../course/windows/windowManager.ts';
import type { BaseView, ViewedModel } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { registerEvent, removal } from './eventHelper.ts';

registerEvent('clickoutside', (on) => (element, callback, view) => {
  // The click that opened the view is still on its way up to the body.
  const opening = window.event;
  const isOutside = (event: Event) => {
    const target = event.target as Element;
    if (event === opening || dom.isEchoOfTouch(event)) return false;
    if (element.contains(target) || !isInReach(view, target)) return false;
    return { target };
  };
  return removal(
    on(document.body, 'click', isOutside, callback),
    on(document.body, 'touchstart', isOutside, callback, { keepsDefault: true }),
  );
});

/** A click on the frame, or on a slide below, is none of an object's concern. */
function isInReach({ props }: BaseView, target: Element): boolean {
  if (!(props.model as ViewedModel | undefined)?.isSlideObject) return true;
  const window = windowManager.getCurrentWindow()?.view as BaseView | undefined;
  const container = window?.refs.slideContainer as BaseView | undefined;
  return container?.el?.contains(target) ?? false;
}
