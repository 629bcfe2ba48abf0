import { Deferred, isPending, type Vow } from '../../base/vow.ts';
import { delayedCall } from '../../time/delayedCalls.ts';

/** Seconds for which a slide waits for its pictures and sounds. Later ones join it as they come. */
export const MEDIA_PATIENCE = 10;

/** Seconds after which the learner is told that a slide's file has not come. It still may. */
export const SLIDE_PATIENCE = 20;

/** Resolves when the load has settled, well or not, or has taken too long. */
export function settledInTime(load: Vow): Vow {
  const result = new Deferred();
  if (!isPending(load)) return result.resolve().promise();
  const timer = delayedCall(MEDIA_PATIENCE, () => result.resolve());
  load.always(() => {
    timer.kill();
    result.resolve();
  });
  return result.promise();
}
