/*
 * Keeps one record as JSON text for as long as the handler lives. A GET writes it into the page's
 * script, the page's API changes that copy, and a commit or finish posts the whole of it back for
 * the next GET.
 */
import type { Handler } from '../tools/lms/handler.ts';

/**
 * An LMS as many are: the server writes the learner's record into the page around the course, and the
 * browser may keep that page.
 */
export function recordInPage(path: string): Handler {
  let record = '{}';
  return async (request, response, { pathname }) => {
    if (pathname !== path) return false;
    if (request.method === 'POST') {
      // The body comes in parts, so the old record is emptied first and the new one takes its
      // place.
      record = '';
      for await (const part of request) record += part;
      response.end();
    } else {
      const headers = { 'Content-Type': 'text/html', 'Cache-Control': 'private, max-age=0' };
      response.writeHead(200, headers).end(pageWith(record));
    }
    return true;
  };
}

/**
 * `yes` ignores its argument, so `LMSSetValue` can store the value and answer 'true' in one call.
 */
const pageWith = (record: string) => `<!doctype html>
<title>LMS</title>
<script>
  const record = ${record};
  const yes = () => 'true';
  // To the page's own address, it would drive that out of the browser's cache.
  const save = () => String(navigator.sendBeacon('?save', JSON.stringify(record)));
  window.API = {
    LMSInitialize: yes,
    LMSGetValue: (element) => record[element] ?? '',
    LMSSetValue: (element, value) => yes(record[element] = value),
    LMSCommit: save,
    LMSFinish: save,
    LMSGetLastError: () => '0',
  };
</script>
<iframe src="/package/index_lms_html5.html" width="1000" height="600"></iframe>`;
