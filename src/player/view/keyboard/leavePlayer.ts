/**
 * Called while the browser is about to do its own Tab. That starts from the edge of the page, so
 * that it leaves the player whatever else in it could take the focus.
 */
export function leavePlayer(isBackwards: boolean): void {
  const edge = document.createElement('span');
  // From an element that Tab passes over, Firefox would go on at the beginning of the page.
  edge.tabIndex = 0;
  edge.addEventListener('blur', () => edge.remove());
  if (isBackwards) document.body.prepend(edge);
  else document.body.append(edge);
  edge.focus({ preventScroll: true });
}
