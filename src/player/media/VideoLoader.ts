import { Deferred } from '../base/vow.ts';
import type { LoaderOptions } from './MediaLoader.ts';

/** Not built yet: loading of video. It counts as loaded at once. */
export class VideoLoader {
  readonly dfd = new Deferred().resolve();

  // biome-ignore lint/complexity/noUselessConstructor: called like the loader of pictures
  constructor(_options: LoaderOptions) {}

  teardown(): void {}
}
