import type { AssetRecord } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { throwError } from '../base/errorManager.ts';
import { type Accessor, type Accessors, extend } from '../base/extend.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { resolveAssetUrl } from '../device/courseFiles.ts';
import { detection } from '../device/detection.ts';
import { AudioLoader } from './AudioLoader.ts';
import type { Loader } from './Loader.ts';
import { MediaLoader } from './MediaLoader.ts';
import { VideoLoader } from './VideoLoader.ts';

export type AssetType = 'img' | 'video' | 'audio';

/** The load's read-only side, and the load itself for whoever may have to stop it. */
type AssetLoad = Vow & { dfd: Deferred };

interface AssetAttributes extends Omit<AssetRecord, 'type'> {
  type?: AssetType;
}

const shorthand = ['url', 'type', 'width', 'height', 'mobiledx', 'mobiledy', 'captions'] as const;

export interface Asset extends Accessors<AssetAttributes, typeof shorthand> {
  /** The full address of the file. */
  url: Accessor<string>;
}

const TYPES: Record<string, AssetType> = {
  swf: 'img',
  png: 'img',
  jpg: 'img',
  jpeg: 'img',
  gif: 'img',
  bmp: 'img',
  webp: 'img',
  avif: 'img',
  svg: 'img',
  flv: 'video',
  mov: 'video',
  mp4: 'video',
  avi: 'video',
  mp3: 'audio',
};
const LOADERS = { audio: AudioLoader, video: VideoLoader, img: MediaLoader };

/** A media file of the course. */
export class Asset extends BaseModel<AssetAttributes> {
  static {
    extend(this, {
      shorthand,
    });
  }

  declare private isLoaded: boolean;
  declare private currentLoad?: AssetLoad;
  declare private loader?: Loader;

  override initialize(): void {
    this.isLoaded = false;
    const url = this.get('url') ?? '';
    this.set({ url: resolveAssetUrl(url), type: this.inferType() });
  }

  /** The file's extension. Cameras write it in upper case. */
  ext(): string {
    return (this.get('url') ?? '').split('.').at(-1)?.toLowerCase() ?? '';
  }

  inferType(): AssetType | undefined {
    return TYPES[this.ext()];
  }

  /** No browser shows a file of this old kind; it counts as loaded. */
  isValid(): boolean {
    return this.ext() !== 'swf';
  }

  /** One load at a time, shared by all who ask. For a view the media element itself is needed. */
  load(isForView?: boolean): AssetLoad {
    const underWay = this.currentLoad;
    if (underWay) {
      // That may end it at once.
      if (isForView) this.loader?.hurry();
      return underWay;
    }
    const type = this.type();
    // Decoded sounds may have been dropped since.
    const isReusable =
      this.isLoaded && !isForView && !(type === 'audio' && detection.hasAudioApi());
    if (!type || !this.isValid() || isReusable) return handle(new Deferred().resolve());

    const loader = new LOADERS[type]({ type, url: this.url(), loadForView: isForView });
    this.loader = loader;
    this.currentLoad = handle(loader.dfd);
    const load = this.currentLoad;
    load
      .done(() => {
        this.isLoaded = true;
      })
      // Without a reason the course itself has stopped it. Sounds report for themselves.
      .fail((reason) => reason && type !== 'audio' && report('load', `${reason}, left out`))
      .always(() => {
        loader.teardown();
        this.currentLoad = undefined;
        this.loader = undefined;
      });
    return load;
  }
}

const report = throwError('Asset');

function handle(dfd: Deferred): AssetLoad {
  return Object.assign(dfd.promise(), { dfd });
}
