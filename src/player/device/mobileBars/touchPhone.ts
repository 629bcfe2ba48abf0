/*
 * Looks at the page at each interval and lifts the controls by what the bars cover.
 */
import { watchPage } from './navigation.ts';
import { coveredHeight, makePageTall, raise } from './tallPage.ts';

/** iPhones: the controls stay above the bars. */
export function setUpTouchPhone(): void {
  makePageTall();
  let raisedBy = 0;
  watchPage(() => {
    // A window taller than the root element would give a negative height.
    const covered = Math.max(0, coveredHeight());
    if (covered !== raisedBy) raise(document.querySelector('.controls'), covered);
    raisedBy = covered;
  });
}
