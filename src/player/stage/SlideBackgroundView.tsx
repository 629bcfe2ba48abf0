/*
 * Draws the background of a slide or a layer as an SVG. The markup first defines a paint under an
 * id made from the model's id, either a gradient or a picture in a pattern, and then fills one
 * rectangle of the full size with it.
 */
import type { Slide } from '../course/slide/Slide.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import { LinearBackgroundGradientView } from '../drawing/LinearBackgroundGradientView.tsx';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  layerModel: Slide | SlideLayer;
  winScale: number;
}

/** The gradient or the picture behind a slide or a layer. */
export class SlideBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideBackground', template: markup });
  }

  /**
   * Both the definition and the rectangle's `url(#…)` take the id from here, so the two can't
   * drift apart. It contains the model's id because such references are looked up in the whole
   * document.
   */
  get patternFillId(): string {
    return `pattern-fill-${this.props.layerModel.id}`;
  }
}

function markup(view: SlideBackgroundView) {
  const { layerModel, winScale } = view.props;
  // Unscaled size. Only the outer SVG is multiplied by winScale: 800 wide at 0.5 becomes 400,
  // while the viewBox stays 800.
  const { width, height } = layerModel.attributes as { width: number; height: number };
  const { patternFillId } = view;
  return (
    <svg
      class="slide-bg"
      width={width * winScale}
      height={height * winScale}
      viewBox={`0 0 ${width} ${height}`}
      aria-hidden
    >
      <defs>
        {layerModel.background()?.type === 'fill' ? (
          <LinearBackgroundGradientView patternFillId={patternFillId} layerModel={layerModel} />
        ) : (
          <pattern id={patternFillId} width={width} height={height} patternUnits="userSpaceOnUse">
            <image width={width} height={height} href={layerModel.backgroundImageUrl()} />
          </pattern>
        )}
      </defs>
      {/* Objects that are to look like the bare slide draw this rectangle again. */}
      <rect
        id={`slide-bg-${layerModel.id}`}
        width={width}
        height={height}
        fill={`url(#${patternFillId})`}
      />
    </svg>
  );
}
