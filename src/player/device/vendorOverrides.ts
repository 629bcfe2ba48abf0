import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { positionCaptionsBy } from './captions.ts';
import type { Detection } from './detect.ts';
import { detection } from './detection.ts';
import { iOSOverrides, webViewOverrides } from './iOS.ts';
import { webKitOverrides } from './webKit.ts';

const clickStartsAudio = { getAudioInitEvent: () => 'click' as const };

/**
 * What single browsers and devices need done differently. A member is there only where it is
 * needed; a caller does its usual thing when it is absent.
 */
export const overridesFor = (host: Detection) => ({
  /** Ends a transform: with a depth, an element gets a layer and moves without being redrawn. */
  transformZ: host.isIOS() ? ' translateZ(0)' : '',

  ...(host.isWebKit() && webKitOverrides(host)),
  ...(host.isFF() && { shouldAlternateSvgImage: () => false }),
  ...((host.isMobile || host.isTouchableThemeAndPhone) && {
    positionCaptions: positionCaptionsBy(host),
  }),
  ...(host.isAndroid && clickStartsAudio),
  ...(host.isIOS() && iOSOverrides),
  ...(host.isUIWebView() && { ...clickStartsAudio, ...webViewOverrides }),
});

export const vendorOverrides = overridesFor(detection);

const { positionCaptions } = vendorOverrides;
if (positionCaptions) {
  pubSub.on(events.detection.ORIENTATION_CHANGE, () => {
    document.querySelectorAll<HTMLElement>('.caption').forEach(positionCaptions);
  });
}
