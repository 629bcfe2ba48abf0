import type { WindowRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';

/** A lightbox or message window of the course. */
export class Window extends BaseModel<WindowRecord> {}
