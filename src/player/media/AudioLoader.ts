import type { AudioClipBase } from './AudioClipBase.ts';
import { audioManager } from './audioManager.ts';
import { Loader } from './Loader.ts';

/** Milliseconds for which the slide on screen waits for a sound that has failed. */
const PATIENCE = 2000;

/** Loads a sound ahead: its decoded data, or its element, stay for whoever plays it. */
export class AudioLoader extends Loader {
  declare private clip?: AudioClipBase;

  teardown(): void {
    this.clip?.destroy(true);
    this.clip = undefined;
  }

  protected start(): void {
    const clip = audioManager.loadUrl(this.options.url);
    this.clip = clip;
    // A sound that is there already ends the load, and whoever waits for it lets go of the clip.
    clip.dfd.done(this.dfd.resolve).fail(this.dfd.reject);
    // It joins the slide when it comes.
    clip.failed.done((when) => {
      const rest = this.options.loadForView ? when + PATIENCE - performance.now() : 0;
      setTimeout(() => this.dfd.reject('it is late'), rest);
    });
  }
}
