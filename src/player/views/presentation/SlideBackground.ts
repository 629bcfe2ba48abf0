/*
 * Names the fill pattern of a slide's or a layer's background.
 */
import { extendView } from '../../helpers/viewOverride.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import type { SlideLayer } from '../../models/presentation/SlideLayer.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';

interface Props extends ViewProps {
  layerModel: Slide | SlideLayer;
  winScale: number;
}

/** The gradient or the picture behind a slide or a layer. */
export class SlideBackground extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideBackground' });
  }

  /**
   * Built from the model's id, so a layer "a1" gives `pattern-fill-a1`, and two backgrounds of one
   * model would share the name.
   */
  get patternFillId(): string {
    return `pattern-fill-${this.props.layerModel.id}`;
  }
}
