import { randomId } from '../../../player/base/randomId.ts';
import { browserName, systemName } from '../../../player/reporting/systemNames.ts';

// Tells the makers of the player, once a load, what it runs on. The hidden page that sends it is the
// one that the present player uses.

Object.assign(window, { DoOnLoad, buildProperties, getFrame });

/** Called by the host page once it has loaded. */
function DoOnLoad(): void {
  if (g_bSuppressAnalytics || location.protocol.includes('file')) return;
  const { aid, ...properties } = buildProperties();
  const id = randomId();
  const frame = getFrame(id);
  const OnMessage = ({ source, data }: MessageEvent) => {
    if (source !== frame.contentWindow || data?.id !== id) return;
    if (data.message === 'loaded') {
      frame.contentWindow?.postMessage({ id, event: 'player_course_load', properties, aid }, '*');
    }
    if (data.message === 'xhr sent') {
      frame.remove();
      window.removeEventListener('message', OnMessage);
    }
  };
  window.addEventListener('message', OnMessage);
  document.body.append(frame);
}

function buildProperties() {
  return {
    os: systemName(navigator.userAgent),
    browser: browserName(navigator.userAgent),
    playerVersion: g_strPlayerVersion,
    playerType: 'Flash',
    lmsPresent: g_bLMS,
    tinCanPresent: g_bTinCan,
    zelSupport: g_bZelSupport,
    publishSource: g_strPublishSource,
    protocol: location.protocol.replace(':', ''),
    productChannel: g_strProductChannel,
    aid: g_strAID,
    cid: g_strCID,
  };
}

function getFrame(id: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.id = 'analytics-frame';
  frame.src = `analytics-frame.html#${id}`;
  frame.setAttribute('aria-hidden', 'true');
  frame.tabIndex = -1;
  Object.assign(frame.style, { position: 'fixed', left: '-1000px', top: '0' });
  return frame;
}
