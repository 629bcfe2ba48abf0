import { events } from '../helpers/events.ts';
import { pubSub } from '../helpers/pubSub.ts';
import type { Detection } from './detect.ts';
import { detection } from './detection.ts';
import { positionCaptionsBy } from './overrides/captions.ts';
import { iOSOverrides, webViewOverrides } from './overrides/iOS.ts';
import { moveVarTextOutOfSvg, unwrapForeignObjectVarText } from './overrides/variableText.ts';
import { webKitOverrides } from './overrides/webKit.ts';

const clickStartsAudio = { getAudioInitEvent: () => 'click' as const };

/**
 * What single browsers and devices need done differently. A member is there only where it is
 * needed; a caller does its usual thing when it is absent.
 */
export const overridesFor = (host: Detection) => ({
  /** Ends a transform: with a depth, an element gets a layer and moves without being redrawn. */
  transformZ: host.isIOS() ? ' translateZ(0)' : '',
  feDropShadow: !host.isIE(),
  tspanFilters: !host.isIE(),
  moveVarTextOutOfSvg,
  unwrapForeignObjectVarText,

  ...(host.isWebKit() && webKitOverrides(host)),
  ...(host.isFF() && { shouldAlternateSvgImage: () => false }),
  ...(host.isMobile && { positionCaptions: positionCaptionsBy(host) }),
  ...(host.isAndroid && clickStartsAudio),
  ...(host.isIOS() && iOSOverrides),
  ...(host.isUIWebView() && { ...clickStartsAudio, ...webViewOverrides }),
});

export const vendorOverrides = overridesFor(detection);

const { positionCaptions } = vendorOverrides;
if (positionCaptions) {
  pubSub.on(events.detection.ORIENTATION_CHANGE, () => {
    const captions = document.querySelector<HTMLElement>('.caption');
    if (captions) positionCaptions(captions);
  });
}
