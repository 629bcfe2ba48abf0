/*
 * Draws the two kinds of window that lie over the main one: the lightbox and the message window.
 * Each function reads the props, state and measures of its view and hands clicks back to it,
 * keeping nothing itself. Both put the slide container under the ref "slideContainer", through
 * which the view later reaches it to draw slides.
 */
import { detection } from '../../device/detection.ts';
import { viewClass } from '../../view/registry.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import type { LightBoxView } from './LightBoxView.ts';
import type { MessageWindowView } from './MessageWindowView.ts';

/**
 * The close button at the end floats outside the lightbox box and is drawn on every device, out of
 * the tab order. Controls adds another one inside the box on mobile.
 */
export function LightBox(view: LightBoxView) {
  const { hasControls } = view.props;
  const { caption, currentSlide } = view.state;
  // These classes are looked up by name at each drawing rather than imported, so the names have to
  // match those in the registry.
  const PresentationOverlay = viewClass('views/presentation/PresentationOverlay');
  const SlideContainer = viewClass('views/presentation/SlideContainer');
  const Icon = viewClass('views/player/Icon');
  // Only a window with neither controls nor a caption gets the class: hasControls false with a
  // caption gives none, and so does hasControls true without one.
  const plain = hasControls || caption ? '' : 'lightbox-no-controls';
  // Needs both conditions, so a mobile device does not get this class even when detection calls it
  // classic.
  const size = detection.isClassic && !detection.isMobile ? 'lightbox-own-size' : '';
  return (
    <div
      class="mobile-lightbox"
      role="dialog"
      aria-modal="true"
      aria-label={currentSlide?.get('title')}
      tabIndex={-1}
    >
      <PresentationOverlay />
      <div class={`lightbox wn-${view.getId()} ${plain} ${size}`} data-window-id={view.getId()}>
        <SlideContainer
          ref={view.ref('slideContainer')}
          currentSlide={currentSlide}
          windowId={view.getId()}
          scale={view.slideScale}
          lightboxed={true}
          lightbox={view}
          hasControls={hasControls}
          getWrapperDimensions={() => view.getWrapperDimensions()}
          onPinchZoom={() => view.positionControls()}
        />
        <Controls view={view} />
      </div>
      <button
        type="button"
        class="lightbox-close-btn lightbox-close-btn-floating btn-unstyled"
        aria-label={stringTabler.getString('close')}
        tabIndex={-1}
        onClick={() => view.close()}
      >
        {detection.isMobile ? <Icon type="close" /> : <Icon templateName="CloseIconMobile" />}
      </button>
    </div>
  );
}

/**
 * The pane is drawn even when all its parts are absent. The mobile close button stays in the page
 * and is hidden by a class while showCloseBtn is false, whereas the caption and slide actions are
 * left out altogether.
 */
function Controls({ view }: { view: LightBoxView }) {
  const { hasControls, isRtl } = view.props;
  const { caption, currentSlide, showCloseBtn } = view.state;
  const Icon = viewClass('views/player/Icon');
  const CaptionBtn = viewClass('views/player/CaptionBtn');
  const SlideRelatedActions = viewClass('views/player/SlideRelatedActions');
  return (
    <div class="option-pane">
      <div class="slide-controls">
        {detection.isMobile && (
          <button
            type="button"
            class={`lightbox-close-btn btn-unstyled ${showCloseBtn ? '' : 'hidden'}`}
            onClick={() => view.close()}
          >
            <span class="btn-icon">
              <Icon type="close" />
            </span>
          </button>
        )}
        {caption && (
          <div class="caption-controls inflexible">
            <CaptionBtn />
          </div>
        )}
        {hasControls && (
          <SlideRelatedActions currentSlide={currentSlide} lightboxed={true} isRtl={isRtl} />
        )}
      </div>
    </div>
  );
}

/**
 * The dialog is labelled through the fixed ids of its heading and text, so an id and the aria
 * attribute that points to it must change together. The title goes in as HTML, while the message
 * text is a normal child and is escaped. The container gets its questions about scaling and type
 * as functions, so it has the answer of the moment it asks.
 */
export function MessageWindow(view: MessageWindowView) {
  const { model } = view.props;
  const { currentSlide, messageWindowText, shrink } = view.state;
  // The window's size in pixels before shrinking; shrink is applied on top as a CSS scale, so 400
  // wide at 0.5 appears 200 wide.
  const { width, height } = view.size;
  // A window that fills the page gets no inline size or scale, and its slide starts at the left
  // edge. Otherwise the slide is centred by half the difference: a window of 500 and a model of
  // 400 give 50px, and a wider model gives a negative offset.
  const fillsPage = view.fillsPage();
  const SlideContainer = viewClass('views/presentation/SlideContainer');
  return (
    <div>
      <div class="overlay overlay-message" />
      <div
        class={`message-window ${view.windowType()} cs-window ${fillsPage ? 'fills-page' : ''}`}
        style={
          fillsPage
            ? undefined
            : { width: `${width}px`, height: `${height}px`, scale: String(shrink) }
        }
        data-window-id={view.getId()}
        role="alertdialog"
        aria-modal="true"
        aria-labelledby="message-window-heading"
        aria-describedby="message-window-text"
        tabIndex={-1}
      >
        <div class="message-window-header">
          <h1
            id="message-window-heading"
            class="message-window-heading"
            // The author's title is markup.
            dangerouslySetInnerHTML={{ __html: currentSlide?.get('title') ?? '' }}
          />
          <div class="cs-diva" />
          <div class="cs-divb" />
        </div>
        <div
          class="message-slide-container-wrapper"
          style={{ left: fillsPage ? 0 : `${(width - model.get<number>('width')) / 2}px` }}
        >
          <SlideContainer
            ref={view.ref('slideContainer')}
            shouldScale={() => view.isResumeWin()}
            windowType={() => view.windowType()}
            currentSlide={currentSlide}
            isMessageWindow={true}
            windowId="MessageWnd"
          />
        </div>
        <div class="message-window-text-wrapper">
          <div id="message-window-text" class="message-window-text">
            {messageWindowText}
          </div>
        </div>
      </div>
    </div>
  );
}
