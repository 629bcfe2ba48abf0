/**
 * What the host page has on its window before it loads the wrapper. Declared again, its variables keep
 * their values, and one that it lacks is undefined.
 */

/** The launch reports to an LMS: the wrapper loads the glue to it. */
var g_bLMS: boolean | undefined;
/** The plug-in reports over xAPI. */
var g_bTinCan: boolean | undefined;
/** The launch reports to the hosted service. */
var g_bZelSupport: boolean | undefined;
/** The folder beside the page that holds the report page and the pages of the other windows. */
var g_strContentFolder: string;

/** The size of the course in pixels. */
var g_nWidth: number | string;
var g_nHeight: number | string;
/** "noscale": the course keeps its size, however large the window is. */
var g_strScale: string;
/** "fit": the plug-in fills its container. */
var g_strResizeType: string;
var g_strThemeName: string;
var g_strPreloaderColor: string;

/** What the makers of the player are told of the course, unless its author wants that not. */
var g_bSuppressAnalytics: boolean | undefined;
var g_strPlayerVersion: string;
var g_strPublishSource: string;
var g_strProductChannel: string;
var g_strAID: string;
var g_strCID: string;

/** The learner is asked what to do when the LMS does not save. */
var g_bWarnOnCommitFail: boolean | undefined;

declare function TinCanConfigError(): void;

/** Of the authors' own script. */
declare function ExecuteScript(strId: string): void;

/** Of the glue to the hosted service. */
declare function ZEL_DoFSCommand(strCommand: string, strArgs: string): void;
declare function DoZelOnUnload(): void;
