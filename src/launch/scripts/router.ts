// The entry pages choose a runtime for the browser at hand. Even a browser that is too old must
// be able to read this file, or it could not say so.
// biome-ignore-all lint: ES5 apart from the types, which the rules for new code rule out
import { isFlashEnabled, isFlashWaiting } from './flash.ts';

/** A page that plays the course, and what the browser needs for it. */
interface Runtime {
  type: 'flash' | 'html5' | 'ostil';
  url: string;
}

export interface RouterSettings {
  /** In the order of preference. */
  runtimeOrder: Runtime[];
  /** By query parameters the second entry tells the page it opens how it was launched. */
  lmsEnabled?: boolean;
  tincanEnabled?: boolean;
  zelEnabled?: boolean;
  warnOnCommitFail?: boolean;
}

var PARAM_LMS = 'lms=1';
var PARAM_TINCAN = 'tincan=true';
var PARAM_ZEL = 'zelsupport=true';
var PARAM_WARN_ON_COMMIT = 'warncommit=1';

/** The address to go to, with the launch query carried along; nothing when no runtime will do. */
export function chooseAddress(
  settings: RouterSettings,
  query: string,
  html5Supported: boolean,
): string | undefined {
  var runtimes = /forceflash/i.test(query)
    ? moveFlashToStartOfOrder(settings.runtimeOrder)
    : settings.runtimeOrder;
  for (var i = 0; i < runtimes.length; i++) {
    var runtime = runtimes[i] as Runtime;
    if (isEnabled(runtime, html5Supported)) return formatUrl(runtime, settings, query);
  }
  var first = runtimes[0];
  if (first && first.type === 'flash' && isFlashWaiting()) return formatUrl(first, settings, query);
}

function moveFlashToStartOfOrder(runtimes: Runtime[]): Runtime[] {
  var flash = runtimes.filter(function (runtime) {
    return runtime.type === 'flash';
  })[0];
  if (!flash) return runtimes;
  return [flash].concat(
    runtimes.filter(function (runtime) {
      return runtime !== flash;
    }),
  );
}

function isEnabled(runtime: Runtime, html5Supported: boolean): boolean {
  if (runtime.type === 'html5') return html5Supported;
  if (runtime.type === 'flash') return isFlashEnabled();
  var agent = navigator.userAgent;
  var isIPad = /AppleWebKit\//.test(agent) && /Mobile\//.test(agent) && /iPad/.test(agent);
  return isIPad || /Android/.test(agent);
}

function formatUrl(runtime: Runtime, settings: RouterSettings, query: string): string {
  var segments = (query ? query.split('&') : []).concat(addedParameters(runtime, settings));
  var delimiter = runtime.type === 'ostil' ? '#' : '?';
  var newQuery = segments.join('&');
  return newQuery ? runtime.url + delimiter + newQuery : runtime.url;
}

function addedParameters(runtime: Runtime, settings: RouterSettings): string[] {
  if (runtime.type === 'flash') return [];
  if (runtime.type === 'ostil') {
    if (settings.zelEnabled) return [PARAM_TINCAN, PARAM_ZEL];
    return settings.tincanEnabled ? [PARAM_TINCAN] : [];
  }
  if (settings.tincanEnabled) return [PARAM_TINCAN];
  if (!settings.lmsEnabled) return [];
  return settings.warnOnCommitFail ? [PARAM_LMS, PARAM_WARN_ON_COMMIT] : [PARAM_LMS];
}
