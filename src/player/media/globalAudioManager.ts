import { events } from '../base/events.ts';
import type { Vow } from '../base/vow.ts';
import type { AudioClipBase } from './AudioClipBase.ts';
import { AudioLoader } from './AudioLoader.ts';
import { assetManager } from './assetManager.ts';
import { audioManager } from './audioManager.ts';
import type { PlayerVolume } from './PlayerVolume.ts';
import { hasTune, type ShownSlide } from './shownSlides.ts';

export interface SoundLibrary {
  get(id: string): { assetId(): number } | undefined;
}

interface Tune {
  clip: AudioClipBase;
  isOver: boolean;
  /** A window above has brought another one. */
  isWaiting: boolean;
}

let library: SoundLibrary | undefined;
let volume: PlayerVolume;
/** By their address. */
const tunes = new Map<string, Tune>();

/** The sound that plays behind a slide, and on when the next one has it too. */
export const globalAudioManager = {
  initialize(ofCourse: SoundLibrary, playerVolume: PlayerVolume): void {
    library = ofCourse;
    volume = playerVolume;
    tunes.clear();
    volume.on(events.volume.CHANGE_CURRENT, () => {
      for (const { clip } of tunes.values()) clip.setVolume(volume.currentVolume());
    });
  },

  /** Gives nothing when there is no such sound, or it is there already. */
  load(audioId: string | undefined): Vow | undefined {
    const url = urlOf(audioId);
    if (!url || tunes.has(url)) return undefined;
    const loader = new AudioLoader({ type: 'audio', url });
    return loader.promise.always(() => loader.teardown());
  },

  follow(slides: ShownSlide[], heard?: ShownSlide): void {
    const urls = slides.map(tuneOf);
    const wanted = heard && tuneOf(heard);
    for (const [url, tune] of tunes) {
      if (!urls.includes(url)) end(url, tune);
      else if (url !== wanted) wait(tune);
    }
    const present = wanted && tunes.get(wanted);
    if (present) goOn(present);
    else if (wanted) begin(wanted);
  },
};

function begin(url: string): void {
  const clip = audioManager.loadUrl(url).setVolume(volume.currentVolume()).play();
  const tune = { clip, isOver: false, isWaiting: false };
  clip.on(events.audioClip.ENDED, () => {
    tune.isOver = true;
  });
  tunes.set(url, tune);
}

function wait(tune: Tune): void {
  tune.isWaiting = true;
  tune.clip.pause();
}

/** One that plays, or has played to its end, is left alone. */
function goOn(tune: Tune): void {
  if (tune.isWaiting && !tune.isOver) tune.clip.play();
  tune.isWaiting = false;
}

/** Nobody else keeps the music's data: a minute of it takes 23 MB. */
function end(url: string, { clip }: Tune): void {
  clip.destroy(false);
  tunes.delete(url);
}

function tuneOf(slide: ShownSlide): string | undefined {
  return hasTune(slide) ? urlOf(slide.get('globalAudioId')) : undefined;
}

function urlOf(audioId = ''): string | undefined {
  const assetId = library?.get(audioId)?.assetId();
  return assetId === undefined ? undefined : assetManager.getAssetUrl(assetId);
}
