import { Deferred, type Vow } from '../base/vow.ts';
import { detection } from '../device/detection.ts';
import { whenFirstSlideShows } from '../time/firstSlide.ts';
import { type CourseMedia, startsWith } from './courseMedia.ts';
import { sleepWithDevice } from './deviceSleep.ts';
import { isSoundRefused, unlockWithNextGesture } from './lockedMedia.ts';
import { TINY_VIDEO } from './tinyMedia.ts';

/** Who shows a video in an element of the pool. */
export interface VideoUser {
  /** The video need not play now. */
  readonly isPaused: boolean;
}

/** One whose element may be taken away while it doesn't play. */
export interface VideoHolder extends VideoUser {
  ended(): boolean;
  /** Gives the element up, and leaves a picture in its place. */
  retrieveVideo(): HTMLVideoElement;
}

interface Request {
  user: VideoUser;
  lent: Deferred<[HTMLVideoElement]>;
}

const MOST_ELEMENTS = 200;
const MOST_ON_IOS = 5;

/** The oldest first. */
let holders: VideoHolder[] = [];
/** Who has which element. */
const users = new WeakMap<HTMLVideoElement, VideoUser>();
let waiting: Request[] = [];
let pen: HTMLElement;

/**
 * All videos of the course play in a fixed set of elements, made at the start. An element that the
 * learner's gesture has once started may later be started by the player. Free ones wait in the pen,
 * where loaders fill the next one ahead of its use.
 */
export const videoManager = {
  /** Whether the learner must tap before the first slide's video can play. */
  initialize(course: CourseMedia): Vow<[boolean]> {
    holders = [];
    waiting = [];
    pen = document.getElementById('video-pen') ?? document.body.appendChild(makePen());
    const count = Math.min(course.assets.getVideoCount(), mostElements());
    const needsTap = new Deferred<[boolean]>();
    if (count > 0 && startsWith('video', course)) {
      fillPen(count);
      if (detection.isPhone) needsTap.resolve(false);
      else isSoundRefused().then(needsTap.resolve);
      return needsTap.promise();
    }
    // A touch device counts only the elements that are there when the learner taps to start.
    // Elsewhere the first slide comes first.
    if (detection.isDesktop) whenFirstSlideShows(() => fillPen(count));
    else fillPen(count);
    return needsTap.resolve(false).promise();
  },

  /** An element as soon as one is free. By force it is taken from a user that doesn't play. */
  requestVideoEl(user: VideoUser, isForced = false): Vow<[HTMLVideoElement]> {
    videoManager.withdraw(user);
    const request: Request = { user, lent: new Deferred() };
    const el = isForced || pen.firstElementChild ? takeElement() : undefined;
    if (el) lend(el, request);
    else waiting.push(request);
    return request.lent.promise();
  },

  /** The user no longer waits. */
  withdraw(user: VideoUser): void {
    waiting = waiting.filter((request) => request.user !== user);
  },

  putVideoInPen(el: HTMLVideoElement, user: VideoUser): void {
    holders = holders.filter((present) => present !== user);
    users.delete(el);
    reset(el);
    pen.prepend(el);
    videoManager.getNextInLine();
  },

  getNextInLine(): void {
    const next = waiting.shift();
    const el = next && takeElement();
    if (el) lend(el, next);
    else if (next) waiting.unshift(next);
  },

  /** The element that the next player will get. A loader fills it where it lies. */
  nextInPen: (): HTMLVideoElement | undefined => pen.firstElementChild as HTMLVideoElement,

  /** Ends the load of an element that still lies in the pen with this video. */
  endLoad(el: HTMLVideoElement, url: string): void {
    if (el.parentElement === pen && el.getAttribute('src') === url) reset(el);
  },

  /** Drops what the browser gave no player. */
  prepare(): void {
    for (const el of [...pen.children] as HTMLVideoElement[]) {
      const isEmpty =
        el.readyState === HTMLMediaElement.HAVE_NOTHING &&
        el.networkState === HTMLMediaElement.NETWORK_EMPTY;
      if (isEmpty) el.remove();
    }
  },
};

/** Whoever takes an element sets both: the one before may have left it muted. */
export function setVideoVolume(el: HTMLVideoElement, volume: number): void {
  el.volume = volume;
  // iOS leaves the volume to the keys of the device, and only this silences it.
  el.muted = volume === 0;
}

const mostElements = (): number =>
  detection.isIOS() ? (globalThis.globals?.maxIosVideoElements ?? MOST_ON_IOS) : MOST_ELEMENTS;

function makePen(): HTMLElement {
  const made = document.createElement('div');
  made.id = 'video-pen';
  made.className = 'offscreen';
  return made;
}

function fillPen(count: number): void {
  for (let made = 0; made < count; made++) {
    makeElement();
    videoManager.getNextInLine();
  }
}

function makeElement(): void {
  const el = document.createElement('video');
  el.preload = 'auto';
  el.src = TINY_VIDEO;
  el.setAttribute('playsinline', '');
  pen.append(el);
  el.load();
  sleepWithDevice(el);
  unlockWithNextGesture(el, () => goOn(el));
}

/** Once a gesture has unlocked the element. */
function goOn(el: HTMLVideoElement): void {
  const user = users.get(el);
  if (user && !user.isPaused && !el.ended) el.play().catch(() => undefined);
}

function reset(el: HTMLVideoElement): void {
  el.pause();
  if (el.getAttribute('src') === TINY_VIDEO) return;
  el.src = TINY_VIDEO;
  el.load();
}

/** The next in the pen; else that of the oldest holder at rest; else that of the oldest. */
function takeElement(): HTMLVideoElement | undefined {
  const free = pen.firstElementChild as HTMLVideoElement | null;
  if (free) {
    free.remove();
    return free;
  }
  const holder = holders.find((present) => present.isPaused || present.ended()) ?? holders[0];
  holders = holders.filter((present) => present !== holder);
  return holder?.retrieveVideo();
}

function lend(el: HTMLVideoElement, { user, lent }: Request): void {
  users.set(el, user);
  if ('retrieveVideo' in user) holders.push(user as VideoHolder);
  lent.resolve(el);
}
