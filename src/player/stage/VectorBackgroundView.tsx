import type { VectorDrawing } from '../../course-data/index.ts';
import { svgManager } from '../drawing/svgManager.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import type { ComponentChildren } from '../view/view.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  vectorData: VectorDrawing;
  winScale?: number;
}

/** A drawing of the path library that lies behind something else. */
export class VectorBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'VectorBackground' });
  }

  override template(): ComponentChildren {
    const { left, top, right, bottom, pr } = this.props.vectorData;
    const bounds = {
      fullX: left,
      fullY: top,
      fullWidth: right - left,
      fullHeight: bottom - top,
      strokewidth: 0,
    };
    return svgManager.getSvgNode({ libId: pr.l, commandsetId: pr.i, bounds }, this);
  }
}
