/*
 * Renders an empty element and has the SVG manager put a drawing of the path library into it.
 */
import type { VectorDrawing } from '../../course-data/index.ts';
import { DrawingView } from '../drawing/DrawingView.ts';
import { svgManager } from '../drawing/svgManager.ts';
import type { ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  vectorData: VectorDrawing;
  winScale?: number;
}

/** A drawing of the path library that lies behind something else. */
export class VectorBackgroundView extends DrawingView<Props> {
  static {
    extendView(this, { displayName: 'VectorBackground', template: () => <div /> });
  }

  /**
   * The edges become a position and a size: left 10 and right 110 give a `fullX` of 10 and a
   * `fullWidth` of 100. Without a `winScale` the drawing keeps its authored size.
   */
  override drawInto(element: Element): () => void {
    const { vectorData, model, winScale = 1 } = this.props;
    const { left, top, right, bottom, pr } = vectorData;
    const bounds = {
      fullX: left,
      fullY: top,
      fullWidth: right - left,
      fullHeight: bottom - top,
      strokewidth: 0,
    };
    const drawing = { libId: pr.l, commandsetId: pr.i, bounds, winScale, model };
    return svgManager.getSvgNode(drawing, element);
  }
}
