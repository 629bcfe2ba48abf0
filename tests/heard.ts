import { setTimeout } from 'node:timers/promises';
import type { Page } from 'playwright-core';

/** A sound that the page plays through its audio context. */
export interface Heard {
  /** Seconds of the whole sound, which tell which one it is. */
  length: number;
  /** Seconds from its beginning; below zero while it waits to begin. */
  position: number;
  /** 0 to 1. */
  volume: number;
}

/** Nobody listens to a test. This notes what the page's sound nodes do, by the context's clock. */
export function growEars(): void {
  const playing = new Map<AudioBufferSourceNode, { begins: number; gain?: GainNode }>();
  const { start, stop } = AudioBufferSourceNode.prototype;
  const { connect } = AudioNode.prototype;
  const gains = new Map<AudioNode, GainNode>();
  AudioNode.prototype.connect = function (this: AudioNode, target: unknown, ...rest: unknown[]) {
    if (target instanceof GainNode) gains.set(this, target);
    return (connect as (...args: unknown[]) => AudioNode).call(this, target, ...rest);
  } as typeof connect;
  AudioBufferSourceNode.prototype.start = function (when = 0, offset = 0) {
    playing.set(this, { begins: when - offset, gain: gains.get(this) });
    start.call(this, when, offset);
  };
  AudioBufferSourceNode.prototype.stop = function (when) {
    playing.delete(this);
    stop.call(this, when);
  };
  Object.assign(globalThis, {
    heard: () =>
      [...playing]
        .map(([{ context, buffer }, { begins, gain }]) => ({
          isRunning: context.state === 'running',
          length: buffer?.duration ?? 0,
          position: context.currentTime - begins,
          volume: gain?.gain.value ?? 0,
        }))
        .filter(({ isRunning, length, position }) => isRunning && position < length)
        .map(({ isRunning, ...sound }) => sound),
  });
}

/** Runs in the page without counting as the learner's click, as the driver's own calls do. */
export async function look<T>(page: Page, question: string): Promise<T> {
  const session = await page.context().newCDPSession(page);
  const { result } = await session.send('Runtime.evaluate', {
    expression: question,
    awaitPromise: true,
    returnByValue: true,
  });
  await session.detach();
  return result.value as T;
}

export const heard = (page: Page): Promise<Heard[]> => look(page, 'heard()');

/** Looks until the answer is what the test waits for; by then the learner may not have clicked. */
export async function until<T>(ask: () => Promise<T>, isIt: (answer: T) => boolean): Promise<T> {
  const end = Date.now() + 20_000;
  for (;;) {
    const answer = await ask();
    if (isIt(answer)) return answer;
    if (Date.now() > end) throw new Error(`still ${JSON.stringify(answer)}`);
    await setTimeout(20);
  }
}
