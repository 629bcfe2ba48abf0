/** How both SCORM sets find the LMS: its API object is a property of some window near the course. */

/** The eight calls of the object: text in, text out. */
type SCORMAPI = Record<`${'' | 'LMS'}${SCORMCall}`, (...args: string[]) => unknown>;

function SearchSCORM({ strObject, strPrefix }: SCORMNames) {
  const Find = (windows: Iterable<Window>) =>
    FindInWindows(strObject, `${strPrefix}Initialize`, windows) as SCORMAPI | null;
  const ScanParentsForApi = (win: Window) => Find(WindowsUpwards(win));

  return {
    /** Where LMSs keep it as a rule: in a window around the course, or around the one that opened it. */
    GetAPI(): SCORMAPI | null {
      const winOpener: Window | null = window.top?.opener ?? null;
      const api = WindowHasParent(window) ? ScanParentsForApi(window.parent) : null;
      return api ?? (winOpener && ScanParentsForApi(winOpener));
    },
    ScanParentsForApi,
    SearchForAPI: (win: Window) => Find(WindowsAround(win)),
    LookInChildren: (win: Window) => Find(WindowsWithin(win)),
    WindowHasParent,
    WindowHasOpener,
    APIFound: (value: unknown) => value != null,
  };
}
