/*
 * Matches playlists to the slides on screen and starts, holds or stops them. `leaveAllBut` has to
 * come before the other slides pause: a playlist still listening to such a timeline would pause
 * with it, though its music may go on over the next slide. `follow` then ties each playlist to its
 * present slide and stops those without one.
 */
import { BaseCollection } from '../base/BaseCollection.ts';
import { events } from '../base/events.ts';
import { extend } from '../base/extend.ts';
import { stripPlayer } from '../base/utils.ts';
import type { Vow } from '../base/vow.ts';
import { AudioPlaylist } from './AudioPlaylist.ts';
import type { PlayerVolume } from './PlayerVolume.ts';
import type { ShownSlide, SlideTime } from './shownSlides.ts';

/** The music over runs of slides. */
export class AudioPlaylists extends BaseCollection<AudioPlaylist> {
  static {
    extend(this, { model: AudioPlaylist });
  }

  followVolume(volume: PlayerVolume): void {
    // Also called once directly, as the playlists would otherwise keep their initial volume until
    // the next change.
    const pass = () => this.invoke('setPlayerVolume', volume.currentVolume());
    volume.on(events.volume.CHANGE_CURRENT, pass);
    pass();
  }

  findPlaylist({ absoluteId }: ShownSlide): AudioPlaylist | undefined {
    const slideId = stripPlayer(absoluteId ?? '');
    return this.find((playlist) => playlist.slideids()?.includes(slideId));
  }

  /** Fetches the music of a slide that the learner goes to, when it doesn't play already. */
  load(slide: ShownSlide): Vow | undefined {
    const playlist = this.findPlaylist(slide);
    return playlist?.isPlaying() ? undefined : playlist?.load();
  }

  /** Any other slide is about to pause for good. */
  leaveAllBut(slides: ShownSlide[]): void {
    const present = slides.map(timeOf);
    for (const playlist of this) {
      if (playlist.timeline && !present.includes(playlist.timeline)) playlist.leave();
    }
  }

  follow(slides: ShownSlide[], heard?: ShownSlide): void {
    // Slides without music share the key undefined, which no playlist asks for. Of two slides with
    // one playlist, the later counts.
    const present = new Map(slides.map((slide) => [this.findPlaylist(slide), slide]));
    // Without a heard slide, or when it has no music, every present playlist waits.
    const onTop = heard && this.findPlaylist(heard);
    for (const playlist of this) {
      const slide = present.get(playlist);
      if (slide) playlist.playWith(timeOf(slide), playlist !== onTop);
      else if (playlist.isPlaying()) playlist.stop();
    }
  }
}

const timeOf = (slide: ShownSlide): SlideTime => slide.getBaseLayer().timeline();
