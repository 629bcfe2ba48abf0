import type { NamedFill } from '../../../course-data/index.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { toRgba } from '../../base/utils.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';

export interface ExpandingLabelSlideObject {
  colors: Accessor<NamedFill[] | undefined>;
  background: Accessor<NamedFill | undefined>;
}

/** A label that opens from a marker on the slide, to its title and then to its content. */
export class ExpandingLabelSlideObject extends GroupingSlideObject {
  static {
    extend(this, {
      isGroupingContainer: true,
      followsTimeline: false,
      shorthand: ['colors', 'background'],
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
