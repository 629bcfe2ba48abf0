import { Deferred, type Vow } from '../base/vow.ts';
import type { Presentation } from '../course/Presentation.ts';

/** Not built yet: the sounds of the slides. */
export const audioManager = {
  /** Whether the learner must tap before sound can play. */
  prepare: (_presentation: Presentation): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
