import type { ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { DrawingView } from './DrawingView.ts';
import { svgManager } from './svgManager.ts';

interface Props extends ViewProps {
  /** Where in the path library the text is. */
  pathLib: string;
  commandsetId: number;
}

/** Draws a text that was laid out in advance: its glyphs, each at its stored position. */
export class VectorTextItemView extends DrawingView<Props> {
  static {
    extendView(this, { displayName: 'VectorTextItem', template: () => <g /> });
  }

  override drawInto(element: Element): () => void {
    const { pathLib, commandsetId } = this.props;
    return svgManager.drawGlyphs(pathLib, commandsetId, element);
  }
}
