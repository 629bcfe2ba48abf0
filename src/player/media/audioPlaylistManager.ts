import type { Model } from '../base/Model.ts';
import { Deferred, type Vow } from '../base/vow.ts';

/** Not built yet: the music that plays on over a run of slides. */
export const audioPlaylistManager = {
  /** Will fetch what is to play from this slide on. */
  load: (_slide: Model): Vow => new Deferred().resolve().promise(),
};
