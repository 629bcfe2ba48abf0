import type { DisplayRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { Windows } from './Windows.ts';

const shorthand = ['width', 'height'] as const;
const associations = { windows: Windows };

export interface Display
  extends Accessors<DisplayRecord, typeof shorthand>,
    Children<typeof associations> {}

/** The stage: its authored size, and the windows that may open over the main one. */
export class Display extends BaseModel<DisplayRecord, typeof associations> {
  static {
    extend(this, { shorthand, associations });
  }
}
