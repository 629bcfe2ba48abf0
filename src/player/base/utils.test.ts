// @vitest-environment happy-dom
import { afterEach, describe, expect, it, vi } from 'vitest';
import * as utils from './utils.ts';

// Puts the real `location` back, which a test below replaces; the stub would otherwise stay for
// the tests after it.
afterEach(() => vi.unstubAllGlobals());

describe('getPath', () => {
  const view = {
    refs: { children: [{ name: 'first' }] },
    // Reads `this.refs`, so the walk gets further only if `getPath` calls a member with its owner
    // as `this`.
    getLayer() {
      return this.refs;
    },
    // The name arrives without its `$`. The answer `false` must come through as a value: only null
    // and undefined give way to the fallback.
    prop: (name: string) => (name === 'Enabled' ? false : undefined),
    get: (name: string) => (name === 'title' ? 'Welcome' : undefined),
  };

  it.each([
    ['getLayer.children[0].name', 'first'],
    [['refs', 'children', 0, 'name'], 'first'],
    ['$Enabled', false],
    ['title', 'Welcome'],
    ['refs.missing.name', 'nobody'],
  ])('walks %s', (path, expected) => {
    expect(utils.getPath(view, path, 'nobody')).toBe(expected);
  });

  it('gives the fallback for a root of nothing', () => {
    expect(utils.getPath(undefined, 'a.b', 1)).toBe(1);
  });
});

it('gives a path the head of the player once', () => {
  // A head that is already there is taken off before one is put on, so the second path comes back
  // unchanged.
  expect(utils.prefixWithPlayer('5kX.6aB')).toBe('_player.5kX.6aB');
  expect(utils.prefixWithPlayer('_player.5kX')).toBe('_player.5kX');
});

it('reads launch parameters, and leaves what it cannot read as it stands', () => {
  // Pairs are split before they are decoded, so the `%26` in `c%26d` becomes part of the value and
  // doesn't start a new pair. `%E0%A` makes `decodeURIComponent` throw, and `{no` makes
  // `JSON.parse` throw; both texts are kept. `flag` has no `=`, hence no value.
  vi.stubGlobal('location', {
    search: '?actor=%7B%22name%22%3A%22Ann%22%7D&a%20b=c%26d&cut=%E0%A&broken={no&flag',
  });
  expect(utils.queryStringToObj()).toEqual({
    actor: { name: 'Ann' },
    'a b': 'c&d',
    cut: '%E0%A',
    broken: '{no',
    flag: undefined,
  });
  expect(utils.rawParams('a=1%20&b&c=2=3')).toEqual({ a: '1%20', b: undefined, c: '2' });
});

it('rounds and limits numbers', () => {
  expect(utils.fix(0.1 + 0.2)).toBe(0.3);
  // 0.0125 s is 12.5 ms, and `toFixed(0)` takes a tie upwards.
  expect(utils.toMilliseconds(0.0125)).toBe(13);
  expect(utils.clamp(0, 1, 1.5)).toBe(1);
  expect(utils.pctToDec('12.5%')).toBe(0.125);
  expect(utils.decToPct(0.125, true)).toBe('12.5%');
  // Both checks in `isNumeric` are needed: `parseFloat` alone would accept `2px` as 2, and
  // `Number` alone would accept the empty text as 0.
  expect(['1.5', '2px', '', 3, null].map(utils.isNumeric)).toEqual([
    true,
    false,
    false,
    true,
    false,
  ]);
});

it('turns a point clockwise on the screen', () => {
  // The offset from the centre is (10, 0) and becomes (0, 10): from the right of the centre to
  // below it, as y grows downwards. The cosine of 90 degrees isn't exactly 0 in floating point,
  // hence the rounding in the next line.
  const { x, y } = utils.rotatePoint(20, 10, 10, 10, 90);
  expect([x, y].map((value) => utils.fix(value))).toEqual([10, 20]);
});

it('writes colours, see-through ones too', () => {
  expect(utils.rgbify('0xFF8000')).toBe('rgb(255,128,0)');
  // An opacity of 0 must still write an alpha; only null or undefined leaves it out.
  expect(utils.toRgba('0xFF8000', 0)).toBe('rgba(255,128,0,0)');
  expect(utils.hexify('0xFF8000')).toBe('#FF8000');
});

it.each([
  [0, '00:00'],
  [59.9, '00:59'],
  [600, '10:00'],
  [3600, '1:00:00'],
  [3661, '1:01:01'],
])('shows %d seconds as %s', (seconds, time) => {
  expect(utils.formatSecondsAsTime(seconds)).toBe(time);
});

it('takes the text out of markup', () => {
  expect(utils.stripTags('<p>One <b>two</b></p>')).toBe('One two');
  // The `i` element doesn't match and is dropped. Inner markup such as `<b>` stays, and only the
  // outer tag changes.
  expect(utils.stripTags('<p>a</p><i>b</i><p><b>c</b></p>', 'p', 'li')).toBe(
    '<li>a</li><li><b>c</b></li>',
  );
});

it('shortens only what is too long', () => {
  expect(utils.ellipsize('four', 4)).toBe('four');
  // The limit counts the text that is kept; the ellipsis comes on top, which makes five characters
  // here.
  expect(utils.ellipsize('fives', 4)).toBe('five…');
});

it('keeps an apostrophe from ending a style value', () => {
  expect(utils.toCssUrl("Ann's.png")).toBe("url('Ann\\'s.png')");
});

it('tells records apart by their own members', () => {
  expect(utils.shallowEqual({ a: 1 }, { a: 1 })).toBe(true);
  // Both have one member and both values read as undefined, so only the check for an own member
  // tells them apart.
  expect(utils.shallowEqual({ a: undefined }, { b: undefined })).toBe(false);
  expect(utils.shallowEqual(null, {})).toBe(false);
});

it('hides all other timers when one shows', () => {
  const timer = () => ({ onHide: vi.fn() });
  // `timer1` is the one to keep, `title` lacks the prefix, and the null of `timer3` must be passed
  // over, as it has no `onHide` to call.
  const refs = { timer1: timer(), timer2: timer(), title: timer(), timer3: null };
  utils.showTimer({ refs }, refs.timer1);
  expect(
    [refs.timer1, refs.timer2, refs.title].map(({ onHide }) => onHide.mock.calls.length),
  ).toEqual([0, 1, 0]);
});
