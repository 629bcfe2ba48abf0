/*
 * Feeds detected flags and launch queries, read by parseParams, into adjustDevice, and compares
 * the flags and body classes that come out for both themes.
 */
import { describe, expect, it } from 'vitest';
import { adjustDevice } from './adjustDevice.ts';
import { parseParams } from './parseParams.ts';

const desktop = { any: false, phone: false, tablet: false };
const phone = { any: true, phone: true, tablet: false };
const tablet = { any: true, phone: false, tablet: true };

const TOUCHABLE_TABLET = ['is-touchable-tablet'];
/**
 * A phone carries the tablet's class as well.
 */
const TOUCHABLE_PHONE = ['is-touchable-tablet', 'is-touchable-phone'];

describe('in the unified theme', () => {
  // Each row has the query, the detected flags, the expected flags and the classes. In the last,
  // devicepreview beats deviceType, so the tablet asked for becomes a phone.
  it.each([
    ['', desktop, desktop, []],
    ['', phone, phone, TOUCHABLE_PHONE],
    ['deviceType=phone', desktop, phone, TOUCHABLE_PHONE],
    ['deviceType=desktop', phone, desktop, []],
    ['devicepreview=1', desktop, tablet, TOUCHABLE_TABLET],
    ['devicepreview=1&phone=1', desktop, phone, TOUCHABLE_PHONE],
    ['devicepreview=0', tablet, desktop, []],
    ['deviceType=tablet&devicepreview=1&phone=1', desktop, phone, TOUCHABLE_PHONE],
  ])('with the query %j', (query, detected, device, bodyClasses) => {
    expect(adjustDevice(detected, parseParams(query), false)).toEqual({ device, bodyClasses });
  });
});

describe('in the classic theme, where the flags stay as detected', () => {
  // One set of flags serves as input and as expected output. In the last row a desktop gets the
  // tablet's classes.
  it.each([
    ['', desktop, []],
    ['', phone, ['is-mobile', 'is-phone']],
    ['deviceType=tablet', desktop, ['is-mobile', 'is-tablet']],
  ])('with the query %j', (query, device, bodyClasses) => {
    expect(adjustDevice(device, parseParams(query), true)).toEqual({ device, bodyClasses });
  });
});
