import { audioContextOf } from './audioContext.ts';
import type { HostWindow } from './hostWindow.ts';

export type Orientation = 'portrait' | 'landscape';
export type Detection = ReturnType<typeof detect>;

interface Size {
  width: number;
  height: number;
}

/** A square lies. */
export const orientationOf = ({ width, height }: Size): Orientation =>
  height > width ? 'portrait' : 'landscape';

/** What the player runs on, and how it was launched. */
export function detect(host: HostWindow) {
  const { vInterfaceObject, location, innerWidth = 0, innerHeight = 0 } = host;
  const userAgent = host.navigator?.userAgent ?? '';
  const agent = userAgent.toLowerCase();
  const device = host.isMobile ?? { any: false, phone: false, tablet: false };
  const query = host.globals?.parsedParams ?? {};
  const isOn = (name: string): boolean => query[name] === '1';

  const isInIframe = host.top !== host.self;

  const isClassic = host.globals?.themeName === 'classic';
  const isTouchableTheme = device.any && !isClassic;
  const isMobilePreview = isOn('forcemobile');
  const isMobileAndNotPreview = device.any && !isMobilePreview;
  // Themes other than the classic one adapt to touch by themselves.
  const isMobile = (device.any || isMobilePreview) && !isTouchableTheme;

  const isOxby = Boolean(vInterfaceObject && host.autoGreblin);
  const isDevicePreview = isOxby && isMobilePreview && isOn('devicepreview');
  const enableFs = isDevicePreview && isOn('enableFs') && !isOn('phone');

  // It calls itself a Mac. The device detector tells the two apart.
  const isIPad = Boolean(device.apple?.tablet);
  const isSafariMac = !isIPad && /macintosh.* version\/\S+ safari/.test(agent);
  const isIE = (): boolean => 'ActiveXObject' in host || Boolean(host.MSBlobBuilder);
  const isIOS = (): boolean => isIPad || /ipad|iphone/.test(agent);
  const isFileProtocol = (): boolean => location?.protocol === 'file:';
  const iOSVersion = (): number | null | undefined => {
    if (!isIOS()) return undefined;
    const version = /os (\d+)_/.exec(agent)?.[1];
    return version ? Number(version) : null;
  };

  return {
    isMobile,
    isMobilePreview,
    /** A touch device, whatever the theme. */
    isMobileAndNotPreview,
    isAndroid: Boolean(device.android?.device),
    isTablet: device.tablet,
    isPhone: device.phone,
    isDesktop: !device.tablet && !device.phone,
    /** Too little memory to fetch slides ahead. */
    isMemoryDeficientDevice: isIPad && [host.screen?.width, host.screen?.height].includes(768),

    isClassic,
    isTouchableTheme,
    isMobileOrTouchableTheme: isMobile || isTouchableTheme,
    isTouchableThemeAndPhone: isTouchableTheme && device.phone,

    /** The player runs as a web object in another course. Its link, opened by itself, is a course. */
    isWebObject: isInIframe && /[?&]wo=1(&|$)/.test(location?.search ?? ''),
    isInIframe,
    hideFrame: isOn('noframe'),

    isBrenn: Boolean(vInterfaceObject?.isBrenn),
    isOxby,
    isDevicePreview,
    isPhonePreview: isDevicePreview && isOn('phone'),
    enableFs,
    dataOxby: { toggleFullScreen: isOxby && (device.tablet || enableFs) },

    isSafariMac,
    isWebKit: (): boolean => agent.includes('webkit'),
    isFF: (): boolean => agent.includes('firefox'),
    /** Internet Explorer and the old Edge. */
    isIE,
    isIE10: (): boolean => /msie\s10/i.test(userAgent),
    isEdge: (): boolean => isIE() && !host.msCrypto && hasWebGl(),
    isIOS,
    /** The major version; null when it isn't told, nothing on other systems. */
    iOSVersion,
    isIosPhoneBefore10: (): boolean => device.phone && isIOS() && (iOSVersion() ?? 0) < 10,
    /** An app's web view on iOS. */
    isUIWebView: (): boolean => isIOS() && !agent.includes('version') && !host.indexedDB,
    isFileProtocol,
    hasAudioApi: (): boolean =>
      Boolean(audioContextOf(host)) && (!isFileProtocol() || isMobileAndNotPreview) && !isSafariMac,

    /** In some layouts the frame sets what part of the height a slide may take. */
    heightScalar: 1,
    // The orientation watcher keeps these.
    orientation: orientationOf({ width: innerWidth, height: innerHeight }),
    /** The orientation last published. */
    prevOrientation: null as Orientation | null,
    innerWidth,
    innerHeight,
    /** The window is turned otherwise than the Android screen: a keyboard may cover half of it. */
    forceHideOrientationWarning: false,
  };
}

function hasWebGl(): boolean {
  const canvas = document.createElement('canvas');
  return Boolean(canvas.getContext('webgl') ?? canvas.getContext('experimental-webgl'));
}
