import { Deferred, type Vow } from '../base/vow.ts';
import type { Slide } from '../course/Slide.ts';

/** Not built yet: the music that plays on over a run of slides. */
export const audioPlaylistManager = {
  /** Will fetch what is to play from this slide on. */
  load: (_slide: Slide): Vow => new Deferred().resolve().promise(),
};
