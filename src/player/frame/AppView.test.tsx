// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { appState } from '../course/appState.ts';
import { openFramedScreen } from '../testing/framedScreen.tsx';
import type { Screen } from '../testing/screen.tsx';

/**
 * The framed screen of the running test, opened anew before it and closed after it.
 */
let course: Screen;

beforeEach(() => {
  // Comes before the course is opened, so that waits begun while it opens run on the faked clock
  // too.
  vi.useFakeTimers();
  course = openFramedScreen({
    slides: [{ id: 'open' }, { id: 'locked', slide: { slideLock: true } }],
    windows: ['LightboxWnd', 'LightboxControlsWnd'],
  });
});

afterEach(() => {
  // Closed while the clock is still faked, so that closing meets the same timers that the test has
  // used.
  course.close();
  vi.useRealTimers();
});

const find = (selector: string) => course.page.querySelector(selector);

it('shows that a slide is loading only when that takes its time', () => {
  pubSub.trigger(events.loader.SHOW, 200);
  vi.advanceTimersByTime(150);
  pubSub.trigger(events.loader.SHOW, 200);
  vi.advanceTimersByTime(150);
  // 300 ms have passed since the first request but 150 since the second, which began the wait of
  // 200 anew.
  expect(find('.slide-loader-overlay')).toBeNull();
  vi.advanceTimersByTime(50);
  // At 350 ms the overlay is there without its indicator, which has joined it by 550 ms.
  expect(find('.slide-loader-overlay')?.className).not.toContain('with-indicator');
  vi.advanceTimersByTime(200);
  expect(find('.slide-loader-overlay.with-indicator > .slide-loader')).not.toBeNull();
  pubSub.trigger(events.loader.HIDE);
  expect(find('.slide-loader-overlay')).toBeNull();
});

it('is silent while the learner looks elsewhere', () => {
  const { VISIBILITY_HIDDEN, VISIBILITY_SHOWN } = events.detection;
  // Gives the volume while the page is hidden and the volume after it is shown again.
  const lookAway = () => {
    pubSub.trigger(VISIBILITY_HIDDEN);
    const volume = appState.currentVolume();
    pubSub.trigger(VISIBILITY_SHOWN);
    return [volume, appState.currentVolume()];
  };
  pubSub.trigger(events.volume.CHANGED, 0.8);
  expect(lookAway()).toEqual([0, 0.8]);
  // Silent already: the volume from before stays where the learner finds it again.
  pubSub.trigger(events.volume.TOGGLE);
  // The toggle has muted the course, so coming back restores 0. The 0.8 from before is kept for
  // the next toggle.
  expect(lookAway()).toEqual([0, 0]);
  pubSub.trigger(events.volume.TOGGLE);
  expect(appState.currentVolume()).toBe(0.8);
});

it('leads to either end of the course by a key, but not away from a locked slide', () => {
  const run = vi.spyOn(course.presentation, 'executePlayerEvent');
  const pressEnd = () => pubSub.trigger(events.keyManager.FRAME_CONTROL_KEY, { END: true });
  pressEnd();
  expect(run).toHaveBeenLastCalledWith('last_slide_triggered');
  course.goTo('locked');
  pressEnd();
  // Still the one call from the open slide: the press on the locked slide added none.
  expect(run).toHaveBeenCalledOnce();
});

it('keeps a window open when the colours of the frame change', () => {
  // Plays the part of code outside the drawing that puts its own class on the element.
  find('#overlay')?.classList.add('opaque');
  pubSub.trigger(events.scheme.CHANGED, 'night');
  expect(find('#overlay')?.className.split(' ')).toEqual(
    expect.arrayContaining(['opaque', 'cs-night', 'non-eventable']),
  );
});

it('dims its controls until the last lightbox has closed', () => {
  const isDimmed = () => document.body.classList.contains('lightbox-shown');
  course.goTo('open', 'LightboxWnd');
  course.goTo('locked', 'LightboxControlsWnd');
  pubSub.trigger(events.window.CLOSING);
  // Two lightboxes were opened and one has closed, so the controls stay dimmed.
  expect(isDimmed()).toBe(true);
  pubSub.trigger(events.window.CLOSING);
  expect(isDimmed()).toBe(false);
});

it('shows over the controls of a locked slide that they are of no use', () => {
  const control = course.page.appendChild(document.createElement('button'));
  control.className = 'slide-lockable';
  const pointAt = (element: Element) => {
    // Bubbles as a real mouse event does, so that listeners on elements further up hear it.
    element.dispatchEvent(new MouseEvent('mousemove', { bubbles: true }));
    return find('#slide-lock')?.className;
  };
  expect(pointAt(control)).toBe('hidden');
  course.goTo('locked');
  expect([pointAt(control), pointAt(course.page)]).toEqual(['shown', 'hidden']);
  pointAt(control);
  // The pointer rests on the control while the slide changes. The sign has to go without another
  // movement of the mouse.
  course.goTo('open');
  expect(find('#slide-lock')?.className).toBe('hidden');
  expect(document.body.className).not.toContain('curr-slide-locked');
});
