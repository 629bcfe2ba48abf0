import { BaseCollection } from '../base/BaseCollection.ts';
import { events } from '../base/events.ts';
import { extend } from '../base/extend.ts';
import type { Observable } from '../base/Observable.ts';
import { resolver } from '../base/resolver.ts';
import { prefixWithPlayer } from '../base/utils.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { AudioPlaylist } from './AudioPlaylist.ts';
import type { PlayerVolume } from './PlayerVolume.ts';

/** A slide, as far as its music follows it. */
interface TimedSlide {
  getBaseLayer(): { timeline(): Observable };
}

const { PLAYING, PAUSED, SEEK_START, SEEK_END } = events.timeline;

/** The music over runs of slides. It pauses with the slide that shows, and doesn't mind its seeks. */
export class AudioPlaylists extends BaseCollection<AudioPlaylist> {
  static {
    extend(this, {
      model: AudioPlaylist,
      subscriptions: { [events.slide.STARTED]: 'onSlideStarted' },
    });
  }

  declare private current?: AudioPlaylist;
  declare private timeline?: Observable;
  declare private isSeeking?: boolean;

  followVolume(volume: PlayerVolume): void {
    const pass = () => this.invoke('setPlayerVolume', volume.currentVolume());
    volume.on(events.volume.CHANGE_CURRENT, pass);
    pass();
  }

  findPlaylist(slideId: string): AudioPlaylist | undefined {
    return this.find((playlist) => playlist.slideids().includes(slideId));
  }

  /** Fetches the music of a slide that the learner goes to, when it doesn't play already. */
  load(slideId: string): Vow {
    const playlist = this.findPlaylist(slideId);
    if (playlist && !playlist.isPlaying()) return playlist.load();
    this.unfollow();
    return new Deferred().resolve().promise();
  }

  onSlideStarted(slideId: string): void {
    const playlist = this.findPlaylist(slideId);
    if (playlist !== this.current) {
      this.current?.stop();
      playlist?.play();
    }
    this.current = playlist;
    if (playlist) this.follow(slideId);
  }

  private follow(slideId: string): void {
    this.unfollow();
    const slide = resolver.resolvePath<TimedSlide>(prefixWithPlayer(slideId), { optional: true });
    this.timeline = slide?.getBaseLayer().timeline();
    if (!this.timeline) return;
    this.listenTo(this.timeline, {
      [PLAYING]: () => this.isSeeking || this.current?.resume(),
      [PAUSED]: () => this.isSeeking || this.current?.pause(),
      [SEEK_START]: () => {
        this.isSeeking = true;
      },
      [SEEK_END]: () => {
        this.isSeeking = false;
      },
    });
  }

  private unfollow(): void {
    if (this.timeline) this.stopListening(this.timeline);
    this.timeline = undefined;
    this.isSeeking = false;
  }
}
