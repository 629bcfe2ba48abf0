import type { Model } from '../base/Model.ts';
import { Deferred, type Vow } from '../base/vow.ts';

/** Not built yet: the pool of video elements. */
export const videoManager = {
  /** Whether the learner must tap before video can play. */
  initialize: (_presentation: Model): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
