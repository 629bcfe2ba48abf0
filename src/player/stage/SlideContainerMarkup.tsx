/*
 * Lays out the slides of one window from the state of its container view. One scale sizes the
 * outer frame, the box around each slide and the slide itself, while the offsets move the frame as
 * a whole. The slides report back through callbacks to the view when a transition is complete or a
 * slide is to go.
 */
import { pxify } from '../base/utils.ts';
import { detection } from '../device/detection.ts';
import { viewClass } from '../view/registry.ts';
import type { SlideContainerView } from './SlideContainerView.ts';

export function SlideContainer(view: SlideContainerView) {
  const { currentSlide, lightboxed, isMessageWindow } = view.props;
  // Until a place has been found, the offsets count as 0 and the frame stays where the page puts
  // it.
  const { slides, xOff = 0, yOff = 0, origin, overflowHide } = view.state;
  const scale = view.drawingScale;
  // Without a current slide both sizes stay undefined, so the frame gets no fixed size. With one,
  // 800 at a scale of 0.5 gives 400.
  const width = currentSlide && pxify(currentSlide.get<number>('width') * scale);
  const height = currentSlide && pxify(currentSlide.get<number>('height') * scale);
  const Slide = viewClass('views/presentation/Slide');
  const Captions = viewClass('views/player/Captions');
  // This is only the first condition for the loader. It also needs a current slide, a window that
  // is not for messages, and a first load that is over.
  const hasLoaderArea = detection.isMobile || !detection.isClassic;
  return (
    <div
      class="slide-container"
      style={{
        overflow: overflowHide && !detection.isTouchableTheme ? 'hidden' : 'visible',
        transform: `translate(${Math.round(xOff)}px, ${Math.round(yOff)}px)`,
        transformOrigin: origin,
        width,
        height,
      }}
    >
      {slides.map((slide) => (
        <div
          key={slide.absoluteId}
          class="slide-transition-container"
          style={{
            width: pxify(slide.get<number>('width') * scale),
            height: pxify(slide.get<number>('height') * scale),
            overflow: 'hidden',
          }}
        >
          <Slide
            ref={view.ref(slide.absoluteId ?? '')}
            model={slide}
            isMessageWindow={isMessageWindow}
            transitionComplete={() => view.transitionComplete()}
            killSlide={() => view.killSlide(slide)}
            slideContainer={view}
            winScale={scale}
          />
        </div>
      ))}
      {detection.isMobileOrTouchableTheme && <div class="swipe-transition-container" />}
      {lightboxed && !(detection.isClassic && detection.isMobile) && <Captions lightboxed={true} />}
      {hasLoaderArea && currentSlide && !isMessageWindow && !view.firstLoad && (
        <div class="load-container" style={{ ...view.state.loadContainerStyleAttr, width }}>
          <div class="slide-loader">
            <div class="mobile-loader-dot dot1" />
            <div class="mobile-loader-dot dot2" />
            <div class="mobile-loader-dot dot3" />
          </div>
        </div>
      )}
    </div>
  );
}
