import type { Presentation } from '../models/presentation/Presentation.ts';
import { Deferred, type Vow } from './vow.ts';

/** Not built yet: the pool of video elements. */
export const videoManager = {
  /** Whether the learner must tap before video can play. */
  initialize: (_presentation: Presentation): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
