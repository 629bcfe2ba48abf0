/*
 * Holds the course's media as Asset models and answers by type, which an asset takes from its file
 * extension, whether and how many there are.
 */
import { BaseCollection } from '../base/BaseCollection.ts';
import { extend } from '../base/extend.ts';
import { Asset, type AssetType } from './Asset.ts';

/** The media library of the course. */
export class Assets extends BaseCollection<Asset> {
  static {
    extend(this, { model: Asset });
  }

  hasType(type: AssetType): boolean {
    return this.some((asset) => asset.isType(type));
  }

  getVideoCount(): number {
    return this.filter((asset) => asset.isType('video')).length;
  }
}
