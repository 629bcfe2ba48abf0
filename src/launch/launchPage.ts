import { LAUNCH_PAGE_SCRIPTS } from '../lms/scripts.ts';
import { pointingHand, upwardArrow } from './drawings.ts';
import { escapeHtml, htmlTag, lines, scriptValue } from './html.ts';
import type { LaunchGlobals, LaunchSettings } from './settings.ts';

/** The page's own scripts, by their names in `scripts/`. */
export const PAGE_SCRIPTS = [
  'tellNotLoaded',
  'fetchCourseData',
  'detectDevice',
  'preparePage',
  'showLoaderDots',
  'hideTitleFromHost',
  'askForStylesAgain',
  'renewCourseStyles',
] as const;

/** These scripts, compiled, and the page's style rules. */
export type LaunchPageParts = Record<(typeof PAGE_SCRIPTS)[number] | 'styles', string>;

const PLAYER = 'html5/lib/scripts/app.min.js';
/** What the player adds to itself for a record store or the hosted service. */
const REMOTE_CHANNELS = 'html5/lib/scripts/remoteChannels.min.js';

/** Kept in a template until the AICC set starts: without them, the first slide comes sooner. */
const AICC_FRAMES = {
  AICCComm: 'lms/AICCComm.html',
  varrowsoftware_aicc_results: 'lms/blank.html',
  NothingFrame: 'lms/blank.html',
};

/**
 * The page in which the course runs. With the LMS layer it reports to an LMS; without, it is the
 * page behind the package's second entry. No script holds it up: the LMS layer and the authors'
 * script run once the page is there, in their order, and the player sets itself up while they come.
 */
export function launchPage(
  settings: LaunchSettings,
  parts: LaunchPageParts,
  hasLmsLayer: boolean,
): string {
  const { title, language, globals } = settings;
  const firstFiles = courseFiles(settings);
  const lmsScripts = hasLmsLayer ? Object.keys(LAUNCH_PAGE_SCRIPTS) : [];
  const frames = Object.entries(AICC_FRAMES).map(frameElement).join('');

  return `<!DOCTYPE html>
${htmlTag(language)}
<head>
<meta charset="utf-8">
<!-- version: ${globals.playerVersion} -->
<meta http-equiv="X-UA-Compatible" content="IE=edge">
<meta name="viewport" content="width=device-width, initial-scale=1.0, user-scalable=no, minimal-ui">
<meta name="apple-mobile-web-app-capable" content="yes">
${AS_DRAWN}
<title>${escapeHtml(title)}</title>
<link rel="icon" href="data:,">
${lines(
  `<script>${parts.tellNotLoaded}</script>`,
  ...playerScripts(globals).map(preload),
  !globals.DATA_PATH_BASE &&
    `<script>
window.firstDataFiles = ${scriptValue(firstFiles.filter(isScript))};
${parts.fetchCourseData}
</script>`,
  ...lmsScripts.map((name) => `<script defer src="lms/${name}.js"></script>`),
  hasLmsLayer &&
    `<script>
var strContentLocation = "vesk_html5.html";
// The LMS layer calls this once it is connected. The player is on this page already.
function LoadContent() {}
</script>`,
  `<style>\n${parts.styles}</style>`,
)}
</head>
<body class="cs-HTML is-theme-${globals.themeName}" role="application" style="background-color: ${globals.bgColor}">
<script>${parts.detectDevice}</script>
<div id="preso"></div>
<script>
window.globals = ${scriptValue(globals)};
${lines(hasLmsLayer && 'window.telvane_content = window;', parts.preparePage)}
</script>
${AUTHOR_SCRIPTS}
<div class="not-loaded" role="alert" lang="en"></div>
<div class="slide-loader"></div>
<script>${parts.showLoaderDots}</script>
<div class="mobile-load-title-overlay"><div class="mobile-load-title">${escapeHtml(title)}</div></div>
<script>${parts.hideTitleFromHost}</script>
<div class="mobile-chrome-warning" lang="en">
  <div class="mobile-chrome-warning-btn">
    ${upwardArrow}
    ${pointingHand}
  </div>
  <div class="mobile-chrome-warning-bubble">Drag up for fullscreen</div>
</div>
<div id="video-pen" class="offscreen"></div>
<div id="font-test" style="position: fixed; left: -1000px; top: 0" aria-hidden="true">
  <svg width="100" height="100" viewBox="0 0 100 100">
    <text y="20" font-family="VQ_TEST_CHARSET, sans-serif"><tspan id="font-test-download">M</tspan></text>
    <text y="40" font-family="sans-serif"><tspan id="font-test-default">M</tspan></text>
  </svg>
</div>
${lines(
  hasLmsLayer && `<template id="aicc-frames">${frames}</template>`,
  ...firstFiles.filter((path) => !isScript(path)).map(preload),
)}
<link rel="stylesheet" href="html5/lib/stylesheets/main.min.css">
<script>${parts.askForStylesAgain}</script>
<link rel="stylesheet" href="html5/data/css/output.min.css">
<script>${parts.askForStylesAgain}</script>
<script>${parts.renewCourseStyles}</script>
${STYLES_ARE_IN}
<script async src="${PLAYER}" data-main="app/scripts/init.generated"></script>
</body>
</html>
`;
}

/**
 * Browsers and their extensions that darken pages leave this one as it is. They would turn the colours
 * of texts around, but not those of what is drawn below them.
 */
const AS_DRAWN = `<meta name="color-scheme" content="only light">
<meta name="darkreader-lock">`;

/**
 * Those of the newest publication, as its slides call them. Browsers would keep an earlier file as long as
 * the course's data, and can't be told to ask for a script anew.
 */
const AUTHOR_SCRIPTS = `<script>
document.write('<script defer src="vesk_content/user.js?' + Date.now() + '"><\\/script>');
</script>`;

/**
 * Firefox and Safari read on while style sheets load, and would run the player before it can find the
 * course's fonts. Any script of the page itself holds them up, an empty one does not.
 */
const STYLES_ARE_IN = '<script>;</script>';

/** Compiled while the others come: the largest by far. */
const playerScripts = ({ tinCanPresent, zelSupport }: LaunchGlobals): string[] =>
  tinCanPresent || zelSupport ? [PLAYER, REMOTE_CHANNELS] : [PLAYER];

/** What the player asks for first. On their way early, the files are there when it has started. */
function courseFiles({ globals, firstFiles = [] }: LaunchSettings): string[] {
  const data = ['data', 'frame', 'paths'].map((name) => `html5/data/js/${name}.js`);
  return globals.DATA_PATH_BASE ? [] : [...data, ...firstFiles];
}

const isScript = (path: string): boolean => path.endsWith('.js');

function preload(path: string): string {
  // Browsers would put off a picture until all scripts are there, and the first slide with it.
  const kind = isScript(path) ? 'as="script"' : 'as="image" fetchpriority="high"';
  return `<link rel="preload" ${kind} href="${escapeHtml(path)}">`;
}

const frameElement = ([name, path]: string[]): string =>
  `<iframe name="${name}" src="${path}" title="" hidden></iframe>`;
