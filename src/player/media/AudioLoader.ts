import type { AudioClipBase } from './AudioClipBase.ts';
import { audioManager } from './audioManager.ts';
import { Loader } from './Loader.ts';

/** Loads a sound ahead: its decoded data, or its element, stay for whoever plays it. */
export class AudioLoader extends Loader {
  declare private clip?: AudioClipBase;

  teardown(): void {
    this.clip?.destroy(true);
    this.clip = undefined;
  }

  protected start(): void {
    this.clip = audioManager.loadUrl(this.options.url);
    this.clip.dfd.done(this.dfd.resolve).fail(this.dfd.reject);
  }
}
