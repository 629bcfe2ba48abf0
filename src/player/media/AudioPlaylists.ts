import { BaseCollection } from '../base/BaseCollection.ts';
import { events } from '../base/events.ts';
import { extend } from '../base/extend.ts';
import { stripPlayer } from '../base/utils.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { AudioPlaylist } from './AudioPlaylist.ts';
import type { PlayerVolume } from './PlayerVolume.ts';
import {
  hasTune,
  type ShownSlide,
  type ShownWindows,
  type SlideTime,
  shownSlides,
} from './shownSlides.ts';

/**
 * The music over runs of slides. A window over the slide leaves that slide's music alone, or brings
 * its own for as long as it is open.
 */
export class AudioPlaylists extends BaseCollection<AudioPlaylist> {
  static {
    extend(this, {
      model: AudioPlaylist,
      subscriptions: {
        [events.slide.HAS_MOUNTED]: 'onSlideMounted',
        [events.slide.STARTED]: 'onSlideStarted',
      },
    });
  }

  declare private windows?: ShownWindows;

  followCourse(volume: PlayerVolume, windows: ShownWindows): void {
    this.windows = windows;
    const pass = () => this.invoke('setPlayerVolume', volume.currentVolume());
    volume.on(events.volume.CHANGE_CURRENT, pass);
    pass();
  }

  findPlaylist(slideId: string): AudioPlaylist | undefined {
    return this.find((playlist) => playlist.slideids()?.includes(slideId));
  }

  /** Fetches the music of a slide that the learner goes to, when it doesn't play already. */
  load(slideId: string): Vow {
    const playlist = this.findPlaylist(slideId);
    if (playlist && !playlist.isPlaying()) return playlist.load();
    return new Deferred().resolve().promise();
  }

  /** The slide before is about to pause for good. */
  onSlideMounted(): void {
    const present = this.shown().map(timeOf);
    for (const playlist of this) {
      if (playlist.timeline && !present.includes(playlist.timeline)) playlist.leave();
    }
  }

  onSlideStarted(): void {
    const slides = new Map<AudioPlaylist, ShownSlide>();
    let onTop: AudioPlaylist | undefined;
    for (const slide of this.shown()) {
      const playlist = this.findPlaylist(stripPlayer(slide.absoluteId ?? ''));
      if (playlist) slides.set(playlist, slide);
      if (playlist || hasTune(slide)) onTop = playlist;
    }
    for (const playlist of this) {
      const slide = slides.get(playlist);
      if (slide) playlist.playWith(timeOf(slide), playlist !== onTop);
      else if (playlist.isPlaying()) playlist.stop();
    }
  }

  private shown(): ShownSlide[] {
    return this.windows ? shownSlides(this.windows) : [];
  }
}

const timeOf = (slide: ShownSlide): SlideTime => slide.getBaseLayer().timeline();
