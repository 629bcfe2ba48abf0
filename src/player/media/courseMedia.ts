import type { AssetType } from './Asset.ts';
import type { Assets } from './Assets.ts';

/** What the media services ask of the course before it starts. */
export interface CourseMedia {
  assets: Assets;
  /** The media of the first slide; nothing when that isn't known. */
  firstSlideAssets(): readonly (number | string)[] | undefined;
}

/** Whether the first slide has such a medium. One that isn't known may have. */
export function startsWith(type: AssetType, { assets, firstSlideAssets }: CourseMedia): boolean {
  return firstSlideAssets()?.some((id) => assets.get(id)?.isType(type)) ?? true;
}
