import { DataWatch } from './DataWatch.ts';
import { Loader } from './Loader.ts';

/** Loads one picture into an element of its own, and tries once more when that fails. */
export class MediaLoader extends Loader {
  declare private el?: HTMLImageElement;
  declare private watch?: DataWatch;

  teardown(): void {
    this.watch?.stop();
    if (!this.el) return;
    this.el.onload = null;
    this.el.onerror = null;
    // Ends the load. Chromium keeps pictures for ever whose attribute is removed instead.
    this.el.src = '';
    this.el = undefined;
  }

  protected start(): void {
    const { url } = this.options;
    this.el = new Image();
    this.el.onload = () => this.dfd.resolve();
    this.el.onerror = () => this.onFailure();
    this.el.src = url;
    // A picture doesn't tell how it comes along. It goes on loading where the slide shows it.
    this.watch = new DataWatch(() => this.dfd.reject(`No data of media ${url}`));
    // One that the browser still has is there at once. Its event would come frames later.
    if (this.el.complete && this.el.naturalWidth > 0) this.dfd.resolve();
  }
}
