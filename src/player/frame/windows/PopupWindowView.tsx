/*
 * Shows details about the presenter whose id the current slide carries, and leads the keyboard
 * into the panel and back. Slide changes choose the presenter, while the popup events and the B
 * key open or close the panel. What is drawn depends on the state alone; the element to return to
 * and the way to stop listening for Escape are kept in fields beside it. Opening has to note the
 * focused item before it moves the focus, because closing relies on that note.
 */
import type { PresenterRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { toCssUrl } from '../../base/utils.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { actionator } from '../../course/triggers/actionator.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { PresentationOverlayView } from '../../stage/PresentationOverlayView.tsx';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import type { RefCallback } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type ElementStops, elementStops } from '../elementStops.ts';

interface Props extends ViewProps {
  presenters: PresenterRecord[];
}

interface State {
  show: boolean;
  /** Of the slide, or of the last one that had any. */
  presenter: Partial<PresenterRecord>;
}

/**
 * Declaration merging gives the class the types of the members that elementStops brings in as a
 * mixin; it adds nothing at run time.
 */
export interface PopupWindowView extends ElementStops {}

/** More about the presenter of the slide. */
export class PopupWindowView extends BaseView<Props, State> {
  static {
    // The subscriptions name methods as text, so renaming open, toggle, onSlideChanged or
    // onFrameKey needs the same change here. Likewise, the stop names have to match the refs in
    // markup and the names that pressStop compares.
    extendView(this, {
      displayName: 'PopupWindow',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [elementStops],
      stopNames: ['text', 'closeButton', 'email', 'closeLink'],
      subscriptions: {
        [events.popup.SHOW]: 'open',
        [events.popup.TOGGLE]: 'toggle',
        [events.window.MAIN_CHANGED]: 'onSlideChanged',
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
      },
    });
  }

  /** What had the keyboard's focus before. */
  declare private opener?: Tabbable;
  /**
   * Ends the Escape registration of the last opening. Closing calls it but leaves it set, so the
   * next opening calls it once more before registering again.
   */
  declare private stopEscape?: () => void;

  override getInitialState(): State {
    // The presenter starts as an empty record rather than undefined, so the markup can read its
    // fields without a check, and the missing id keeps toggle from opening.
    return { show: false, presenter: {} };
  }

  /** Who opens it by a key goes on in it. */
  open(): void {
    // Read first, since the steps below take the keyboard away from this item. If nothing is
    // current, the focus is moved neither here nor on closing.
    this.opener = keyManager.getCurrentItem();
    this.setState({ show: true });
    keyManager.coverMainWindow(this.el);
    // A second show event without a close in between would otherwise leave the earlier Escape
    // registration in place beside the new one.
    this.stopEscape?.();
    this.stopEscape = keyManager.closeByEscape(() => this.close());
    if (this.opener) keyManager.leadTo(this.refs.text as HTMLElement & Tabbable);
  }

  /**
   * The event comes only from clicks, where preventDefault keeps the browser from following the
   * link's "#". Escape, toggle and pressStop call this without one.
   */
  close(event?: Event): void {
    event?.preventDefault();
    // Listeners hear of the hiding before this view has changed its own state.
    pubSub.trigger(events.popup.HIDE);
    this.setState({ show: false });
    // Without an element, this takes back the covering that open asked for.
    keyManager.coverMainWindow();
    this.stopEscape?.();
    if (this.opener) keyManager.leadTo(this.opener);
    // Forgotten once used, so that a further close without an opening does not move the focus
    // again.
    this.opener = undefined;
  }

  /** Before the first slide with a presenter there is nobody to tell of. */
  toggle(): void {
    if (this.state.show) this.close();
    else if (this.state.presenter.id) this.open();
  }

  sendEmail(event?: Event): void {
    event?.preventDefault();
    // Both markups draw the email control only when there is an address, so the fallback mainly
    // satisfies the optional field.
    actionator.mailTo({ address: this.state.presenter.email ?? '' });
  }

  onSlideChanged(slide?: Slide): void {
    const id = slide?.get('presenterRef')?.id;
    // A slide without a presenter leaves the last one in place, so the panel can still be opened
    // there.
    if (!id || id === 'none') return;
    this.setState({ presenter: this.props.presenters.find((each) => each.id === id) ?? {} });
  }

  /** It would open out of sight, under a lightbox. */
  onFrameKey(heldKeys: Record<string, unknown>): void {
    // Sent as an event instead of a direct call, so other subscribers to the toggle hear of the
    // key too; this view's own subscription then runs toggle.
    if (heldKeys.B && !windowManager.isLightBoxActive()) pubSub.trigger(events.popup.TOGGLE);
  }

  /**
   * Takes one of the stop names. The text has nothing to press, and both remaining stops,
   * closeButton and closeLink, close the panel.
   */
  pressStop(name: string): void {
    if (name === 'email') this.sendEmail();
    else if (name !== 'text') this.close();
  }
}

/**
 * The panel stays in the page while hidden and only its "show" class changes. The text is keyed by
 * the presenter's id, so another presenter gets a fresh element, scrolled to the top. Its label
 * skips empty parts: a name "Ann" with no title and the text "Teaches" reads "Ann. Teaches".
 */
function markup(view: PopupWindowView) {
  const { show, presenter } = view.state;
  return (
    <div class={`popup ${show ? 'show' : ''}`} style={{ zIndex: 100 }} data-tab-group="presenter">
      <div class="message-window popup-pane cs-infopanelpopup">
        <button
          type="button"
          ref={view.ref('closeButton')}
          class="lightbox-close-btn btn-unstyled lightbox-close-btn--large"
          aria-label={stringTabler.getString('close')}
          onClick={(event) => view.close(event)}
        >
          <IconView type="close" />
        </button>
        <p
          key={presenter.id}
          ref={view.ref('text')}
          style={{ height: '171px', overflowY: 'auto' }}
          tabIndex={-1}
          role="group"
          aria-label={[presenter.name, presenter.title, presenter.biotext]
            .filter(Boolean)
            .join('. ')}
        >
          <b class="cs-name">{presenter.name}</b>
          <em class="cs-name cs-title">{presenter.title}</em>
          <span class="cs-bio popup-bio">{presenter.biotext}</span>
        </p>
        {presenter.email && (
          <TextLink
            element={view.ref('email')}
            class="popup-send-email"
            text="send_an_email"
            onClick={(event) => view.sendEmail(event)}
          />
        )}
        <TextLink
          element={view.ref('closeLink')}
          class="popup-close"
          text="close"
          onClick={(event) => view.close(event)}
        />
      </div>
    </div>
  );
}

interface LinkProps {
  element: RefCallback<HTMLAnchorElement>;
  class: string;
  /** A string's id. */
  text: string;
  onClick(event: Event): void;
}

/**
 * The class stays in rest because it is a reserved word and cannot become a variable by plain
 * destructuring.
 */
function TextLink({ element, text, onClick, ...rest }: LinkProps) {
  return (
    // biome-ignore lint/a11y/useValidAnchor: courses' own sheets style links here
    <a ref={element} class={`${rest.class} cs-link`} href="#" onClick={onClick}>
      {stringTabler.getString(text)}
    </a>
  );
}

/**
 * Sets none of the refs that the stop names refer to, unlike the other markup. Title, text, photo
 * and email each leave no element behind when absent.
 */
function mobileMarkup(view: PopupWindowView) {
  const { show, presenter } = view.state;
  const { id, name, title, biotext, mobilephoto, email } = presenter;
  // A photo without an email gives "with-photo", both give "with-photo with-email", and neither
  // gives no extra class.
  const marks = [mobilephoto && 'with-photo', email && 'with-email'].filter(Boolean).join(' ');
  return (
    <div class={`popup ${show ? 'show' : ''}`}>
      <PresentationOverlayView />
      <button
        type="button"
        class="popup-close-btn btn-unstyled"
        aria-label={stringTabler.getString('close')}
        onClick={(event) => view.close(event)}
      >
        <IconView type="close" />
      </button>
      <div class="popup-panel-scroller is-scrollable">
        <div class="popup-panel-container">
          <div key={id} class={`popup-pane ${marks}`}>
            <div class="popup-name">{name}</div>
            {title && <div class="popup-title">{title}</div>}
            {biotext && <div class="popup-bio">{biotext}</div>}
            {mobilephoto && (
              <div
                class="popup-photo"
                role="img"
                aria-label={name}
                style={{ backgroundImage: toCssUrl(mobilephoto) }}
              />
            )}
            {email && (
              <div
                class="popup-email"
                role="link"
                aria-label={stringTabler.getString('send_an_email')}
                onClick={(event) => view.sendEmail(event)}
              >
                <IconView type="email" />
              </div>
            )}
          </div>
        </div>
      </div>
    </div>
  );
}
