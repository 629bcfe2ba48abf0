/*
 * Draws a slide: its background, then its layers in the order of the model, then an empty
 * container on top that the view reaches as `contentArea`. The layers get the slide's unscaled
 * size together with winScale and do the multiplication themselves. A slide inside a slide frame
 * is also centred in it.
 */
import { pxify } from '../base/utils.ts';
import { detection } from '../device/detection.ts';
import { viewClass } from '../view/registry.ts';
import { BackgroundOf } from './backgroundsMarkup.tsx';
import type { SlideView } from './SlideView.ts';

export function Slide(view: SlideView) {
  const { model, winScale, slideFrame } = view.props;
  // Kept in slide pixels, because the layers and placeInFrame both apply the scale later.
  const width = model.get<number>('width');
  const height = model.get<number>('height');
  const SlideLayer = viewClass('views/presentation/SlideLayer');
  return (
    <div
      class={`slide cs-${model.id?.replaceAll('_', '-')}`}
      style={{
        zIndex: view.state.transitionDepth,
        width: pxify(width * winScale),
        height: pxify(height * winScale),
        ...placeInFrame(view, width, height),
      }}
      onMouseDownCapture={view.onPress}
      onTouchStartCapture={view.onTouch}
      onContextMenu={(event: Event) => event.preventDefault()}
    >
      <BackgroundOf view={view} model={model} winScale={winScale} />
      <div class="zoom-bg-container" />
      {model.slideLayers().map((layer, index) => (
        <SlideLayer
          key={layer.id ?? index}
          ref={view.ref(`layer${index}`)}
          model={layer}
          slideFrame={slideFrame}
          winScale={winScale}
          width={width}
          height={height}
        />
      ))}
      <div
        ref={view.ref('contentArea')}
        class={`slide-top-container ${slideFrame ? '' : 'slide-top-container-main'}`}
      />
      {!detection.isMobileOrTouchableTheme && <div class="slide-text-fix" />}
    </div>
  );
}

/** In the middle of the slide frame that shows it. */
function placeInFrame({ props }: SlideView, width: number, height: number) {
  // Outside a frame the result is undefined, and spreading that into the style adds nothing.
  const frame = props.slideFrame?.props.model;
  if (!frame) return undefined;
  // Half of the spare room, then scaled: a frame of 400 around a slide of 300 at a scale of 2
  // gives 100. A slide larger than its frame gets 0 and starts at the edge, not at a negative
  // offset.
  const inset = (outer: number, inner: number) =>
    pxify((Math.max(0, outer - inner) / 2) * props.winScale);
  return {
    top: inset(frame.get('height'), height),
    left: inset(frame.get('width'), width),
  };
}
