// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type SoundDevice, soundDevice } from '../testing/soundDevice.ts';
import { tryAgain, tryPicturesAgain } from './secondTries.ts';

const NO_NETWORK = 0;

let server: SoundDevice;
let film: HTMLVideoElement;
let told: string[];

/** The film's first load has failed. */
beforeEach(() => {
  vi.useFakeTimers();
  server = Object.assign(soundDevice(), { isSlow: true });
  told = [];
  film = document.createElement('video');
  film.src = 'https://ferry.example/crossing.mp4';
  // `error` is read-only on a media element, so it is defined on this one. tryAgain then asks the
  // server at once, without an error event.
  Object.defineProperty(film, 'error', { value: new Error('failed') });
  vi.spyOn(film, 'load').mockImplementation(() => void told.push('loads'));
  tryAgain(film, () => told.push('lost'));
});
afterEach(() => {
  vi.useRealTimers();
});

it('is lost once, after the last try', () => {
  // Seconds before each try, 15 in all. The check at the top of each round shows that none of the
  // first four failures is reported.
  for (const pause of [0, 1, 2, 4, 8]) {
    expect(told).toEqual([]);
    vi.advanceTimersByTime(pause * 1000);
    server.answer(film.src, NO_NETWORK);
  }
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual(['lost']);
});

it('loads whenever the server has it, and is lost when the browser cannot play it', () => {
  server.answer(film.src);
  film.dispatchEvent(new Event('canplay'));
  // `canplay` has cleared the request, so this error asks the server anew. The next one comes
  // while that request still stands, and so counts as lost.
  film.dispatchEvent(new Event('error'));
  server.answer(film.src);
  film.dispatchEvent(new Event('error'));
  expect(told).toEqual(['loads', 'loads', 'lost']);
});

it('asks for a damaged picture once more, and not without end', () => {
  tryPicturesAgain();
  const picture = document.body.appendChild(new Image());
  picture.src = 'https://ferry.example/fog.jpg';
  // Only the first failure sends a request: the address is then remembered for this picture, and
  // the later two are ignored.
  for (let failures = 0; failures < 3; failures += 1) {
    picture.dispatchEvent(new Event('error'));
    server.answer(picture.src);
  }
  expect(server.requests).toEqual([film.src, picture.src]);
});
