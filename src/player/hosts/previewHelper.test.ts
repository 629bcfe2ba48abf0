/*
 * These tests play the authoring tool: a stubbed parent window collects what the helper posts, and
 * the captured message handler is fed requests by hand. A test opens a small course, asks by
 * JSON-RPC and reads the last text that was posted. The order matters, since `ask` reaches nobody
 * until `openPreview` has let the helper register its handler.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { actionManager } from '../course/triggers/actionManager.ts';
import { openCourse } from '../testing/openCourse.ts';
import { previewHelper } from './previewHelper.ts';

const tool = { postMessage: vi.fn() };
let hear: ((message: object) => void) | undefined;

beforeEach(() => {
  hear = undefined;
  tool.postMessage.mockClear();
  // The parent has to be another object than the window itself, or `initialize` would report an
  // error and register nothing.
  vi.stubGlobal('window', { parent: tool });
  // `setControlOptions` raises its flag only where `globals` exists, so an empty object is enough
  // to observe it.
  vi.stubGlobal('globals', {});
  vi.stubGlobal('addEventListener', (_type: string, handler: typeof hear) => {
    hear = handler;
  });
});
afterEach(() => void vi.unstubAllGlobals());

function openPreview(enabled = true) {
  const course = openCourse({
    slides: [{ id: 'a' }, { id: 'b' }],
    variables: [{ kind: 'variable', name: 'n', type: 'number', value: 0 }],
    record: { preview: { enabled } },
  });
  previewHelper.initialize({} as never, course.presentation);
  return course;
}

/**
 * Undefined as long as nothing was posted, which the tests for silence rely on.
 */
const answers = () =>
  tool.postMessage.mock.lastCall && JSON.parse(tool.postMessage.mock.lastCall[0]);

function ask(method: string, ...params: unknown[]) {
  hear?.({ source: tool, data: JSON.stringify({ jsonrpc: '2.0', id: 7, method, params }) });
  return answers();
}

// The path works with or without its `_player.` prefix. `constructor` is inherited by every plain
// object, so it must be refused like an unknown name, and the broken table shows that a method
// which throws still gets an answer.
it.each([
  ['getValue', ['n'], { result: 0 }],
  ['getValue', ['_player.n'], { result: 0 }],
  ['gotoSlide', ['scene.b'], { result: null }],
  ['getValue', ['gone'], { error: { code: -1, message: 'No object exists at path "gone"' } }],
  ['resetSlide', ['n'], { error: { code: -1, message: 'Object at "n" is not a slide' } }],
  [
    'setVariable',
    ['scene', 1],
    { error: { code: -1, message: 'Object at "scene" is not a variable' } },
  ],
  ['constructor', [], { error: { code: -1 } }],
  ['setStringTable', ['{'], { error: { code: -1 } }],
])('answers %s %j', (method, params, answer) => {
  openPreview();
  expect(ask(method, ...params)).toMatchObject({ jsonrpc: '2.0', id: 7, ...answer });
});

it('sets variables and goes to slides as the author’s tool wants', () => {
  const course = openPreview();
  // The text '5' comes back as the number 5, because the variable keeps its type.
  ask('setVariable', 'n', '5');
  expect(course.variable('n')).toBe(5);
  ask('gotoSlide', 'scene.b');
  course.frames.next();
  expect(course.slideNumber()).toBe(2);
  ask('resetPlayer', 'scene.a');
  course.frames.next();
  expect(course.slideNumber()).toBe(1);
});

// The last case has no message: JSON writes the undefined first entry as null, so the data keep
// their second place.
it.each([
  [[{ kind: 'emailto', address: 'ada@example.org' }], ['PREVIEW_EMAILTO']],
  [[{ kind: 'notify_preview', message: 'LIMIT', data: 'n' }], ['LIMIT', 'n']],
  [[{ kind: 'notify_preview', data: 'n' }], [null, 'n']],
])('tells the author’s tool of %j, and adds nothing', (actions, params) => {
  const { presentation } = openPreview();
  actionManager.executeActions(actions as never, { context: presentation });
  expect(answers().params).toEqual(params);
});

it('shows the captions button only where options and layout have it', () => {
  openPreview();
  const shown: [boolean, boolean | undefined][] = [];
  const seen = (isShown: boolean) => () =>
    shown.push([isShown, globalThis.globals?.isUpdatingPreview]);
  pubSub.on({
    [events.captions.SHOW_BUTTON]: seen(true),
    [events.captions.HIDE_BUTTON]: seen(false),
  });
  const options = '{"controls": {"closed_captions": true}}';
  ask('setControlOptions', options, '{"closed_captions": true}');
  ask('setControlOptions', options, '{}');
  // Options of null throw before the flag is raised and before anything is triggered, so only two
  // entries are expected for three requests.
  ask('setControlOptions', 'null', '{}');
  expect(shown).toEqual([
    [true, true],
    [false, true],
  ]);
  expect(globalThis.globals?.isUpdatingPreview).not.toBe(true);
});

it('hears nobody but its parent, and nobody at all outside the preview', () => {
  openPreview();
  // Opening has already posted the ready notice, which would otherwise count as an answer.
  tool.postMessage.mockClear();
  hear?.({ source: {}, data: '{"id": 1, "method": "getValue", "params": ["n"]}' });
  hear?.({ source: tool, data: 'no JSON' });
  expect(answers()).toBeUndefined();

  // Without this the handler of the first preview would still be there, and the check below would
  // prove nothing.
  hear = undefined;
  openPreview(false);
  expect(hear).toBeUndefined();
  expect(answers()).toBeUndefined();
});
