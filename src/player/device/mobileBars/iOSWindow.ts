import { keepFromBouncing } from './bounce.ts';
import { DragHint } from './DragHint.ts';
import { placeNavigation, watchPage } from './navigation.ts';
import { coveredHeight, makePageTall } from './tallPage.ts';

/** The classic theme on iOS: while bars cover the page, a hint says how to be rid of them. */
export function setUpIOS(): void {
  const element = document.querySelector<HTMLElement>('.mobile-chrome-warning');
  const player = document.getElementById('preso');
  if (!element || !player) return;
  makePageTall();
  const hint = new DragHint(element, player);
  keepFromBouncing(() => hint.isShown);
  watchPage(() => {
    placeNavigation();
    // The keyboard takes its room, too.
    if (document.activeElement?.matches('input, textarea')) return;
    if (coveredHeight() > 0) hint.show();
    else hint.hide();
  });
}
