import type { Slide } from '../course/slide/Slide.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import type { BaseView } from '../view/BaseView.ts';
import { SlideBackgroundView } from './SlideBackgroundView.tsx';
import { VectorSlideBackgroundView } from './VectorSlideBackgroundView.tsx';

interface Behind {
  /** Keeps the background under the name `bg`. */
  view: BaseView;
  model: Slide | SlideLayer;
  winScale: number;
}

/** The background of a slide or of a layer, when it has one. */
export function BackgroundOf({ view, model, winScale }: Behind) {
  const type = model.background()?.type;
  if (!type) return null;
  if (type === 'vector') {
    return (
      <VectorSlideBackgroundView
        ref={view.ref('bg')}
        model={model}
        isInnard={true}
        winScale={winScale}
      />
    );
  }
  return <SlideBackgroundView ref={view.ref('bg')} layerModel={model} winScale={winScale} />;
}
