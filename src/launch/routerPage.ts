/*
 * Builds the small HTML pages that send the browser on to the launch page, or show a warning where
 * it can't play HTML5. Both exported functions turn launch settings into router settings and leave
 * the markup to one shared template. They differ in when the routing runs: in the head for the
 * LMS, on load for the other entry.
 */
import { warningTriangle } from './drawings.ts';
import { escapeHtml, htmlTag, scriptValue } from './html.ts';
import type { RouterSettings } from './scripts/router.ts';
import type { LaunchSettings } from './settings.ts';

/** The page that the LMS opens. It goes to the launch page while its head is read. */
export function lmsRouterPage(launch: LaunchSettings, routePlayer: string): string {
  const settings: RouterSettings = {
    runtimeOrder: [{ type: 'html5', url: 'index_lms_html5.html' }],
  };
  // The warning waits for the load event, as its panel stands in the body, which has not been read
  // when routePlayer runs.
  return routerPage(launch, settings, `${routePlayer}\nroutePlayer();`, 'displayWarning()');
}

/** The second entry, for launches outside the manifest. */
export function secondRouterPage(launch: LaunchSettings, routePlayer: string): string {
  const { globals, warnOnCommitFail } = launch;
  const settings: RouterSettings = {
    runtimeOrder: [{ type: 'html5', url: 'vesk_html5.html' }],
    lmsEnabled: globals.lmsPresent,
    tincanEnabled: globals.tinCanPresent,
    zelEnabled: globals.zelSupport,
    warnOnCommitFail,
  };
  // The order matters: routePlayer sets the showWarning that displayWarning reads.
  return routerPage(launch, settings, routePlayer, 'routePlayer(); displayWarning()');
}

function routerPage(
  { title, language }: LaunchSettings,
  settings: RouterSettings,
  script: string,
  onLoad: string,
): string {
  // html5Supported has to be set before the router script, which may route at once.
  return `<!DOCTYPE html>
${htmlTag(language)}
<head>
<meta charset="utf-8">
<title>${escapeHtml(title)}</title>
<style>
body { background: #fff; overflow: hidden; }
#nosupport {
  position: fixed; top: 50px; right: 65px; bottom: 50px; left: 65px; visibility: hidden;
  background: #eee; color: #444; font: 18px sans-serif; text-align: center;
}
#nosupport svg { display: block; margin: 80px auto 30px; }
#flashCheck { position: absolute; visibility: hidden; }
</style>
<script>var html5Supported = true;</script>
<!--[if lte IE 9]><script>html5Supported = false;</script><![endif]-->
<script>
var routerSettings = ${scriptValue(settings)};
${script}
</script>
</head>
<body onload="${onLoad}">
<div id="nosupport" lang="en">
  ${warningTriangle}
  This course cannot be played because your web browser does not support HTML5.
  <a href="#"></a>
</div>
<div id="flashCheck"></div>
</body>
</html>
`;
}
