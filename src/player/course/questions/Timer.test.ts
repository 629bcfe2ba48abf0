import { expect, it } from 'vitest';
import { Timer, type TimerView } from './Timer.ts';

/** Stands in for the timer in the frame. */
function show(timer: Timer): TimerView & { isShown: boolean } {
  let seconds = 0;
  const view = {
    isShown: false,
    started: false,
    resumeOnSlideReady: false,
    elapsed(value?: number) {
      if (value !== undefined) seconds = value;
      return seconds;
    },
  };
  timer.on({
    show: () => {
      view.isShown = true;
    },
    start: () => {
      view.started = true;
    },
    pause: () => {
      view.started = false;
    },
  });
  timer.currView = view as TimerView;
  // Comes last, so that the view and its handlers are in place for whatever is resumed.
  timer.performDeferredResume();
  return view as TimerView & { isShown: boolean };
}

it.each([
  ['18e1', true, 5],
  ['08e1', false, 5],
  ['0000', false, 0],
])(
  'given %s, runs again (%s) from second %i, also when its view comes late',
  (record, isRunning, seconds) => {
    const timer = new Timer({ id: 'exam', duration: 9000 });
    // No view exists yet, so the timer itself has to hold the record until one comes.
    timer.setResumeData(record);
    expect(timer.getResumeData()).toBe(record);
    const view = show(timer);
    expect([view.isShown, view.started, view.elapsed()]).toEqual([isRunning, isRunning, seconds]);
    expect(timer.getResumeData()).toBe(record);
  },
);
