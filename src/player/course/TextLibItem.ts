import type { TextLink } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { type Accessor, extend } from '../base/extend.ts';

export interface TextLibItem {
  type: Accessor<string>;
  /** The text with its variable references. */
  vartext: Accessor<string>;
  /** Pixels, inside the object. */
  xPos: Accessor<number>;
  yPos: Accessor<number>;
  width: Accessor<number>;
  height: Accessor<number>;
  valign: Accessor<string>;
  linkdata: Accessor<TextLink[] | undefined>;
}

/** A text that follows the course's variables. */
export class TextLibItem extends BaseModel {
  static {
    extend(this, {
      shorthand: ['type', 'vartext', 'xPos', 'yPos', 'width', 'height', 'valign', 'linkdata'],
    });
  }
}
