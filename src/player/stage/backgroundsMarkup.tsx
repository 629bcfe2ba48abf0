/*
 * Holds the markup for what lies behind slides, layers and the main window. `BackgroundOf` picks
 * the view by the type of the background, and the other functions draw such views from their
 * props. The view classes are looked up by name in the registry at each drawing, so this module
 * needs them only as types.
 */
import { pxify } from '../base/utils.ts';
import type { Slide } from '../course/Slide.ts';
import type { SlideLayer } from '../course/SlideLayer.ts';
import {
  type LinearBackgroundGradientView,
  stopOf,
} from '../drawing/LinearBackgroundGradientView.ts';
import { assetManager } from '../media/assetManager.ts';
import type { BaseView } from '../view/BaseView.ts';
import { viewClass } from '../view/registry.ts';
import type { SlideBackgroundView } from './SlideBackgroundView.ts';
import type { SlideWindowBackgroundView } from './SlideWindowBackgroundView.ts';
import type { VectorSlideBackgroundView } from './VectorSlideBackgroundView.ts';

interface Behind {
  /** Keeps the background under the name `bg`. */
  view: BaseView;
  model: Slide | SlideLayer;
  winScale: number;
}

/** The background of a slide or of a layer, when it has one. */
export function BackgroundOf({ view, model, winScale }: Behind) {
  const type = model.background()?.type;
  // Without a background nothing is drawn, and no view is kept under `bg`.
  if (!type) return null;
  if (type === 'vector') {
    const VectorSlideBackground = viewClass('views/presentation/VectorSlideBackground');
    return (
      <VectorSlideBackground
        ref={view.ref('bg')}
        model={model}
        isInnard={true}
        winScale={winScale}
      />
    );
  }
  // Every type other than `vector` comes here; `SlideBackground` then tells a gradient from a
  // picture.
  const SlideBackground = viewClass('views/presentation/SlideBackground');
  return <SlideBackground ref={view.ref('bg')} layerModel={model} winScale={winScale} />;
}

/**
 * The view box keeps authored units while the outer size is scaled, so a slide 720 wide at scale
 * 1.5 fills 1080 pixels and the shapes inside need no scaling of their own.
 */
export function SlideBackground(view: SlideBackgroundView) {
  const { layerModel, winScale } = view.props;
  const width = layerModel.get<number>('width');
  const height = layerModel.get<number>('height');
  // The gradient or pattern is defined under this id and the rectangle is filled through it, so
  // both must use the same one, and it has to be unique on the page.
  const { patternFillId } = view;
  const LinearBackgroundGradient = viewClass('views/presentation/LinearBackgroundGradient');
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
          <LinearBackgroundGradient patternFillId={patternFillId} layerModel={layerModel} />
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

export function LinearBackgroundGradient(view: LinearBackgroundGradientView) {
  const { rotation, colors } = view.fill;
  // Turns about the middle, as a gradient is measured by default in fractions of the shape it
  // fills. It runs from left to right at 0 degrees and from top to bottom at 90.
  return (
    <linearGradient id={view.props.patternFillId} gradientTransform={`rotate(${rotation} 0.5 0.5)`}>
      {colors.map((colour, index) => (
        <stop key={index} {...stopOf(colour)} />
      ))}
    </linearGradient>
  );
}

export function VectorSlideBackground(view: VectorSlideBackgroundView) {
  const VectorBackground = viewClass('views/presentation/VectorBackground');
  return (
    <div class="slide-bg">
      <VectorBackground vectorData={view.vectorData} winScale={view.props.winScale} />
    </div>
  );
}

/**
 * The box has the background's own size, without a window scale, and none is passed to the drawing
 * inside. A type other than `swf` or `vector` leaves it empty.
 */
export function SlideWindowBackground(view: SlideWindowBackgroundView) {
  const { bg } = view.props;
  const VectorBackground = viewClass('views/presentation/VectorBackground');
  return (
    <div
      class="slide-window-background"
      style={{ width: pxify(bg.width), height: pxify(bg.height) }}
    >
      {bg.type === 'swf' && (
        <div
          class="slide-window-background-asset"
          style={{
            backgroundImage: `url('${assetManager.getAssetUrl(bg.imagedata.assetId)}')`,
          }}
        />
      )}
      {bg.type === 'vector' && <VectorBackground vectorData={bg.vectorData} />}
    </div>
  );
}
