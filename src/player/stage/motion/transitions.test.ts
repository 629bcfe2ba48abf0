// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ActionRecord, AnimationRecord } from '../../../course-data/index.ts';
import { hide, hideLayer, type SlideSketch, showLayer } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';

/**
 * Each test assigns this through open, and afterEach closes it, so a test must open exactly one
 * screen.
 */
let screen: Screen;

afterEach(() => screen.close());

/**
 * Alpha is in percent and the pace is linear, so halfway through the 1000 ms either fade stands at
 * 50, an opacity of 0.5.
 */
const fade = (id: string, start: number, end: number): AnimationRecord => ({
  id,
  duration: 1000,
  tweens: [
    {
      time: 0,
      alpha: { duration: 1000, easing: 'linear', easingdir: 'none', path: [{ start, end }] },
    },
  ],
});
const animations = [fade('Entrance', 0, 100), fade('Exit', 100, 0)];
const animated = (action: ActionRecord, animationId: string) =>
  ({ ...action, transition: 'custom', animationId }) as ActionRecord;
const button = (id: string, ...onrelease: ActionRecord[]) => ({
  id,
  on: { onrelease },
  record: { kind: 'button' } as const,
});

function open(...slides: SlideSketch[]): void {
  screen = openScreen({ slides });
}

/**
 * Undefined means that no element matches, while an empty string means an element without an
 * opacity of its own. The tests rely on the difference.
 */
const opacityOf = (selector: string) =>
  (screen.page.querySelector(selector) as HTMLElement | null)?.style.opacity;

it('fades a layer in and out, and leaves it whole when it is cut short', () => {
  open({
    id: 'a',
    objects: [
      button('open', animated(showLayer('_parent.log'), 'Entrance')),
      button('close', animated(hideLayer('_parent.log'), 'Exit')),
    ],
    layers: [{ id: 'log', record: { animations } }],
  });
  const layer = '.slide-layer:not(.base-layer)';
  const isShown = () => screen.page.querySelector(layer)?.classList.contains('shown');
  screen.press('open').release();
  screen.frames.play(480);
  expect([isShown(), opacityOf(layer)]).toEqual([true, '0.5']);
  // The learner changes their mind.
  screen.press('close').release();
  screen.frames.play(480);
  // The exit has cancelled the entrance and started afresh from 100, so it passes 0.5 as well. The
  // layer counts as shown until its exit is over.
  expect([isShown(), opacityOf(layer)]).toEqual([true, '0.5']);
  // 480 and 600 ms together exceed the 1000 ms of the exit. Only then is the layer hidden and its
  // inline opacity cleared.
  screen.frames.play(600);
  expect([isShown(), opacityOf(layer)]).toEqual([false, '']);
  screen.press('open').release();
  screen.slide().slideLayers().pauseAll(true);
  // Cutting the entrance short must not leave the layer half faded: it stays shown, with no
  // opacity left behind.
  expect([isShown(), opacityOf(layer)]).toEqual([true, '']);
});

it('is gone when the learner comes back, though they left before it had faded', () => {
  const box = { kind: 'button', resume: true, animations } as object;
  const buttons = button('exit', animated(hide('_parent.box'), 'Exit'));
  open(
    {
      id: 'a',
      slide: { resume: true },
      record: { resume: true },
      objects: [{ id: 'box', record: box }, buttons],
    },
    { id: 'b' },
  );
  screen.press('exit').release();
  screen.frames.play(480);
  expect(opacityOf('[data-model-id="box"]')).toBe('0.5');
  screen.goTo('b');
  screen.goTo('a');
  screen.frames.next();
  // The exit never got to its end, yet its outcome holds: the box is off stage on return.
  expect(screen.object('box').prop('OnStage')).toBe(false);
  // The 0.5 of the interrupted fade must not stick to the element either.
  expect(opacityOf('[data-model-id="box"]')).toBe('1');
});

it('comes out of the dark, and leaves nothing over the slide', () => {
  const out = { starttintpercent: 100, endtintpercent: 0, startbrightness: 0, endbrightness: 0 };
  const pace = { duration: 1000, easing: 'linear', easingdir: 'none' } as const;
  const tweens = [{ time: 0, colors: [{ ...pace, path: [out] }] }];
  const record = { animations: [{ id: 'dawn', duration: 1000, tweens }] };
  open({ id: 'a' }, { id: 'b', slide: { showAnimationId: 'dawn' }, record });
  screen.goTo('b');
  screen.frames.play(500);
  // With brightness at 0 the cover is the tint alone, which is 50 percent halfway from 100 to 0.
  expect(opacityOf('.slide-overlay')).toBe('0.5');
  screen.frames.play(600);
  // One selector counts slides and overlays together, so a single match proves that both the
  // former slide and the overlay are gone.
  expect(screen.page.querySelectorAll('.slide, .slide-overlay')).toHaveLength(1);
});
