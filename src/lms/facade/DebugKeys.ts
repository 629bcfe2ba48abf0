/** Opens the debug window of the LMS layer when somebody types ^^^ in a hidden frame. */
var AICC_DEBUG_KEY = '^';
var intDebugKeysPressed = 0;

function CheckForDebugCommand(event: KeyboardEvent): void {
  // Some browsers report modifier keys here, without a character.
  if (event.charCode === 0) return;
  const isDebugKey = String.fromCharCode(event.charCode) === AICC_DEBUG_KEY;
  intDebugKeysPressed = isDebugKey ? intDebugKeysPressed + 1 : 0;
  if (intDebugKeysPressed < 3) return;
  intDebugKeysPressed = 0;
  // The debug window itself, and the frame within the frame, have no such parent.
  (window.parent as Window & Partial<typeof globalThis>).ShowDebugWindow?.();
}

document.addEventListener('keypress', CheckForDebugCommand);
