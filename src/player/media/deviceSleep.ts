/** Seconds. A medium that plays tells its time several times in each. */
const LONG_SILENCE = 5;
/** Frames a second. While its browser is merely busy, a film goes on to be seen. */
const HARDLY_ANY = 5;

/**
 * Browsers let media run on while the device sleeps, films without sound above all: on waking they leap
 * ahead, or rush there. They go back to where the learner last had them, before anybody hears of it.
 */
export function sleepWithDevice(el: HTMLMediaElement): void {
  // By the time of day: other clocks may stand still meanwhile.
  const look = () => ({ at: Date.now() / 1000, time: el.currentTime, frames: framesOf(el) });
  /** While it plays. */
  let last: ReturnType<typeof look> | undefined;
  const lookAnew = () => {
    last = look();
  };
  el.addEventListener('playing', lookAnew);
  const rest = () => {
    last = undefined;
  };
  el.addEventListener('pause', rest);
  // On a slow line the new place may take long to come.
  el.addEventListener('seeking', rest);
  el.addEventListener('seeked', lookAnew);
  // It loads again, and begins where its slide is by then.
  el.addEventListener('emptied', rest);
  el.addEventListener('timeupdate', (event) => {
    const former = last;
    if (!former) return;
    last = look();
    const silence = last.at - former.at;
    const hasBeenSeen = last.frames - former.frames > HARDLY_ANY * silence;
    if (silence < LONG_SILENCE || hasBeenSeen) return;
    event.stopImmediatePropagation();
    el.currentTime = former.time;
    // It may have come to its end, which has stopped it.
    el.play().catch(() => undefined);
  });
  // It is told of that end all the same.
  el.addEventListener('ended', (event) => el.seeking && event.stopImmediatePropagation());
}

/** Those that there was time to show. A sound has none. */
function framesOf(el: HTMLMediaElement & Partial<HTMLVideoElement>): number {
  const { totalVideoFrames = 0, droppedVideoFrames = 0 } = el.getVideoPlaybackQuality?.() ?? {};
  return totalVideoFrames - droppedVideoFrames;
}
