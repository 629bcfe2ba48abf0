// @vitest-environment happy-dom
import { beforeAll, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

// One load serves all tests, since these functions keep no state between calls.
beforeAll(loadLayer);

// The first row needs the second split: cut at "&" alone, AICC_URL is still part of the value of
// ShowDebug. The row with "%u20AC" and a lone "%" holds the choice of unescape, as
// decodeURIComponent would throw there.
it.each([
  ['AICC_URL', '?ShowDebug=true?AICC_URL=x&AICC_SID=1', 'x'],
  ['AICC_SID', '?ShowDebug=true?AICC_URL=x&AICC_SID=1', '1'],
  ['AICC_URL', '?aicc_url=x', 'x'],
  ['a', '?a=b=c', 'b=c'],
  ['a', '?a=1&A=2', '1'],
  ['n', '?n=a+b%20c', 'a b c'],
  ['n', '?n=%E4%u20AC100%', 'ä€100%'],
  ['n', '?m&n', ''],
  ['n', '', ''],
])('finds "%s" in "%s"', (key, query, value) => {
  expect(GetQueryStringValue(key, query)).toBe(value);
});

it.each([
  ['ConvertStringToBoolean', ['True', 't', '1', '-1', '1.9', '+1'], ['yes', '0', '2', '']],
  ['ValidInteger', ['', '-', '-12', '007', 5], ['-1x', '1.0', '+3', ' 4', '1e3']],
  ['IsValidDecimal', ['-.5', '5.', '-0', 2.5], ['5-', '1.2.3', '', '-', '.', '1e5', '1,5', null]],
  ['IsAbsoluteUrl', ['http://a', 'https://a'], ['HTTP://a', 'lms/a', '', undefined]],
  ['IsAlphaNumeric', ['?a', '_'], ['?', '']],
])('%s tells values apart', (name, valid, invalid) => {
  // Looked up only now, because the table is built before beforeAll has loaded the functions.
  const test = globalThis[name];
  expect(valid.filter((value) => !test(value))).toEqual([]);
  expect(invalid.filter((value) => test(value))).toEqual([]);
});

it.each([
  [() => ZeroPad(12345, 4), '1234'],
  [() => ZeroPad(7, 2), '07'],
  [() => RoundToPrecision(1.005, 2), 1],
  [() => RoundToPrecision(-2.5, 0), -2],
  [() => RoundToPrecision('0.25', 1), 0.3],
  [() => GetLastDirAndPageName('a/b/c/page'), 'c/page'],
  [() => GetLastDirAndPageName('/page'), 'page'],
  [() => ReverseNameSequence('Rivera, Ana'), 'Ana Rivera'],
  [() => ReverseNameSequence('Ana'), 'Ana'],
  [() => ReverseNameSequence(''), 'Learner Name Not Found'],
])('%s', (call, value) => {
  expect(call()).toBe(value);
});
