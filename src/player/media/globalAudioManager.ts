import { Deferred, type Vow } from '../base/vow.ts';

/** Not built yet: the sound that plays behind a slide, and on when the next one has it too. */
export const globalAudioManager = {
  /** Will fetch the sound. Gives nothing when it plays already. */
  load: (_audioId: string | undefined): Vow | undefined => new Deferred().resolve().promise(),
};
