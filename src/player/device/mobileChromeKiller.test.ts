/*
 * Describes devices as bare window objects, runs them through `detect`, and compares the name of
 * the set-up function that is chosen for each.
 */
import { expect, it } from 'vitest';
import { detect } from './detect.ts';
import { setUpFor } from './mobileChromeKiller.ts';

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X) Version/17.0 Safari';
const phone = { any: true, phone: true, tablet: false };
const android = { ...phone, android: { device: true } };
/**
 * Compared with the plain iPhone, this theme name alone turns the choice from `setUpTouchPhone` to
 * `setUpIOS`.
 */
const classic = { themeName: 'classic' };

it.each([
  ['a desktop', {}, undefined],
  ['a tablet', { isMobile: { any: true, phone: false, tablet: true } }, undefined],
  ['a page inside another', { isMobile: android, top: {} }, undefined],
  ['Android', { isMobile: android }, 'setUpAndroid'],
  ['an iPhone', { isMobile: phone, navigator: { userAgent: IPHONE } }, 'setUpTouchPhone'],
  [
    'the classic theme on an iPhone',
    { isMobile: phone, navigator: { userAgent: IPHONE }, globals: classic },
    'setUpIOS',
  ],
  ['a preview', { globals: { parsedParams: { forcemobile: '1' } } }, 'keepNavigationInView'],
])('knows what the browser bars of %s need', (_device, host, expected) => {
  // Where nothing needs setting up there is no function, and `?.` yields the `undefined` of the
  // table.
  expect(setUpFor(detect(host as never))?.name).toBe(expected);
});
