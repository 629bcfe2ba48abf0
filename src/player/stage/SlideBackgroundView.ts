import type { Slide } from '../course/Slide.ts';
import type { SlideLayer } from '../course/SlideLayer.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  layerModel: Slide | SlideLayer;
  winScale: number;
}

/** The gradient or the picture behind a slide or a layer. */
export class SlideBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideBackground' });
  }

  get patternFillId(): string {
    return `pattern-fill-${this.props.layerModel.id}`;
  }
}
