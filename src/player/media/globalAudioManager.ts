import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import type { AudioClipBase } from './AudioClipBase.ts';
import { AudioLoader } from './AudioLoader.ts';
import { assetManager } from './assetManager.ts';
import { audioManager } from './audioManager.ts';
import type { PlayerVolume } from './PlayerVolume.ts';

interface SoundLibrary {
  get(id: string): { assetId(): number } | undefined;
}

let library: SoundLibrary | undefined;
let volume: PlayerVolume;
let clip: AudioClipBase | undefined;

/** The sound that plays behind a slide, and on when the next one has it too. */
export const globalAudioManager = {
  initialize(globalAudioLib: SoundLibrary, playerVolume: PlayerVolume): void {
    library = globalAudioLib;
    volume = playerVolume;
    pubSub.on(events.slide.HAS_MOUNTED, (_view, slide) => {
      if (slide.isMessageSlide()) return;
      const audioId = slide.get('globalAudioId');
      if (audioId) globalAudioManager.play(audioId);
      else globalAudioManager.stop();
    });
  },

  /** The one that plays, or has played to its end, is left alone. */
  play(audioId: string): void {
    const url = urlOf(audioId);
    if (!url || url === clip?.url) return;
    globalAudioManager.stop();
    clip = audioManager.loadUrl(url).setVolume(volume.currentVolume()).play();
    volume.on(events.volume.CHANGE_CURRENT, followVolume);
  },

  /** Nobody else keeps the music's data: a minute of it takes 23 MB. */
  stop(): void {
    if (!clip) return;
    volume.off(events.volume.CHANGE_CURRENT, followVolume);
    clip.destroy(false);
    clip = undefined;
  },

  /** Gives nothing when that sound plays already. */
  load(audioId: string | undefined): Vow | undefined {
    const url = audioId && urlOf(audioId);
    if (!url) return new Deferred().resolve().promise();
    if (url === clip?.url) return undefined;
    const loader = new AudioLoader({ type: 'audio', url });
    return loader.promise.always(() => loader.teardown());
  },
};

function followVolume(): void {
  clip?.setVolume(volume.currentVolume());
}

function urlOf(audioId: string): string | undefined {
  const assetId = library?.get(audioId)?.assetId();
  return assetId === undefined ? undefined : assetManager.getAssetUrl(assetId);
}
