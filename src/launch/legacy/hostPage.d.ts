/** What the host page has on its window before it loads the wrapper. */

/** The launch reports to an LMS: the wrapper loads the glue to it. */
declare var g_bLMS: boolean | undefined;
/** The plug-in reports over xAPI. */
declare var g_bTinCan: boolean | undefined;
/** The launch reports to the hosted service. */
declare var g_bZelSupport: boolean | undefined;
/** The folder beside the page that holds the report page and the pages of the other windows. */
declare var g_strContentFolder: string;

/** The size of the course in pixels. */
declare var g_nWidth: number | string;
declare var g_nHeight: number | string;
/** "noscale": the course keeps its size, however large the window is. */
declare var g_strScale: string;
/** "fit": the plug-in fills its container. */
declare var g_strResizeType: string;
declare var g_strThemeName: string;
declare var g_strPreloaderColor: string;

/** The learner is asked what to do when the LMS does not save. */
declare var g_bWarnOnCommitFail: boolean | undefined;

declare function TinCanConfigError(): void;

/** Of the authors' own script. */
declare function ExecuteScript(strId: string): void;

/** Of the glue to the hosted service. */
declare function ZEL_DoFSCommand(strCommand: string, strArgs: string): void;
declare function DoZelOnUnload(): void;
