import { Deferred, type Vow } from '../base/vow.ts';
import type { Presentation } from '../course/Presentation.ts';

/** Not built yet: the pool of video elements. */
export const videoManager = {
  /** Whether the learner must tap before video can play. */
  initialize: (_presentation: Presentation): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
