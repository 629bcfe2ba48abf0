/*
 * Checks what RecordStore makes of the launch query: it reads the resume text through a stubbed
 * fetch, then looks at the address and headers that fetch was given.
 */
import { expect, it, vi } from 'vitest';
import { RecordStore } from './RecordStore.ts';
import type { Statement } from './xapiStatements.ts';

it('takes for missing what stands empty in the launch address', async () => {
  const ask = vi.fn().mockResolvedValue(new Response('place'));
  vi.stubGlobal('fetch', ask);
  const launch = new URLSearchParams('endpoint=https://store.example&registration=&activity_id=');
  const store = new RecordStore(launch, 'http://tour');
  expect(await store.readResumeText()).toBe('place');
  const { searchParams } = new URL(ask.mock.calls[0]?.[0]);
  expect([searchParams.get('activityId'), searchParams.has('registration')]).toEqual([
    'http://tour',
    false,
  ]);
  // The key is there with undefined as its value, which JSON.stringify leaves out.
  expect(JSON.stringify(store.complete({} as Statement, 0))).not.toContain('registration');
  vi.unstubAllGlobals();
});

it('shows its credentials whole, also where the launch address has a plus sign as it is', async () => {
  const ask = vi.fn().mockResolvedValue(new Response('place'));
  vi.stubGlobal('fetch', ask);
  // URLSearchParams reads "%20" and "+" both as blanks, which gives "Basic a b c=". The first
  // blank stays, and the later ones turn back into plus signs.
  const launch = new URLSearchParams('endpoint=https://store.example&auth=Basic%20a+b+c=');
  await new RecordStore(launch, '').readResumeText();
  expect(ask.mock.calls[0]?.[1].headers.Authorization).toBe('Basic a+b+c=');
  vi.unstubAllGlobals();
});
