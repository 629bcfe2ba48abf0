import { DataWatch } from './DataWatch.ts';
import { Loader } from './Loader.ts';
import { videoManager } from './videoManager.ts';

/**
 * Loads a video ahead, in an element that waits in the pool: the next player takes that one. When
 * all are in use there is nothing to load into, and the player will load the video itself.
 */
export class VideoLoader extends Loader {
  declare private el?: HTMLVideoElement;
  declare private watch?: DataWatch;
  declare private handlers?: Record<string, () => void>;

  /** The element belongs to the pool. */
  teardown(): void {
    this.watch?.stop();
    for (const [name, handler] of Object.entries(this.handlers ?? {})) {
      this.el?.removeEventListener(name, handler);
    }
    // Stopped from outside: what nobody waits for is not to slow down the rest.
    if (this.el && this.promise.state() === 'rejected')
      videoManager.endLoad(this.el, this.options.url);
    this.el = undefined;
  }

  protected start(): void {
    const el = videoManager.nextInPen();
    if (!el) {
      this.dfd.resolve();
      return;
    }
    const watch = new DataWatch(() => this.dfd.reject(`No data of media ${this.options.url}`));
    // Another loader may use the element too. Its next video settles both: neither waits for an
    // address that is gone.
    this.handlers = {
      canplay: this.dfd.resolve,
      error: () => this.onFailure(),
      progress: watch.onData,
    };
    this.el = el;
    this.watch = watch;
    el.src = this.options.url;
    for (const [name, handler] of Object.entries(this.handlers)) el.addEventListener(name, handler);
    el.load();
  }
}
