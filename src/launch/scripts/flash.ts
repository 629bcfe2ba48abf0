// biome-ignore-all lint: ES5 apart from the types, like the router

/** What old browsers put on the window, besides what the type library knows. */
interface OldWindow {
  ActiveXObject?: new (name: string) => unknown;
  MSBlobBuilder?: unknown;
  msCrypto?: unknown;
}

/** The plug-in of version 10 or newer. A development build has no number there, and counts. */
export function isFlashEnabled(): boolean {
  var plugIn = navigator.plugins && navigator.plugins.namedItem('Shockwave Flash');
  if (plugIn) {
    var version = Number(plugIn.description.split(' ').slice(-2)[0]);
    return !(version < 10);
  }
  try {
    var ActiveXObject = (window as OldWindow).ActiveXObject;
    return !!ActiveXObject && !!new ActiveXObject('ShockwaveFlash.ShockwaveFlash.10');
  } catch (_) {
    return false;
  }
}

/** Old Edge hides the plug-in until the learner allows it, but gives its element a width. */
export function isFlashWaiting(): boolean {
  var check = document.getElementById('flashCheck');
  if (!check || !isEdge()) return false;
  check.innerHTML =
    '<object id="player" type="application/x-shockwave-flash" width="100" height="100">' +
    '<param name="wmode" value="opaque"><param name="allowscriptaccess" value="always"></object>';
  var player = document.getElementById('player');
  return !!player && player.offsetWidth > 0;
}

function isEdge(): boolean {
  var canvas = document.createElement('canvas');
  var old = window as OldWindow;
  var hasWebGl = canvas.getContext('webgl') || canvas.getContext('experimental-webgl');
  return !!hasWebGl && !!old.MSBlobBuilder && !old.msCrypto;
}
