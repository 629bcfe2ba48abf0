import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { Windows } from './Windows.ts';

export interface Display {
  /** Pixels of the authored slides. */
  width: Accessor<number>;
  height: Accessor<number>;
  windows: Accessor<Windows>;
}

/** The stage: its authored size, and the windows that may open over the main one. */
export class Display extends BaseModel {
  static {
    extend(this, { shorthand: ['width', 'height'], associations: { windows: Windows } });
  }
}
