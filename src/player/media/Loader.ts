import { Deferred, type Vow } from '../base/vow.ts';
import { detection } from '../device/detection.ts';
import type { AssetType } from './Asset.ts';

export interface LoaderOptions {
  url: string;
  type: AssetType;
  /** Needed on screen now: doesn't wait for its turn. */
  loadForView?: boolean;
}

/** Milliseconds until a failed load is tried once more. */
const RETRY_PAUSE = 250;

/** The last load in the chain. Each one waits for it, so that one medium loads at a time. */
let lastInTurn: Vow = new Deferred().resolve().promise();

/** Loads one medium, once. What the slide on screen needs comes at once, all else in turn. */
export abstract class Loader {
  /** May be failed from outside, which stops the load. */
  readonly dfd = new Deferred();
  readonly promise = this.dfd.promise();
  private hasStartedLoading = false;
  private hasFailed = false;

  constructor(protected readonly options: LoaderOptions) {
    // What comes at once has its place in the chain too: the neighbours of a slide wait for it.
    this.queueLoad();
    if (options.loadForView) this.hurry();
  }

  /** Starts the load, when that has not happened yet. */
  load(): Vow {
    if (!this.hasStartedLoading && this.promise.state() === 'pending') {
      this.hasStartedLoading = true;
      this.start();
    }
    return this.promise;
  }

  /** The slide on screen needs it. Only sound and film of iOS load one at a time even then. */
  hurry(): void {
    if (!detection.isIOS() || this.options.type === 'img') this.load();
  }

  /** Lets go of what the load holds. */
  abstract teardown(): void;
  protected abstract start(): void;

  /** The element has reported an error: a fresh one gets another try. */
  protected onFailure(): void {
    if (this.hasFailed) {
      this.dfd.reject(`Could not load media ${this.options.url}`);
      return;
    }
    this.hasFailed = true;
    setTimeout(() => {
      this.teardown();
      if (this.promise.state() === 'pending') this.start();
    }, RETRY_PAUSE);
  }

  private queueLoad(): void {
    const before = lastInTurn;
    lastInTurn = this.promise;
    before.always(() => this.load());
  }
}
