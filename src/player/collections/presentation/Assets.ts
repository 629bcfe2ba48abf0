/*
 * Holds `Asset` models and answers questions about their types by asking each asset through
 * `isType`.
 */
import { extend } from '../../helpers/extend.ts';
import { Asset, type AssetType } from '../../models/presentation/Asset.ts';
import { BaseCollection } from '../BaseCollection.ts';

/** The media library of the course. */
export class Assets extends BaseCollection<Asset> {
  static {
    extend(this, { model: Asset });
  }

  /**
   * Stops at the first match; an empty library gives false.
   */
  hasType(type: AssetType): boolean {
    return this.some((asset) => asset.isType(type));
  }

  getVideoCount(): number {
    return this.filter((asset) => asset.isType('video')).length;
  }
}
