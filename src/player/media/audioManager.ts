import type { Model } from '../base/Model.ts';
import { Deferred, type Vow } from '../base/vow.ts';

/** Not built yet: the sounds of the slides. */
export const audioManager = {
  /** Whether the learner must tap before sound can play. */
  prepare: (_presentation: Model): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
