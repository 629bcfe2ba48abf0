import type { AnimationRecord } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';

/** An animation of an object or layer. Not built yet: it keeps its record. */
export class Animation extends BaseModel<AnimationRecord> {}
