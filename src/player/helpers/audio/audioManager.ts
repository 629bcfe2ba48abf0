import type { Presentation } from '../../models/presentation/Presentation.ts';
import { Deferred, type Vow } from '../vow.ts';

/** Not built yet: the sounds of the slides. */
export const audioManager = {
  /** Whether the learner must tap before sound can play. */
  prepare: (_presentation: Presentation): Vow<[boolean]> =>
    new Deferred<[boolean]>().resolve(false).promise(),
};
