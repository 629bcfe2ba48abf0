import type { TextItem, VariableText } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessors, extend } from '../../base/extend.ts';

/** Texts that are drawn in advance are kept too, but only these are read from here. */
type PageText = Omit<VariableText, 'type'> & { type: TextItem['type'] } & Required<
    Pick<VariableText, 'xPos' | 'yPos' | 'width' | 'height' | 'valign'>
  >;

const shorthand = [
  'type',
  'vartext',
  'xPos',
  'yPos',
  'width',
  'height',
  'valign',
  'linkdata',
] as const;

export interface TextLibItem extends Accessors<PageText, typeof shorthand> {}

/** A text that follows the course's variables. */
export class TextLibItem extends BaseModel<PageText> {
  static {
    extend(this, {
      shorthand,
    });
  }
}
