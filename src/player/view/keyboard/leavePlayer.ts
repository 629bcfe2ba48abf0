/**
 * Called while the browser is about to do its own Tab. That starts from the edge of the page, so
 * that it leaves the player whatever else in it could take the focus.
 */
export function leavePlayer(isBackwards: boolean): void {
  const edge = document.createElement('span');
  edge.tabIndex = -1;
  edge.addEventListener('blur', () => edge.remove());
  if (isBackwards) document.body.prepend(edge);
  else document.body.append(edge);
  edge.focus({ preventScroll: true });
}
