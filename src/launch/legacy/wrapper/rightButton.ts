/** Offers presses of the right button to the plug-in, which has menus of its own. */

var RIGHT_BUTTON = 2;

function AddRightClickListener(): void {
  // Before anything on the page hears of them.
  window.addEventListener('mousedown', (event) => OfferRightButton(event, NotifyRightDown), true);
  window.addEventListener('mouseup', (event) => OfferRightButton(event, NotifyRightUp), true);
}

function OfferRightButton(event: MouseEvent, Notify: (strElementId: string) => boolean): void {
  if (event.button !== RIGHT_BUTTON || !Notify((event.target as Element).id)) return;
  event.stopPropagation();
  event.preventDefault();
}

function NotifyRightDown(strElementId: string): boolean {
  return IsPlugIn(strElementId) && Boolean(CallPlugIn('NotifyRightMouseDown'));
}

function NotifyRightUp(strElementId: string): boolean {
  return IsPlugIn(strElementId) && Boolean(CallPlugIn('NotifyRightMouseUp'));
}

function IsPlugIn(strElementId: string): boolean {
  return strElementId === 'player' || strElementId === 'eplayer';
}
