// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { writeContainer } from '../../course-data/index.ts';
import { BaseModel } from './BaseModel.ts';
import { askAgain, globalProvideData, scriptSync, scripts } from './dataSync.ts';
import { Deferred } from './vow.ts';

/** Answers the request in flight as the page would: the file runs, then its event comes. */
function answer(run: () => void, event = 'load'): void {
  // Found before the run, since `finish` takes the element out of the head once the event has
  // come.
  const script = document.head.querySelector('script');
  run();
  script?.dispatchEvent(new Event(event));
}

// The files are answered here, not fetched.
beforeEach(() => {
  vi.spyOn(document.head, 'append').mockImplementation((script) => {
    // `appendChild` is not mocked, so the element still lands in the head, where `answer` looks
    // for it.
    document.head.appendChild(Object.assign(script as Element, { src: '' }));
  });
});
afterEach(() => void vi.restoreAllMocks());

it('gives a slide its record, before the vow settles, and takes the script away', () => {
  const order: unknown[] = [];
  const slide = new BaseModel({ id: 's1' });
  slide.url = 'html5/data/js/5a.js';
  // The title is read inside the `sync` handler, which shows that the record is already in the
  // model by then.
  slide.on('sync', () => order.push(slide.get('title')));
  slide.fetch().done(() => order.push('settled'));
  answer(() => globalProvideData('slide', '{"id":"s1","title":"It’s \\u05d0"}'));
  expect(order).toEqual(['It’s א', 'settled']);
  expect(document.head.querySelector('script')).toBeNull();
});

it.each([
  ['is missing', 'error', () => {}],
  ['is of another kind', 'load', () => globalProvideData('paths', '{}')],
])('fails when the file %s', (_how, event, run) => {
  const failed = vi.fn();
  scriptSync({ url: 'a/frame.min.js' }, { error: failed }).fail(failed);
  answer(run, event);
  // One call comes from the `error` callback and one from the rejected vow, both with the same
  // reason.
  expect(failed.mock.calls).toEqual([['Could not fetch model'], ['Could not fetch model']]);
});

it('tells which slide a file holds instead of the one that was asked for', () => {
  const failed = vi.fn();
  scriptSync({ id: 's1', url: 'a/s1.js' }).fail(failed);
  // The record is stored under its own id, `s2`, while the request looks under `s1`; the id of the
  // latest slide supplies the message.
  answer(() => globalProvideData('slide', '{"id":"s2"}'));
  expect(failed).toHaveBeenCalledWith('a/s1.js holds the slide `s2`');
});

it('fails when the record can not be used, and says why', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const failed = vi.fn();
  // `success` runs before the vow resolves, so an exception in it can still turn the load into a
  // failure.
  const use = () => {
    throw new Error('no layers');
  };
  scriptSync({ url: 'a/frame.js' }, { success: use }).fail(failed);
  answer(() => globalProvideData('frame', '{}'));
  expect(failed).toHaveBeenCalledOnce();
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('no layers'));
});

it('leaves out what is no record among records, and what is nothing at all', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const done = vi.fn();
  scriptSync({ url: 'a/data.js' }).done(done);
  const events = [5, { actions: [null], eventName: null }, {}, [], {}];
  const objects = [null, { events, ids: ['a', {}, 'b'] }];
  // Text beside objects is legitimate in `children`, so this list must come through whole.
  const sound = { path: { children: ['a text', { nodeType: 'tspan' }] } };
  answer(() => globalProvideData('data', JSON.stringify({ objects, ...sound })));
  expect(done).toHaveBeenCalledWith({
    objects: [{ events: [{ actions: [] }, {}, {}], ids: ['a', 'b'] }],
    ...sound,
  });
  const told = warn.mock.calls.map(([text]) => /`.*`/.exec(text)?.[0]);
  // Paths give positions in the data as it arrived. Strays deeper down are reported before those
  // of the list around them, hence `objects.0` last. The null `eventName` is dropped without a
  // report.
  expect(told).toEqual([
    '`data.objects.1.events.1.actions.0`',
    '`data.objects.1.events.0`',
    '`data.objects.1.events.3`',
    '`data.objects.1.ids.1`',
    '`data.objects.0`',
  ]);
});

it('asks again at another address, and takes what comes first, once', () => {
  const addresses: string[] = [];
  const answers: (() => void)[] = [];
  // `scriptSync` calls `run` through the `scripts` object, which is what lets a spy stand in for
  // it.
  vi.spyOn(scripts, 'run').mockImplementation((url, whenOver) => {
    addresses.push(url);
    answers.push(whenOver);
  });
  const success = vi.fn();
  const slide = { id: 's1', url: 'a/s1.js' };
  const load = scriptSync(slide, { success });
  askAgain(slide);
  expect(addresses).toEqual(['a/s1.js', 'a/s1.js?again=1']);
  // This run left no record, but the other is still under way, so the load stays pending instead
  // of failing.
  answers[0]?.();
  expect(load.state()).toBe('pending');
  // The first answer now brings a record and settles the load; the second finds it settled and is
  // ignored, so `success` is not repeated.
  for (const answer of answers) {
    globalProvideData('slide', '{"id":"s1"}');
    answer();
  }
  expect(success).toHaveBeenCalledOnce();
});

it('takes a record once only', () => {
  const done = vi.fn();
  scriptSync({ url: 'a/frame.js' }).done(done);
  answer(() => globalProvideData('frame', '{"a":1}'));
  scriptSync({ url: 'a/frame.js' }).done(done);
  // Nothing is handed over this time. Had the first record stayed in the map, this request would
  // wrongly have been given it.
  answer(() => {});
  expect(done).toHaveBeenCalledOnce();
});

it.each([
  ['of another writer', `globalProvideData("slide", '{}')`],
  ['of another slide', writeContainer('slide', { id: 's2' } as never)],
])('runs a file that was fetched ahead when its text is one %s', (_whose, text) => {
  const done = vi.fn();
  // Already resolved, so its handler runs within `scriptSync` and the script is in the head before
  // `answer` looks for it.
  const ahead = new Deferred<[string]>().resolve(text).promise();
  // Neither text yields a record for `s1`, so the file is run as a script and the record comes
  // from that. A usable text would have been delivered later, by a timer, with no script at all.
  scriptSync({ id: 's1', url: 's1.js' }, { ahead }).done(done);
  answer(() => globalProvideData('slide', '{"id":"s1"}'));
  expect(done).toHaveBeenCalledWith({ id: 's1' });
});
