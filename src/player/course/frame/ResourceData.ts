/*
 * Models the author's resources as a description with its own accessor and a nested collection of
 * entries.
 */
import type { FrameRecord } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';

const shorthand = ['description'] as const;
const associations = { resources: BaseCollection };

/**
 * Types both kinds of accessor, description() and resources(); the two constants above must list
 * the same names that extend receives.
 */
export interface ResourceData
  extends Accessors<NonNullable<FrameRecord['resourceData']>, typeof shorthand>,
    Children<typeof associations> {}

/** The links and files that the author offers beside the slides. */
export class ResourceData extends BaseModel<
  NonNullable<FrameRecord['resourceData']>,
  typeof associations
> {
  static {
    extend(this, { shorthand, associations });
  }
}
