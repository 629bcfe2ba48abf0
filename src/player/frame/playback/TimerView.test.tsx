// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { SidebarOptions } from '../../course/frame/ControlOptions.ts';
import { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { manualFrames } from '../../testing/manualFrames.ts';
import { render } from '../../view/view.ts';
import { TimerView } from './TimerView.tsx';

let page: HTMLElement;
let timer: Timer;
const frames = manualFrames();
const text = () => page.textContent;
/**
 * The slides can be empty objects, since the view's handler for this event takes no arguments.
 */
const willChange = () => pubSub.trigger(events.slide.WILL_CHANGE, {} as Slide, {} as Slide);

beforeEach(() => {
  page = document.createElement('div');
  timer = new Timer({ id: 'exam', duration: 90_000 });
  render(<TimerView model={timer} options={new SidebarOptions()} />, page);
});

afterEach(() => render(null, page));

it('stands still while a slide loads, and goes on when the learner stays', () => {
  timer.start();
  // The odd 10 ms take the count just past a full second: 90 − 10.01 leaves 79.99 s, which reads
  // 01:19. One more second leaves 78.99 s, 01:18.
  frames.play(10_010);
  willChange();
  frames.play(5000);
  expect(text()).toBe('01:19');
  pubSub.trigger(events.loader.HIDE);
  frames.play(1000);
  expect(text()).toBe('01:18');

  // A timer that the course has paused must not be set going by a slide change: `standStill` notes
  // that it was not started, so `goOn` does nothing.
  timer.pause();
  willChange();
  pubSub.trigger(events.slide.STARTED, 'next');
  frames.play(5000);
  expect(text()).toBe('01:18');
});

it('is as it was before the course has started it when the learner starts over', () => {
  timer.show();
  timer.start();
  frames.play(10_000);
  pubSub.trigger(events.player.RESET);
  willChange();
  pubSub.trigger(events.slide.STARTED, 'first');
  frames.play(5000);
  expect([text(), page.querySelector('.timer')?.className]).toEqual(['01:30', 'timer hidden']);
});

it('says once that the time is up, and runs again after a reset', () => {
  const onEvent = vi.spyOn(timer, 'executePlayerEvent');
  timer.start();
  // 60 s and 89 s are more than the 90 s given, but the reset between them puts the count back to
  // 0. The next 2 s pass the end.
  frames.play(60_000);
  timer.reset();
  frames.play(89_000);
  expect(onEvent).not.toHaveBeenCalled();
  frames.play(2000);
  expect([text(), onEvent.mock.calls]).toEqual(['00:00', [['timercomplete']]]);

  timer.reset();
  // The end has paused the count, so a reset alone would leave it standing at the full time.
  timer.start();
  frames.play(1010);
  expect(text()).toBe('01:28');
});
