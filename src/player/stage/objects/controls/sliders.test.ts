// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { DragPath, DragRotation, SlideObjectRecord } from '../../../../course-data/index.ts';
import { openScreen, type Screen } from '../../../testing/screen.tsx';
import type { BaseView } from '../../../view/BaseView.ts';
import '../objectViews.ts';

/**
 * Set by `open`, so a test has to open its slider or dial before it calls `speed` or reads the
 * page.
 */
let screen: Screen;

// After the "leave" case this closes a screen that is closed already, so `close` has to bear a
// second call.
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

const place = {
  xPos: 0,
  yPos: 0,
  rotation: 0,
  rotateXPos: 10,
  rotateYPos: 10,
  scaleX: 100,
  scaleY: 100,
  alpha: 100,
  depth: 1,
};
const kept = { resume: true };
/**
 * Shared by slider and dial. The variable starts at 4, which is 0.4 of the way from 0 to 10.
 */
const range = { bindto: '_player.speed', startvalue: 0, endvalue: 10, increment: 2, snap: true };

/**
 * The thumb is 20 wide in a group of 120, which leaves it 100 pixels to travel: each unit of the
 * variable moves it by 10.
 */
function openSlider(changes: Partial<DragPath> = {}) {
  const thumb = { kind: 'button', id: 'thumb', ...place, width: 20, height: 20, resume: true };
  const slider = {
    kind: 'objgroup',
    width: 120,
    height: 20,
    objects: [{ ...thumb, dragpath: { ...range, ...changes } }],
  };
  open('slider', slider as unknown as SlideObjectRecord);
  return screen.object('slider.thumb');
}

/**
 * Gives back a function, not a string, so that each call reads the transform that the dial has by
 * then. The turn goes from 0 to 100 degrees, hence 4 stands at 40.
 */
function openDial(changes: Partial<DragRotation> = {}) {
  const turn = { startrotation: 0, endrotation: 100, rotateXPos: 10, rotateYPos: 10 };
  const dial = { kind: 'button', dragrotation: { ...range, ...turn, ...changes } };
  open('dial', dial as unknown as SlideObjectRecord);
  return () => screen.page.querySelector<HTMLElement>('[data-model-id="dial"]')?.style.transform;
}

function open(id: string, record: SlideObjectRecord): void {
  screen = openScreen({
    slides: [
      { id: 'stage', slide: kept, record: kept, objects: [{ id, record }] },
      { id: 'elsewhere' },
    ],
    variables: [{ kind: 'variable', name: 'speed', type: 'number', value: 4 }],
  });
}

/**
 * Looks the variable up anew at each call, on the screen that is open at that time.
 */
const speed = () =>
  screen.presentation.resolvePath('#speed') as {
    changeValue(value: number): void;
    resetValue(): void;
  };

it('moves the thumb with the variable, also when that is reset without a word', () => {
  const thumb = openSlider();
  // 0.4 of the 100 pixels that the thumb can travel.
  expect(thumb.prop('RawXPos')).toBe(40);
  speed().changeValue(10);
  expect(thumb.prop('RawXPos')).toBe(100);
  speed().resetValue();
  expect(thumb.prop('RawXPos')).toBe(40);
});

it('shows what the variable holds when the learner comes back', () => {
  openSlider();
  screen.goTo('elsewhere');
  // The slider's slide is not the current one here, so the thumb has to take its place from the
  // variable on return, not from where it stood before.
  speed().changeValue(10);
  screen.goTo('stage');
  expect(screen.object('slider.thumb').prop('RawXPos')).toBe(100);
});

it('tells screen readers the number that the slide shows, also when it falls to the right', () => {
  openSlider({ startvalue: 10, endvalue: 0 });
  const input = screen.page.querySelector('input');
  // The input counts from the left, so it holds the mirror image, 10 + 0 - 4 = 6, while the text
  // gives the variable's own 4.
  expect([input?.value, input?.getAttribute('aria-valuetext')]).toEqual(['6', '4']);
  speed().changeValue(10);
  expect([input?.value, input?.getAttribute('aria-valuetext')]).toEqual(['0', '10']);
});

it.each(['slider.thumb', 'slider'])('can be heard but not moved while %s is locked', (id) => {
  const view = openSlider().currView as BaseView;
  const press = () => {
    // The order matters: the edge key comes second and leads to the start of the range, so the
    // variable, read after both, is 0 wherever the first key has left it.
    const isUsed = [view.onTreeKey(view, false, {}), view.onEdgeKey(view, false)];
    return [...isUsed, screen.variable('speed')];
  };
  expect(press()).toEqual([true, true, 0]);
  // Away from 0 again, so that a locked slider which still obeyed the edge key would show in the
  // result.
  speed().changeValue(4);
  screen.object(id).prop('Enabled', false);
  expect(press()).toEqual([false, false, 4]);
  const input = screen.page.querySelector('input') as HTMLInputElement;
  // A browser changes a range input before it sends the event. The lock must therefore put the old
  // 4 back into the input, besides keeping the variable as it is.
  input.value = '8';
  input.dispatchEvent(new Event('input'));
  expect([input.value, screen.variable('speed')]).toEqual(['4', 4]);
  input.focus();
  // A locked input still takes the focus, which the `disabled` attribute would prevent;
  // `aria-disabled` only tells of the lock.
  expect(document.activeElement?.matches('input[aria-disabled=true]')).toBe(true);
});

it('turns the dial with the variable, also when that is reset without a word', () => {
  const transform = openDial();
  expect(transform()).toContain('rotate(40deg)');
  speed().changeValue(10);
  expect(transform()).toContain('rotate(100deg)');
  speed().resetValue();
  expect(transform()).toContain('rotate(40deg)');
});

it.each([
  ['slider', openSlider, 'lacks the variable `_player.nothing`'],
  ['dial', openDial, 'finds no variable `_player.nothing`'],
])('reports a %s whose variable is not there, and leaves it as it is', (_, openIt, words) => {
  // Keeps the warning off the console and records it. The calls are joined to one string below, so
  // it does not matter which argument has the words.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  openIt({ bindto: '_player.nothing' });
  expect(String(warn.mock.calls)).toContain(words);
  expect(screen.page.querySelector('input')).toBeNull();
});

it.each(['mouseup', 'leave'])('writes once what is not followed live: %s', (end) => {
  const thumb = openSlider({ liveupdating: false });
  // The constructor of `MouseEvent` takes no `pageX` or `pageY`, so they are put on the finished
  // event.
  const at = (type: string, pageX: number) =>
    Object.assign(new MouseEvent(type, { bubbles: true }), { pageX, pageY: 0 });
  // happy-dom does no layout and would measure nothing; here every element gets the same box of
  // 1280 by 720.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockReturnValue(
    new DOMRect(0, 0, 1280, 720),
  );
  const element = screen.page.querySelector('[data-model-id="thumb"]') as Element;
  // Only the press goes to the thumb. Moves and release go to the document, as a drag may leave
  // the thumb behind.
  element.dispatchEvent(at('mousedown', 50));
  document.dispatchEvent(at('mousemove', 110));
  // The pointer went 60 to the right, from 50 to 110, and took the thumb from 40 to 100. The
  // variable still has its 4.
  expect([thumb.prop('RawXPos'), screen.variable('speed')]).toEqual([100, 4]);
  // Closing in the middle of a drag must write nothing; only a release hands over the 10.
  if (end === 'leave') screen.close();
  else document.dispatchEvent(at('mouseup', 110));
  expect(screen.variable('speed')).toBe(end === 'leave' ? 4 : 10);
});
