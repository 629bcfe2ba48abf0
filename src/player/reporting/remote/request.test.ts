/*
 * Feeds `request` with made-up bodies through a stubbed `fetch` and checks which of them
 * `isSuccess` accepts as the server's own answer.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { isSuccess, request } from './request.ts';

afterEach(() => void vi.unstubAllGlobals());

// The word Response in the script's address must not count, since it doesn't end the name of a
// tag. Bodies that don't begin with a tag, even empty ones, are answers.
it.each([
  ['<!DOCTYPE html><title>Sign in</title>', false],
  ['\n<?xml version="1.0"?><html xmlns="http://www.w3.org/1999/xhtml"/>', false],
  ['<!-- Single sign-on --><html></html>', false],
  ['<script>location = "/sign-in?for=Response"</script>', false],
  ['<?xml version="1.0"?>\n<soap:Envelope xmlns:soap="x"><soap:Body/></soap:Envelope>', true],
  ['<SaveResumeResponse/>', true],
  ['["3f2b"]', true],
  ['', true],
])('tells a sign-in page from an answer: %j', async (text, isAnswer) => {
  // A `Response` made like this has status 200, so the body alone decides.
  vi.stubGlobal('fetch', async () => new Response(text));
  expect(isSuccess(await request('GET', 'https://store.example'))).toBe(isAnswer);
});
