/** How both SCORM sets find the LMS: its API object is a property of some window near the course. */

/** The eight calls of the object: text in, text out. */
type SCORMAPI = Record<`${'' | 'LMS'}${SCORMCall}`, (...args: string[]) => unknown>;

function SearchSCORM({ strObject, strPrefix }: SCORMNames) {
  const Find = (windows: Iterable<Window>) =>
    FindInWindows(strObject, `${strPrefix}Initialize`, windows) as SCORMAPI | null;
  const ScanParentsForApi = (win: Window) => Find(WindowsUpwards(win));

  return {
    GetAPI: () => Find(WindowsOfLMS()),
    /** The page that brings this object, perhaps in a frame beside the course. */
    FindPage(api: SCORMAPI): Window | null {
      const Brings = (win: Window) => ReadFromWindow(win, strObject) === api;
      for (const win of WindowsOfLMS()) {
        if (!ReadFromWindow(win, 'document')) continue;
        if ([win, ...WindowsWithin(win)].some(Brings)) return win;
      }
      return null;
    },
    ScanParentsForApi,
    SearchForAPI: (win: Window) => Find(WindowsAround(win)),
    LookInChildren: (win: Window) => Find(WindowsWithin(win)),
    WindowHasParent,
    WindowHasOpener,
    APIFound: (value: unknown) => value != null,
  };
}
