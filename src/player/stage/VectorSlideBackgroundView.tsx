/*
 * Wraps the vector drawing of a model's background in a `slide-bg` element and passes the window
 * scale on to it.
 */
import type { Background, VectorDrawing } from '../../course-data/index.ts';
import type { BaseModel } from '../base/BaseModel.ts';
import { drawingOf } from '../course/objects/drawable.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { VectorBackgroundView } from './VectorBackgroundView.tsx';

interface Props extends ViewProps {
  model: BaseModel<{ background?: Background }>;
  /** The model has a view of its own. */
  isInnard: true;
  winScale: number;
}

/** The drawing behind a slide, a layer or an object. */
export class VectorSlideBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'VectorSlideBackground', template: markup });
  }

  /**
   * Read from the model at each drawing. The cast checks nothing, so this view is meant only for a
   * model whose background is a vector drawing.
   */
  get vectorData() {
    return drawingOf(this.props.model.get('background')) as VectorDrawing;
  }
}

function markup(view: VectorSlideBackgroundView) {
  return (
    <div class="slide-bg">
      <VectorBackgroundView vectorData={view.vectorData} winScale={view.props.winScale} />
    </div>
  );
}
