import { vi } from 'vitest';

/**
 * For tests: videos of ten seconds that can play as soon as they have an address. They stand still
 * until the test sets their time.
 */
export function videoElements(): void {
  const { prototype } = HTMLMediaElement;
  vi.spyOn(prototype, 'duration', 'get').mockReturnValue(10);
  vi.spyOn(prototype, 'readyState', 'get').mockReturnValue(0);
  vi.spyOn(prototype, 'ended', 'get').mockImplementation(function (this: HTMLVideoElement) {
    return this.currentTime >= 10;
  } as never);
  vi.spyOn(prototype, 'load').mockImplementation(function (this: HTMLVideoElement) {
    this.currentTime = 0;
    queueMicrotask(() => this.dispatchEvent(new Event('canplay')));
  } as never);
  // Here it would say at once that it can play, before whoever has set it is ready.
  vi.spyOn(prototype, 'src', 'set').mockImplementation(function (
    this: HTMLVideoElement,
    url: string,
  ) {
    this.setAttribute('src', url);
    queueMicrotask(() => this.dispatchEvent(new Event('canplay')));
  } as never);
  const playing = new WeakSet<HTMLVideoElement>();
  // Browsers tell of both later on.
  const tell = (video: HTMLVideoElement, event: string) =>
    queueMicrotask(() => video.dispatchEvent(new Event(event)));
  vi.spyOn(prototype, 'paused', 'get').mockImplementation(function (this: HTMLVideoElement) {
    return !playing.has(this);
  } as never);
  vi.spyOn(prototype, 'play').mockImplementation(async function (this: HTMLVideoElement) {
    playing.add(this);
    tell(this, 'playing');
  } as never);
  vi.spyOn(prototype, 'pause').mockImplementation(function (this: HTMLVideoElement) {
    if (playing.delete(this)) tell(this, 'pause');
  } as never);
}

/** The video goes on to a time, in seconds; at its end it says so. */
export function playTo(video: HTMLVideoElement, seconds: number): void {
  video.currentTime = seconds;
  video.dispatchEvent(new Event('timeupdate'));
  if (video.ended) video.dispatchEvent(new Event('ended'));
}
