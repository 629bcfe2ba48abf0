import { stripPlayer } from '../base/utils.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import type { AudioPlaylists } from './AudioPlaylists.ts';
import type { PlayerVolume } from './PlayerVolume.ts';
import type { ShownWindows } from './shownSlides.ts';

let playlists: AudioPlaylists | undefined;

/** The music that plays on over a run of slides. */
export const audioPlaylistManager = {
  initialize(ofCourse: AudioPlaylists, volume: PlayerVolume, windows: ShownWindows): void {
    playlists = ofCourse;
    playlists.followCourse(volume, windows);
  },

  has: (slide: { absoluteId: string | null }): boolean =>
    playlists?.findPlaylist(stripPlayer(slide.absoluteId ?? '')) !== undefined,

  /** Fetches what is to play from this slide on. */
  load(slide: { absoluteId: string | null }): Vow {
    const load = playlists?.load(stripPlayer(slide.absoluteId ?? ''));
    return load ?? new Deferred().resolve().promise();
  },
};
