/** Ends the course. */

var g_bCloseExecuted = false;

/** Under an LMS, the glue closes the course as the LMS wants it. */
function ClosePlayer(): void {
  if (g_bLMS) return;
  const Close = () => window.top?.close();
  // Firefox must leave the plug-in's call first.
  if (FF) setTimeout(Close, 100);
  else Close();
}

/** Called by the host page as it goes, by whichever event comes first. */
function DoOnClose(): void {
  if (g_bCloseExecuted) return;
  g_bCloseExecuted = true;
  if (g_bLMS) Attempt('LMSUnload', () => LMSUnload());
  if (g_bZelSupport) Attempt('DoZelOnUnload', () => DoZelOnUnload());
  if (g_bTinCan) CheckTinCanComplete();
}
