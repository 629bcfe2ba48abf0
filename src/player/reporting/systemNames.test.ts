/*
 * Checks the system name and the browser name together for whole user agent strings, one row for
 * each string.
 */
import { expect, it } from 'vitest';
import { browserName, systemName } from './systemNames.ts';

// The Edge and the Samsung strings also hold a Chrome version, so their rows fail when Chrome is
// tried first. The last row wants an empty name for an unknown browser.
it.each([
  [
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0.0.0 Safari/537.36 Edg/130.0.2849.46',
    'Windows 10',
    'Microsoft Edge 130.0.2849.46',
  ],
  [
    'Mozilla/5.0 (iPad; CPU OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.5 Mobile/15E148 Safari/604.1',
    'iOS 17.5',
    'Safari 17.5',
  ],
  [
    'Mozilla/5.0 (Macintosh; Intel Mac OS X 10.15; rv:131.0) Gecko/20100101 Firefox/131.0',
    'macOS 10.15',
    'Firefox 131.0',
  ],
  [
    'Mozilla/5.0 (Linux; Android 14; SM-S921B) AppleWebKit/537.36 (KHTML, like Gecko) SamsungBrowser/26.0 Chrome/122.0.0.0 Mobile Safari/537.36',
    'Android 14',
    'Samsung Internet 26.0',
  ],
  ['Mozilla/5.0 (X11; Linux x86_64) Something/1.0', 'Linux', ''],
])('knows %s', (userAgent, system, browser) => {
  expect([systemName(userAgent), browserName(userAgent)]).toEqual([system, browser]);
});
