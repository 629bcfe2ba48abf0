import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { Vow } from '../base/vow.ts';
import type { AudioPlaylists } from './AudioPlaylists.ts';
import { globalAudioManager, type SoundLibrary } from './globalAudioManager.ts';
import type { PlayerVolume } from './PlayerVolume.ts';
import { hasTune, type ShownSlide, type ShownWindows, shownSlides } from './shownSlides.ts';

interface CourseMusic {
  audioplaylists(): AudioPlaylists;
  globalaudiolib(): SoundLibrary;
}

interface Follower {
  /** `heard`: the one of these slides whose music plays. That of the others waits. */
  follow(slides: ShownSlide[], heard?: ShownSlide): void;
}

let playlists: AudioPlaylists | undefined;

/**
 * The music behind the slides: a sound that a slide names, or a list over a run of slides. A window
 * over the slide leaves that slide's music alone, or brings its own for as long as it is open.
 */
export const music = {
  initialize(course: CourseMusic, volume: PlayerVolume, windows: ShownWindows): void {
    const lists = course.audioplaylists();
    playlists = lists;
    lists.followVolume(volume);
    globalAudioManager.initialize(course.globalaudiolib(), volume);
    const lead = (follower: Follower) => {
      const slides = shownSlides(windows);
      const heard = slides.findLast((slide) => hasTune(slide) || lists.findPlaylist(slide));
      follower.follow(slides, heard);
    };
    pubSub.on({
      [events.slide.HAS_MOUNTED]: () => {
        lists.leaveAllBut(shownSlides(windows));
        lead(globalAudioManager);
      },
      [events.window.CLOSED]: () => lead(globalAudioManager),
      // A list goes by the timeline of its slide, and so waits for that.
      [events.slide.STARTED]: () => lead(lists),
    });
  },

  /** Fetches what is to play from this slide on. */
  load(slide: ShownSlide): Vow[] {
    const loads = [playlists?.load(slide), globalAudioManager.load(slide.get('globalAudioId'))];
    return loads.filter((load) => load !== undefined);
  },
};
