import { events } from '../../base/events.ts';
import type { Window } from '../../course/windows/Window.ts';
import { detection } from '../../device/detection.ts';
import { SlideContainerView } from '../../stage/SlideContainerView.tsx';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { scaler } from '../../view/scaler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type Windowed, type WindowedState, windowed } from './windowed.ts';

interface Props extends ViewProps {
  model: Window;
  winScale: number;
}

interface State extends WindowedState {
  winScale: number;
  /** Below 1 where the page is too small for the window. */
  shrink: number;
  messageWindowText?: string;
}

/** Pixels that stay free around the window. */
const MARGIN = 16;

export interface MessageWindowView extends Windowed {}

/** A slide as a dialog, with a heading, a text and the slide's own buttons. */
export class MessageWindowView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'MessageWindow',
      template: markup,
      mixins: [windowed],
      subscriptions: { [events.window.SCALE]: 'onScale' },
    });
  }

  override getInitialState() {
    return { winScale: this.props.winScale, shrink: this.fitIntoPage() };
  }

  override didMount(): void {
    this.takeText();
  }

  override didUpdate(): void {
    this.takeText();
  }

  onScale(): void {
    this.setState({ winScale: scaler.getScale(), shrink: this.fitIntoPage() });
  }

  /** The window cuts a tenth off either side of its slide. */
  get size(): { width: number; height: number } {
    const { model } = this.props;
    return { width: 0.8 * model.get('width'), height: model.get('height') };
  }

  /** Says what the window is for, in the first three words of its slide's id. */
  windowType(): string {
    const id = this.state.currentSlide?.id ?? '';
    const words = id.match(/[A-Z]?[a-z]+|[A-Z]+(?![a-z])|\d+/g) ?? [];
    return words.slice(0, 3).join('-').toLowerCase();
  }

  isResumeWin(): boolean {
    return this.windowType() === 'resume-prompt-slide';
  }

  /** On mobile devices the question whether to go on has the page to itself. */
  fillsPage(): boolean {
    return detection.isMobile && this.isResumeWin();
  }

  private fitIntoPage(): number {
    const { width, height } = this.size;
    return Math.min(1, (innerWidth - 2 * MARGIN) / width, (innerHeight - 2 * MARGIN) / height);
  }

  /** The slide's text stands in the window's own text block. */
  private takeText(): void {
    this.htmlReady(() => {
      if (!this.isMounted) return;
      const labelled = this.findAll('[aria-label]:not([role="button"], .slide-object-button)');
      const texts = labelled.map((element) => element.getAttribute('aria-label')).filter(Boolean);
      const messageWindowText = texts.join(' ');
      if (messageWindowText === this.state.messageWindowText) return;
      const isFirst = !this.state.messageWindowText;
      this.setState({ messageWindowText });
      // Screen readers then say the whole message.
      if (isFirst) this.find('.message-window')?.focus();
    });
  }
}

function markup(view: MessageWindowView) {
  const { model } = view.props;
  const { currentSlide, messageWindowText, shrink } = view.state;
  const { width, height } = view.size;
  const fillsPage = view.fillsPage();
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
          style={{ left: fillsPage ? 0 : `${(width - model.get('width')) / 2}px` }}
        >
          <SlideContainerView
            ref={view.ref('slideContainer')}
            shouldScale={() => view.isResumeWin()}
            windowType={() => view.windowType()}
            currentSlide={currentSlide}
            isMessageWindow={true}
            window={view.window}
          />
        </div>
        <div class="message-window-text-wrapper">
          <div key={messageWindowText} id="message-window-text" class="message-window-text">
            {messageWindowText}
          </div>
        </div>
      </div>
    </div>
  );
}
