import type { Background } from '../../../course-data/index.ts';
import { assetManager } from '../../media/assetManager.ts';

/** Empty for a background without a picture. */
export function backgroundImageUrl(background: Background | undefined): string {
  return background && 'imagedata' in background
    ? assetManager.getAssetUrl(background.imagedata.assetId)
    : '';
}
