// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

beforeEach(loadLayer);

const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } };

/**
 * Encoded, the address keeps its own "?" and "=" inside the one parameter.
 */
const launch = (page: string, lms: string) =>
  happyDOM.setURL(`${page}?AICC_URL=${encodeURIComponent(lms)}`);

it.each([
  ['http://course.test/', 'lms.test/hacp?a=1', 'http://lms.test/hacp?a=1'],
  ['https://course.test/', 'lms.test/hacp', 'https://lms.test/hacp'],
  ['https://course.test/', 'http://lms.test/hacp', 'http://lms.test/hacp'],
  ['http://course.test/', 'javascript:alert("http://")', ''],
  ['http://course.test/', '', ''],
])('from %s, sends to "%s" at "%s"', (page, lms, address) => {
  launch(page, lms);
  expect(GetAICCURL()).toBe(address);
});

it('takes a relative address when it may add no scheme', () => {
  launch('https://course.test/package/', '../hacp');
  AICC_COMM_PREPEND_HTTP_IF_MISSING = false;
  expect(GetAICCURL()).toBe('https://course.test/hacp');
});

// The last character is half of a surrogate pair, which UTF-8 cannot hold: it leaves as the
// replacement character, %EF%BF%BD.
it('writes a request as a form does', () => {
  expect(FormAICCRequest('a b', 'PUTPARAM', 'x+y=100%\r\nä€ @/\ud800')).toBe(
    'session_id=a+b&version=3.5&command=PUTPARAM' +
      '&aicc_data=x%2By%3D100%25%0D%0A%C3%A4%E2%82%AC+@/%EF%BF%BD',
  );
});
