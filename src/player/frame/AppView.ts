/*
 * Holds the state of the page's root view and the handlers that change it, while the functions in
 * `AppMarkup.tsx` read that state and `parts` to draw the page. Before the first drawing it works
 * out the parts of the frame; once mounted it sets up what needs real elements, such as the
 * branding colour. After that, events arrive through the subscriptions and end in a state change,
 * a redraw or a further event.
 */
import type { ControlLayout, FrameRecord } from '../../course-data/index.ts';
import { setThemeConstant } from '../base/constants.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { appState } from '../course/appState.ts';
import type { Player } from '../course/frame/Player.ts';
import type { Presentation } from '../course/Presentation.ts';
import { detection } from '../device/detection.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { scaler } from '../view/scaler.ts';
import { extendView } from '../view/viewOverride.ts';
import { FrameParts } from './FrameParts.ts';
import { muteWhileHidden } from './hiddenPage.ts';
import { takeOverFromLaunchPage } from './launchPage.ts';
import { followDirection, markDevice, markFrame, watchScrollbar } from './pageClasses.ts';

interface Props extends ViewProps {
  presentation: Presentation;
  player: Player;
  state: typeof appState;
  needsOverlay: boolean;
}

interface State {
  /** A fault has been reported in debug mode. */
  hasError?: boolean;
  /** Percent. */
  fontScale?: number;
  showLoader?: boolean;
  orientations?: FrameRecord['orientations'];
}

const PHONE_FONT_FACTOR = 1.1;

/**
 * The root view: the whole page with the frame, the slides and the places for what floats above
 * them. What it does for the page around it stands in `app/`.
 */
export class AppView extends BaseView<Props, State> {
  static {
    // The handlers are given as strings, so a method that is renamed has to be renamed here too.
    extendView(this, {
      displayName: 'App',
      subscriptions: {
        [events.loader.SHOW]: 'onShowLoader',
        [events.loader.HIDE]: 'onHideLoader',
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
        [events.scheme.CHANGED]: 'redraw',
        [events.controlOptions.CHANGED]: 'redraw',
        [events.topbar.CLOSED_SIDEBAR]: 'updateFontScale',
      },
    });
  }

  /** What the frame consists of. */
  declare parts: FrameParts;
  declare private loaderTimer?: number;

  override getInitialState(): State {
    // The authored value without the phone factor, which `updateFontScale` adds after mounting.
    return { hasError: false, fontScale: this.props.player.get('fontscale') };
  }

  override willMount(): void {
    const { player, presentation } = this.props;
    // Once is enough, as nothing sets `hasError` back.
    pubSub.once(events.player.ERROR, () => this.setState({ hasError: true }));
    // Has to exist before the first drawing, which asks it about sidebar and top bar.
    this.parts = new FrameParts(player, presentation);
    markDevice(player, this.parts);
    this.setState({ orientations: player.get('orientations') });
    // Tells of later changes alone, hence the present value is set by hand just before.
    this.listenTo(player, 'change:orientations', (_player, orientations) =>
      this.setState({ orientations }),
    );
  }

  override didMount(): void {
    takeOverFromLaunchPage();
    this.watchViewport();
    pubSub.trigger(events.app.COMPLETE);
    if (!scaler.isShowAll()) watchScrollbar();
    markFrame(this.props.player, this.parts);
    this.updateFontScale();
    this.listenTo(appState, events.layout.CHANGED, this.onLayoutChanged);
    setThemeConstant('COMMON_PADDING', 15);
    this.publishBranding();
    followDirection();
    muteWhileHidden();
  }

  /** Once the course starts: until then, keys are for the question how to start. */
  initKeyboardShortcuts(): void {
    const controls = this.props.player.controlOptions().controls();
    pubSub.trigger(
      events.player.ENABLE_KEYBOARD_SHORTCUTS,
      controls.get('enableKeyboardShortcuts') === true,
    );
  }

  redraw(): void {
    this.forceUpdate();
  }

  updateFontScale(): void {
    // Without an authored scale 100 is assumed, which makes about 110 on a phone; an authored 120
    // makes about 132.
    const authored = this.props.player.get<number | undefined>('fontscale') ?? 100;
    this.setState({ fontScale: authored * (detection.isPhone ? PHONE_FONT_FACTOR : 1) });
  }

  /** A second request starts the wait anew. */
  onShowLoader(delay = 0): void {
    clearTimeout(this.loaderTimer);
    const show = () => this.setState({ showLoader: true });
    // A delay of 0, or none, shows the loader within this very call.
    if (delay > 0) this.loaderTimer = window.setTimeout(show, delay);
    else show();
  }

  onHideLoader(): void {
    // Also ends a wait that is still running, or the loader would appear after it was told to
    // hide.
    clearTimeout(this.loaderTimer);
    this.setState({ showLoader: false });
  }

  onFrameKey(heldKeys: Record<string, unknown>): void {
    const { presentation } = this.props;
    // One action for each call: HOME goes before END, and END before M, if several are held.
    if (heldKeys.HOME) presentation.executePlayerEvent('first_slide_triggered');
    else if (heldKeys.END) presentation.executePlayerEvent('last_slide_triggered');
    else if (heldKeys.M) pubSub.trigger(events.volume.TOGGLE);
  }

  onLayoutChanged(_source: unknown, layout?: ControlLayout): void {
    // A missing layout counts as one without a seekbar, so the class is set then too.
    document.body.classList.toggle('no-seekbar-animation', !layout?.seekbar);
  }

  /** One timer shows at a time. */
  onTimerShow(shown: BaseView): void {
    for (const timer of this.findAllComponents('Timer')) if (timer !== shown) timer.hide();
  }

  private watchViewport(): void {
    // The queries flip when the window crosses the width or height of the display, so the scale is
    // not worked out anew at each step of a resize.
    const display = this.props.presentation.display();
    const queries = [`(min-width: ${display.width()}px)`, `(min-height: ${display.height()}px)`];
    for (const query of queries) {
      // Where `matchMedia` does not exist the whole chain is skipped and nothing is watched.
      globalThis.matchMedia?.(query).addEventListener('change', () => this.updateFontScale());
    }
  }

  private publishBranding(): void {
    // The stylesheet gives this hidden element its colour. A computed background can be read even
    // with `display: none`.
    const probe = this.find('.cs-brandhighlight-bg');
    if (!probe) return;
    const colour = getComputedStyle(probe).backgroundColor;
    setThemeConstant('brandingHighlight', colour);
    document.documentElement.style.setProperty('--accent', colour);
    pubSub.trigger(events.app.BRANDING_COLOR, colour);
  }
}
