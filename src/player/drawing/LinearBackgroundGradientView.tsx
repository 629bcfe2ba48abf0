/*
 * Renders an SVG linear gradient under the id by which a shape refers to it. The fill comes from
 * the props or else from the layer's background, and its rotation and colour stops become the
 * element's attributes.
 */
import type { Background, ColourStop, Fill } from '../../course-data/index.ts';
import type { BaseModel } from '../base/BaseModel.ts';
import { fix, opacify, rgbify } from '../base/utils.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  patternFillId: string;
  /** Has a background with the fill, unless one is given. */
  layerModel?: BaseModel<{ background?: Background }>;
  fill?: Fill;
}

/** Defines a gradient that an SVG shape can be filled with. */
export class LinearBackgroundGradientView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'LinearBackgroundGradient', template: markup });
  }

  get fill(): Fill {
    const { fill, layerModel } = this.props;
    const background = layerModel?.get('background') as { fill: Fill };
    // Without a fill of its own the view needs a layer model with a background, or this read
    // throws.
    return fill ?? background.fill;
  }
}

/**
 * Stops are stored from 0 to 255: 51 becomes 20%, 255 becomes 100%.
 */
const stopOf = ({ stop, rgb, alpha }: ColourStop) => ({
  offset: `${fix((stop / 255) * 100)}%`,
  'stop-color': rgbify(rgb),
  'stop-opacity': opacify(alpha),
});

function markup(view: LinearBackgroundGradientView) {
  const { rotation, colors } = view.fill;
  // The gradient turns about 0.5 0.5, the middle of the shape's bounding box.
  return (
    <linearGradient id={view.props.patternFillId} gradientTransform={`rotate(${rotation} 0.5 0.5)`}>
      {colors.map((colour, index) => (
        <stop key={index} {...stopOf(colour)} />
      ))}
    </linearGradient>
  );
}
