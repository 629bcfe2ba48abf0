import { Deferred, type Vow } from '../base/vow.ts';
import type { AssetType } from './Asset.ts';

export interface LoaderOptions {
  url: string;
  type: AssetType;
  /** Needed on screen now: doesn't wait for its turn. */
  loadForView?: boolean;
  /** How many failed loads are tried again. */
  retries?: number;
  /** Milliseconds before that. */
  retryTimeout?: number;
}

/** The last load in the chain. Each one waits for it, so that one medium loads at a time. */
let lastInTurn: Vow = new Deferred().resolve().promise();

/** Loads one picture into an element of its own, and tries once more when that fails. */
export class MediaLoader {
  readonly dfd = new Deferred();
  readonly promise = this.dfd.promise();
  private readonly options: Required<LoaderOptions>;
  private el?: HTMLImageElement;
  private failuresCount = 0;

  constructor(options: LoaderOptions) {
    this.options = { loadForView: false, retries: 1, retryTimeout: 250, ...definedOnly(options) };
    if (this.options.loadForView) this.load();
    else this.queueLoad();
  }

  load(): Vow {
    if (!this.el && this.promise.state() === 'pending') this.loadElement();
    return this.promise;
  }

  teardown(): void {
    if (!this.el) return;
    this.el.onload = null;
    this.el.onerror = null;
    // Ends the load. Chromium keeps pictures for ever whose attribute is removed instead.
    this.el.src = '';
    this.el = undefined;
  }

  private queueLoad(): void {
    const before = lastInTurn;
    lastInTurn = this.promise;
    before.always(() => this.load());
  }

  private loadElement(): void {
    this.el = new Image();
    this.el.onload = () => this.dfd.resolve();
    this.el.onerror = () => this.onError();
    this.el.src = this.options.url;
  }

  private onError(): void {
    const { retries, retryTimeout, url } = this.options;
    if (this.failuresCount >= retries) {
      this.dfd.reject(`Could not load media ${url}`);
      return;
    }
    this.failuresCount += 1;
    setTimeout(() => {
      this.teardown();
      this.load();
    }, retryTimeout);
  }
}

function definedOnly(options: LoaderOptions): LoaderOptions {
  return Object.fromEntries(
    Object.entries(options).filter(([, value]) => value !== undefined),
  ) as unknown as LoaderOptions;
}
