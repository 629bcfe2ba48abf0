import { describe, expect, it } from 'vitest';
import { detect } from './detect.ts';
import type { HostWindow } from './hostWindow.ts';

const MAC =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 (KHTML, like Gecko)';

const phone = { any: true, phone: true, tablet: false };
const tablet = { any: true, phone: false, tablet: true, apple: { tablet: true } };

/** A desktop browser with the package's settings, apart from what a test says. */
const on = (host: HostWindow, query: Record<string, string> = {}, themeName = 'unified') =>
  detect({ globals: { themeName, parsedParams: query }, ...host });

describe('a tablet', () => {
  it('is touchable in the unified theme and mobile in the classic one', () => {
    expect(on({ isMobile: tablet })).toMatchObject({
      isMobile: false,
      isTouchableTheme: true,
      isMobileOrTouchableTheme: true,
      isDesktop: false,
    });
    expect(on({ isMobile: tablet }, {}, 'classic')).toMatchObject({
      isMobile: true,
      isTouchableTheme: false,
    });
  });

  it('with a small screen holds few slides', () => {
    const screen = { width: 1024, height: 768 };
    expect(on({ isMobile: tablet, screen }).isMemoryDeficientDevice).toBe(true);
    expect(on({ screen }).isMemoryDeficientDevice).toBe(false);
  });
});

it('previews mobile devices only for the exact value 1', () => {
  expect(on({}, { forcemobile: '1' }).isMobile).toBe(true);
  expect(on({}, { forcemobile: 'true' }).isMobile).toBe(false);
});

it.each([
  ['?a=2&wo=1', 'a frame', true],
  ['?a=2&wo=1', 'a window of its own', false],
  ['?wo=10', 'a frame', false],
  ['?two=1', 'a frame', false],
])('knows with %s in %s whether it is a web object', (search, place, expected) => {
  const top = place === 'a frame' ? {} : undefined;
  expect(on({ location: { search, protocol: 'https:' }, top }).isWebObject).toBe(expected);
});

it('tells Safari on a Mac from other browsers there', () => {
  const isSafariMac = (end: string) => on({ navigator: { userAgent: MAC + end } }).isSafariMac;
  expect(isSafariMac(' Version/17.4 Safari/605.1.15')).toBe(true);
  expect(isSafariMac(' Chrome/131.0.0.0 Safari/537.36')).toBe(false);
});

it('plays sound on an iPad, which calls itself a Mac, as on other touch devices', () => {
  const host = {
    AudioContext: class {} as typeof AudioContext,
    navigator: { userAgent: `${MAC} Version/17.4 Safari/605.1.15` },
  };
  expect(on(host).hasAudioApi()).toBe(false);
  const iPad = on({ ...host, isMobile: tablet });
  expect([iPad.hasAudioApi(), iPad.isIOS()]).toEqual([true, true]);
});

it('has no audio processing on pages from the disk, except on touch devices', () => {
  const host = {
    AudioContext: class {} as typeof AudioContext,
    location: { search: '', protocol: 'file:' },
  };
  expect(on(host).hasAudioApi()).toBe(false);
  expect(on({ ...host, isMobile: phone }).hasAudioApi()).toBe(true);
});

it('previews a device only inside the automation host', () => {
  const query = { forcemobile: '1', devicepreview: '1', enableFs: '1' };
  expect(on({}, query).isDevicePreview).toBe(false);
  expect(on({ vInterfaceObject: {}, autoGreblin: true }, query)).toMatchObject({
    isDevicePreview: true,
    isPhonePreview: false,
    dataOxby: { toggleFullScreen: true },
  });
});
