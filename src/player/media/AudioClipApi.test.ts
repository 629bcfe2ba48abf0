/*
 * Plays clips through audioManager on a simulated sound device and compares what sounds, and from
 * which second, with what was asked. Two clocks are moved by hand: device.pass moves the sound on,
 * while the fake timers drive ticks, retries and time limits. Clips are destroyed at the end of a
 * test if they could still play.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { type SoundDevice, soundDevice } from '../testing/soundDevice.ts';
import { Assets } from './Assets.ts';
import { audioManager } from './audioManager.ts';

const { VISIBILITY_HIDDEN, VISIBILITY_SHOWN } = events.detection;

let device: SoundDevice;

beforeEach(() => {
  vi.useFakeTimers();
  device = soundDevice();
  audioManager.prepare({ assets: new Assets([]), firstSlideAssets: () => [] });
});
// Running the remaining timers first keeps a late one from reaching the next test. A clip still
// playing would renew its interval without end, and runAllTimers would give up with an error.
afterEach(() => {
  vi.runAllTimers();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

// The sound arrives only with device.answer. By then play, pause and play(4) have been asked, and
// only the last one counts, so it starts at 4.
it('does only the last of what was asked while the sound came', () => {
  device.isSlow = true;
  const clip = audioManager.loadUrl('late.mp3').play().pause().play(4);
  expect(device.playing()).toEqual([]);
  device.answer('late.mp3');
  expect(device.playing()).toEqual(['late.mp3 at 4']);
  clip.destroy(false);
});

// Starting at -2, half a second leaves -1.5 at the pause. The nine seconds of rest don't count,
// and two more after the second play lead to 0.5.
it('waits before its beginning, and only for the rest after a pause', () => {
  const clip = audioManager.loadUrl('wait.mp3').play(-2);
  device.pass(0.5);
  clip.pause();
  device.pass(9);
  clip.play();
  expect(device.playing()).toEqual(['wait.mp3 at -1.5']);
  device.pass(2);
  expect(device.playing()).toEqual(['wait.mp3 at 0.5']);
  clip.destroy(false);
});

// Playing from 10 lies past the end, so the end is told at once. play(8) replaces play(9) without
// an end being heard for it; a quarter of a second later the tick tells 8.25, and after the end no
// further time follows.
it('tells its end at once when it is played past it, and its time only while it plays', () => {
  const heard: unknown[] = [];
  const clip = audioManager.loadUrl('end.mp3');
  clip.on(events.audioClip.ENDED, () => heard.push('end'));
  clip.on(events.audioClip.TIME_UPDATE, (time) => heard.push(time));
  clip.play(10);
  expect(heard.splice(0)).toEqual(['end']);
  clip.play(9);
  clip.play(8);
  device.pass(0.25);
  vi.advanceTimersByTime(250);
  device.pass(5);
  vi.advanceTimersByTime(1000);
  expect(heard).toEqual([8.25, 'end']);
  clip.destroy(false);
});

// Only the clip that was not paused in the meantime comes back when the page is shown.
it('rests while the page is hidden, unless something pauses it for good', () => {
  const [one, other] = ['one.mp3', 'other.mp3'].map((url) => audioManager.loadUrl(url).play());
  pubSub.trigger(VISIBILITY_HIDDEN);
  expect(device.playing()).toEqual([]);
  other?.pause();
  pubSub.trigger(VISIBILITY_SHOWN);
  expect(device.playing()).toEqual(['one.mp3 at 0']);
  one?.destroy(false);
  other?.destroy(false);
});

// Letting go once leaves the sound playing for the remaining holder, and the second time silences
// it. The single request shows that the second load fetched nothing.
it('plays on when a neighbouring slide has loaded the same sound and lets it go', () => {
  const playing = audioManager.loadUrl('shared.mp3').play();
  audioManager.loadUrl('shared.mp3').destroy(true);
  expect(device.playing()).toEqual(['shared.mp3 at 0']);
  playing.destroy(true);
  expect(device.playing()).toEqual([]);
  expect(device.requests).toEqual(['shared.mp3']);
});

// The minute of fake time doesn't end the clip, because the device's own clock stands still. Only
// after the pause do thirty seconds close the context, and the next play opens a new one.
it('gives the sound device back after half a minute of silence', () => {
  const clip = audioManager.loadUrl('short.mp3').play();
  expect(device.contexts()).toBe(1);
  vi.advanceTimersByTime(60_000);
  expect(device.contexts()).toBe(1);
  clip.pause();
  vi.advanceTimersByTime(30_000);
  expect(device.contexts()).toBe(0);
  clip.play();
  expect(device.contexts()).toBe(1);
  clip.destroy(false);
});

// The pauses of 0, 1, 2, 4 and 8 seconds add up to 15. Before each answer the clip is still
// pending, and the fifth 503 rejects it without a sixth request.
it('asks again after growing pauses, and gives up after fifteen seconds', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  device.isSlow = true;
  const clip = audioManager.loadUrl('busy.mp3').play();
  for (const pause of [0, 1, 2, 4, 8]) {
    expect(clip.dfd.state()).toBe('pending');
    vi.advanceTimersByTime(pause * 1000);
    device.answer('busy.mp3', 503);
  }
  expect([clip.dfd.state(), device.requests.length]).toEqual(['rejected', 5]);
});

// One sound is refused with 404, the other is never answered and runs into the fifteen-second
// limit. Each gives exactly one warning, in the order in which they fail.
it('reports a sound that does not come, and one that brings no data', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  device.isSlow = true;
  const clips = ['lost.mp3', 'endless.mp3'].map((url) => audioManager.loadUrl(url).play());
  device.answer('lost.mp3', 404);
  vi.advanceTimersByTime(15_000);
  expect(clips.map(({ dfd }) => dfd.state())).toEqual(['rejected', 'rejected']);
  expect(warn.mock.calls.map(([text]) => text)).toEqual([
    expect.stringContaining('could not load "lost.mp3"'),
    expect.stringContaining('could not load "endless.mp3"'),
  ]);
});
