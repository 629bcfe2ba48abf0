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
  const agent = host.navigator?.userAgent.toLowerCase() ?? '';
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
  const isIOS = (): boolean => isIPad || /ipad|iphone/.test(agent);
  const isFileProtocol = (): boolean => location?.protocol === 'file:';
  const hasNoOrigin = (): boolean => host.origin === 'null' && !isFileProtocol();

  return {
    // The device, as the launch page's detector tells it or the launch address names it. These flags
    // choose what is drawn. Whether a finger or a mouse is at work, only the event can tell: tablets
    // have mice, and laptops take touches.
    /** There is little room: the frame shows less, or in another place. */
    isPhone: device.phone,
    /** There is room as on a desktop, for a finger. */
    isTablet: device.tablet,
    /** Neither of them: the page may set the volume, and the window changes its size at will. */
    isDesktop: !device.tablet && !device.phone,
    /** A phone or tablet, whatever the theme: for what their browsers do otherwise. */
    isMobileAndNotPreview,
    /** For the bars of its browsers, and for the sizes that they tell late. */
    isAndroid: Boolean(device.android?.device),
    /** Too little memory to fetch slides ahead. */
    isMemoryDeficientDevice: isIPad && [host.screen?.width, host.screen?.height].includes(768),

    // The frame around the slides. There are two: that of desktops, which all themes but the classic
    // one adapt to touch, and an older one for phones and tablets.
    /** The theme with a look of its own, which asks on a slide whether to resume. */
    isClassic,
    /** A phone or tablet in any other theme: the desktop's frame, adapted to touch. */
    isTouchableTheme,
    /** The same on a phone, where the tabs stand in a list and a ring takes the seek bar's place. */
    isTouchableThemeAndPhone: isTouchableTheme && device.phone,
    /**
     * The older mobile frame is drawn: on touch devices in the classic theme, and in the mobile
     * preview on a desktop. False on a phone in any other theme.
     */
    isMobile,
    /** Either frame for touch: motion is simpler, and lists and focus are the browser's own. */
    isMobileOrTouchableTheme: isMobile || isTouchableTheme,
    /** An author looks at that older frame, mostly on a desktop, where the mouse plays the finger. */
    isMobilePreview,

    // Where the course stands.
    /** The player runs as a web object in another course. Its link, opened by itself, is a course. */
    isWebObject: isInIframe && /[?&]wo=1(&|$)/.test(location?.search ?? ''),
    /** Any page around it: that one may resize it unannounced, and has the browser's bars. */
    isInIframe,
    /** The launch address wants the slides alone. */
    hideFrame: isOn('noframe'),

    /**
     * An app around the course reports for it: it is told what the learner does, and no place of
     * theirs is kept here. Its own colour shows behind the slides.
     */
    isBrenn: Boolean(vInterfaceObject?.isBrenn),
    /** An app drives the course, and gives it the whole screen when the learner asks for that. */
    isOxby,
    /** The same on a desktop, which plays a phone or tablet. */
    isDevicePreview,
    /** It plays a phone, whose course the app shows small until it has the whole screen. */
    isPhonePreview: isDevicePreview && isOn('phone'),
    /** That preview has a full-screen button, as tablets do. */
    enableFs,
    /** What the full-screen buttons of that app share: the next press enters. */
    dataOxby: { toggleFullScreen: isOxby && (device.tablet || enableFs) },

    // The browser, for its quirks.
    /** Its sound is played by audio elements. */
    isSafariMac,
    /** Safari, and all that descend from it: Chromium's family too. */
    isWebKit: (): boolean => agent.includes('webkit'),
    /** Firefox answers late when it refuses to play sound. */
    isFF: (): boolean => agent.includes('firefox'),
    /** An iPhone or iPad: few films at a time, and windows open only as a finger is lifted. */
    isIOS,
    /** An app's web view on iOS. */
    isUIWebView: (): boolean => isIOS() && !agent.includes('version') && !host.indexedDB,
    /** Opened from the disk, where browsers let scripts read no other file. */
    isFileProtocol,
    /** In a sandbox where scripts can't read the course's files either. */
    hasNoOrigin,
    /** Sound can be played by the browser's audio processing, and so on time. */
    hasAudioApi: (): boolean =>
      Boolean(host.AudioContext) &&
      (!isFileProtocol() || isMobileAndNotPreview) &&
      !hasNoOrigin() &&
      !isSafariMac,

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
