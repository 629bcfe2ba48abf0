/** Leaves the course: ends the session, and closes the window or shows another page in it. */

function ConcedeControl(): true {
  WriteToDebug(`Conceding control with type: ${EXIT_BEHAVIOR}`);
  ClearErrorInfo();
  switch (EXIT_BEHAVIOR) {
    case 'SCORM_RECOMMENDED': {
      const winRoot = SearchParentsForContentRoot();
      Suspend();
      if (winRoot && winRoot === window.top) CloseWindow(winRoot);
      else ShowExitTarget(winRoot);
      break;
    }
    case 'ALWAYS_CLOSE':
      Suspend();
      CloseWindow(window);
      break;
    case 'ALWAYS_CLOSE_TOP':
      Suspend();
      CloseWindow(window.top);
      break;
    case 'NOTHING':
      Suspend();
      break;
    case 'REDIR_CONTENT_FRAME':
      Suspend();
      ShowExitTarget(SearchParentsForContentRoot());
      break;
  }
  return true;
}

/**
 * Browsers close no window that was not opened by a script. Nobody would hear of what the learner does
 * in it from now on.
 */
function CloseWindow(win: Window | null): void {
  // It may be loading anew, or give way to the LMS's next activity: the learner goes on in its window.
  if (blnPageIsLeaving) return;
  win?.close();
  if (!win?.closed) ShowExitTarget(SearchParentsForContentRoot());
}

/** The content root is the window that names, as `telvane_content`, the window of the course. */
type ContentRoot = Window & { telvane_content: Window };

/** The Back button leads past it: behind it, the course would meet a session that has ended. */
function ShowExitTarget(winRoot: ContentRoot | null): void {
  // Firefox would show it in place of the page that the course gives way to.
  if (!winRoot || blnPageIsLeaving) return;
  const strTarget = IsAbsoluteUrl(EXIT_TARGET)
    ? EXIT_TARGET
    : GetContentRootUrlBase(winRoot) + EXIT_TARGET;
  winRoot.telvane_content.location.replace(strTarget);
}

/** Looks in the layer's own window and in the frames around it; not in the topmost window. */
function SearchParentsForContentRoot(): ContentRoot | null {
  let win: Window = window;
  do {
    if (ReadFromWindow(win, 'telvane_content')) return win as ContentRoot;
    win = win.parent;
  } while (win !== window.top);
  WriteToDebug('Unable to locate content root');
  return null;
}

/** The address of the folder that the window's page lies in. */
function GetContentRootUrlBase(win: Window): string {
  return new URL('.', win.location.href).href;
}
