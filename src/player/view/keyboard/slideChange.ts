import { displayFrames } from '../../time/displayFrames.ts';
import { isHiddenRelated } from '../dom/slideObjectUtils.ts';
import { focus } from './focus.ts';
import { isInClosedSidebar } from './reveal.ts';
import { elementOf } from './Tabbable.ts';
import { tabFocusBox } from './tabFocusBox.ts';

/** As a slide goes, so that what the browser has focused does not draw the view back to it. */
export function releaseBrowserFocus(): void {
  (document.activeElement as HTMLElement | null)?.blur();
}

/** As the next one starts: a control of the frame keeps the focus, an object went with its slide. */
export function holdFocus(): void {
  const item = tabFocusBox.lastItemFocused;
  const element = item && elementOf(item);
  if (!item) {
    // A click has led here. The keys after it are for the slide.
    if (document.activeElement === document.body) focus.setCurrentItem();
    return;
  }
  if (!element || element.closest('.slide')) {
    // While the new slide fades in, Tab leads to its objects already.
    if (!focus.readOrder().includes(item)) focus.forget();
    return;
  }
  // The new slide may come with another layout of the frame, and closes a sidebar that lies over it.
  displayFrames.request(() => {
    if (isHiddenRelated(element) || isInClosedSidebar(element)) focus.forget();
    else {
      focus.refocus(item);
      tabFocusBox.show(item);
    }
  });
}
