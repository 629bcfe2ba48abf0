// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { chooseAddress, type RouterSettings } from './router.ts';

const lms: RouterSettings = { runtimeOrder: [{ type: 'html5', url: 'course.html' }] };
const second: RouterSettings = { ...lms, lmsEnabled: true };

// The query goes on as written, with its empty parts and `%20`, and the settings' own parameters
// follow it. With neither, the address gets no `?`.
it.each([
  ['', lms, 'course.html'],
  ['a&&b=%20', lms, 'course.html?a&&b=%20'],
  ['', second, 'course.html?lms=1'],
  ['a&&b', { ...second, warnOnCommitFail: true }, 'course.html?a&&b&lms=1&warncommit=1'],
  ['a', { ...second, tincanEnabled: true }, 'course.html?a&tincan=true'],
  ['ForceFlash=1', second, 'course.html?ForceFlash=1&lms=1'],
])('carries the query %j along', (query, settings, address) => {
  expect(chooseAddress(settings, query, true)).toBe(address);
});

// The last argument says whether HTML5 is supported. Without an address, routePlayer stays on its
// page and sets showWarning.
it('gives no address to a browser that cannot play the course', () => {
  expect(chooseAddress(lms, 'a=1', false)).toBeUndefined();
});
