import type { NamedFill, SlideObjectOf } from '../../../course-data/index.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { toRgba } from '../../base/utils.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';

interface LabelAttributes extends Omit<SlideObjectOf<'expandinglabel'>, 'background'> {
  /** The colour of that name. */
  background?: NamedFill;
}

const shorthand = ['colors', 'background'] as const;

export interface ExpandingLabelSlideObject extends Accessors<LabelAttributes, typeof shorthand> {}

/** A label that opens from a marker on the slide, to its title and then to its content. */
export class ExpandingLabelSlideObject extends GroupingSlideObject {
  static {
    extend(this, {
      isGroupingContainer: true,
      followsTimeline: false,
      shorthand,
    });
  }

  /** As text for a style; nothing for a label without a border. */
  declare borderColor?: string;

  override initialize(): void {
    this.addVariable({ kind: 'variable', name: '_expanded', type: 'boolean', value: false });
    const colours = new Map(this.colors()?.map((colour) => [colour.name, colour]));
    const [border] = colours.get('border')?.fill.colors ?? [];
    if (border) this.borderColor = toRgba(border.rgb, border.alpha);
    if (colours.has('bg')) this.background(colours.get('bg'));
  }
}
