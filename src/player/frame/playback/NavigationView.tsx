/*
 * Draws the previous, next, submit and finish buttons and turns clicks and frame keys into trigger
 * events for the course. Both ways in meet in press(), which applies the double press and slide
 * lock rules before it triggers ON_OBJECT_EVENT. Apart from that, fit() decides whether previous
 * and next have room and whether they shrink; it runs on a new layout, on a resize and after
 * events.navcontrols.CHANGED. Its results go into state, from which the markup leaves buttons out
 * or adds the shrinking class.
 */
import type { ControlLayout, FrameEventName } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { presses } from '../../course/triggers/presses.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { hasRoomForBoth, needsShrinking } from './navigationRoom.ts';
import { SkipLinkView } from './SkipLinkView.tsx';
import type { SlideActionsProps } from './SlideActions.tsx';
import { SlideControlButtonView } from './SlideControlButtonView.tsx';
import { SubmitAllButton } from './SubmitAllButton.tsx';
import { stackButtons } from './stackButtons.ts';
import { Timers } from './Timers.tsx';

type Props = ViewProps & SlideActionsProps & { windowId: string };

interface State {
  stateable_previous?: boolean;
  stateable_next?: boolean;
  stateable_submit?: boolean;
  stateable_submitall?: boolean;
  /** There is room for previous and next. */
  hasRoom: boolean;
  shrinkButtons: boolean;
  i18nprev: string;
  i18nnext: string;
  i18nsubmit: string;
  i18nfinish: string;
}

/** What the course has its triggers for. */
const TRIGGERS = {
  previous: 'prev_pressed',
  next: 'next_pressed',
  submit: 'submit_pressed',
  finish: 'finish_pressed',
} as const satisfies Record<string, FrameEventName>;

/**
 * Merges with the class of the same name, so that TypeScript knows the members which the
 * appStateable mixin adds at run time.
 */
export interface NavigationView extends AppStateable {}

/** Previous, next and submit. What they do is the course's affair: they say that they were pressed. */
export class NavigationView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'RelativeNavControls',
      template: markup,
      mixins: [appStateable],
      stateableValues: { previous: null, next: null, submit: null, submitall: null },
      stringTitles: { prev: 'prev', next: 'next', submit: 'submit', finish: 'finish' },
      subscriptions: {
        [events.navcontrols.CHANGED]: 'fitSoon',
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
      },
    });
  }

  /**
   * Unset until stateableValuesUpdated() first runs; fit() does nothing before that.
   */
  declare private layout?: Partial<ControlLayout>;
  declare private stopWatching: () => void;

  override getInitialState() {
    // Starts as if there were room, so both buttons can be drawn before the first layout has come.
    return { hasRoom: true, shrinkButtons: false };
  }

  override didMount(): void {
    // The listener sits on window and outlives the element, so willUnmount() has to call the
    // function returned here.
    this.stopWatching = dom.on(window, 'resize', () => this.fit());
  }

  override willUnmount(): void {
    this.stopWatching();
  }

  stateableValuesUpdated(layout: Partial<ControlLayout>): void {
    this.layout = layout;
    this.fit();
    // One that comes while a slide is being drawn is on the page only after that.
    this.fitSoon();
  }

  /** The buttons hear of the same change. */
  fitSoon(): void {
    // Waits for the page to be drawn, so that the fitting sees the buttons after they have taken
    // in the change. The view may be gone by then, hence the test inside the callback.
    this.htmlReady(() => {
      if (this.isMounted) this.fit();
    });
  }

  private fit(): void {
    if (!this.layout) return;
    const { stateable_previous: previous, stateable_next: next } = this.state;
    const { stateable_submit: submit } = this.state;
    // The first three come from this view's state, but the seek bar is drawn elsewhere and is
    // known only from the layout.
    const wanted = { previous, next, submit, seekbar: this.layout.seekbar };
    const hasRoom = hasRoomForBoth(wanted, detection);
    this.setState({ hasRoom });
    // Shrinking matters only when both buttons stand in the bar; with one of them absent, or no
    // room for the pair, shrinkButtons keeps its last value.
    if (hasRoom && previous && next) {
      const shrinkButtons = needsShrinking(Boolean(this.props.timers), detection);
      this.setState({ shrinkButtons });
    }
    // Comes last, after the state for room and shrinking has been set.
    stackButtons();
  }

  press(kind: keyof typeof TRIGGERS): void {
    // The second half of a double click would hand in the next question blank.
    if (kind === 'submit' && presses.isDouble(kind)) return;
    const isMove = kind === 'previous' || kind === 'next';
    // A locked slide holds back previous and next whether they come from a click or a key; submit
    // and finish still go through. The slide asked is that of the current window, not the one in
    // props.
    if (isMove && windowManager.getCurrentWindowSlide()?.get('slideLock')) return;
    pubSub.trigger(events.presentation.ON_OBJECT_EVENT, TRIGGERS[kind]);
  }

  /** A button that the layout hides still answers its keys. */
  onFrameKey({ LEFT, UP, PAGE_UP, RIGHT, DOWN, PAGE_DOWN }: Record<string, unknown>): void {
    // Without room both buttons are left out, and their keys rest with them.
    if (!this.state.hasRoom || !this.ownsKeys()) return;
    // Previous is tried first. With LEFT and RIGHT both held, previous is pressed if it is
    // enabled; if it is disabled, the second branch is reached and next is pressed. One call never
    // presses both.
    if ((LEFT || UP || PAGE_UP) && this.isEnabledNow('previous')) this.press('previous');
    else if ((RIGHT || DOWN || PAGE_DOWN) && this.isEnabledNow('next')) this.press('next');
  }

  private isEnabledNow(kind: 'previous' | 'next'): boolean {
    // Reads the state of the mounted button through its ref, so the answer is that of the moment
    // the key comes. A ref that is not set counts as enabled.
    return !(this.refs[kind] as SlideControlButtonView | undefined)?.state.disabled;
  }

  /** What lies under another window waits for it. */
  private ownsKeys(): boolean {
    // Both tests are needed: the first tells this window from the others, the second asks whether
    // something covers the keys.
    return windowManager.getCurrentWindowId() === this.props.windowId && !keyManager.isCovered();
  }
}

function markup(view: NavigationView) {
  const { slide, windowId, isRtl, lightboxed, handledSubmitAll, player, timers = [] } = view.props;
  // What remains in texts after the named values are taken out includes the four button titles.
  const { hasRoom, shrinkButtons, stateable_submitall, ...texts } = view.state;
  // The props that all four buttons share; each button adds only its ref, its content and, for
  // previous and next, isLeftOut.
  const button = (kind: keyof typeof TRIGGERS) => ({
    kind,
    slide,
    windowId,
    onButtonDown: () => view.press(kind),
  });
  // On mobile the submit-all button is put in whatever the layout says; elsewhere it needs
  // stateable_submitall and a parent that has not taken it over through handledSubmitAll. In a
  // right-to-left course the arrows swap, while the order of the buttons in the markup stays.
  return (
    <span
      class={`relative-nav ${shrinkButtons ? 'relative-nav-shrink' : ''}`}
      data-tab-group="navigation"
    >
      {!lightboxed && <SkipLinkView />}
      <SlideControlButtonView
        ref={view.ref('previous')}
        {...button('previous')}
        isLeftOut={!hasRoom}
      >
        <Icon type={isRtl ? 'next' : 'prev'} />
        <span class="text">{texts.i18nprev}</span>
      </SlideControlButtonView>
      <SlideControlButtonView ref={view.ref('next')} {...button('next')} isLeftOut={!hasRoom}>
        <span class="text">{texts.i18nnext}</span>
        <Icon type={isRtl ? 'prev' : 'next'} />
      </SlideControlButtonView>
      <SlideControlButtonView {...button('submit')}>
        <span class="text next-btn-text">{texts.i18nsubmit}</span>
        <Icon type="check" />
      </SlideControlButtonView>
      <SlideControlButtonView {...button('finish')}>
        <span class="text">{texts.i18nfinish}</span>
        <Icon type="check" />
      </SlideControlButtonView>
      {(detection.isMobile || (stateable_submitall && !handledSubmitAll)) && (
        <SubmitAllButton slide={slide} windowId={windowId} />
      )}
      {detection.isMobile && player && (
        <Timers view={view} timers={timers} options={player.controlOptions().sidebarOptions()} />
      )}
    </span>
  );
}

function Icon({ type }: { type: 'prev' | 'next' | 'check' }) {
  return (
    <span class="btn-icon">
      <IconView type={type} />
    </span>
  );
}
