/*
 * Draws the root of the player and keeps the document around it in step: classes on the body and
 * root element, the launch page's spinner, font scale, volume while the page is hidden, and the
 * accent colour. Events reach its methods through the subscription table, and what changes the
 * drawing goes into the state, while the rest is written straight to the document. Before mounting
 * it sets the classes that the first drawing should meet; after mounting it measures and reads
 * styles, which need elements on the page. Visibility is watched from the moment the module loads,
 * apart from any instance.
 */
import type { ControlLayout, FrameRecord } from '../../course-data/index.ts';
import { appState } from '../helpers/appState.ts';
import { player as frameConstants, setThemeConstant } from '../helpers/constants.ts';
import { events } from '../helpers/events.ts';
import { pubSub } from '../helpers/pubSub.ts';
import { scaler } from '../helpers/scaler.ts';
import { extendView } from '../helpers/viewOverride.ts';
import type { BaseModel } from '../models/BaseModel.ts';
import type { Player } from '../models/player/Player.ts';
import type { Presentation } from '../models/presentation/Presentation.ts';
import { detection } from '../polyfills/detection.ts';
import { vendorOverrides } from '../polyfills/vendorOverrides.ts';
import { BaseView, type ViewProps } from './BaseView.ts';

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

/**
 * Multiplies the authored percentage, so 100 becomes about 110 on a phone.
 */
const PHONE_FONT_FACTOR = 1.1;

/**
 * The root view: the whole page with the frame, the slides and the places for what floats above
 * them, and the concerns of the page that belong to no other view.
 */
export class App extends BaseView<Props, State> {
  /**
   * Handlers are given by method name, as strings, so a method that is renamed must be renamed
   * here too.
   */
  static {
    extendView(this, {
      displayName: 'App',
      subscriptions: {
        [events.loader.SHOW]: 'onShowLoader',
        [events.loader.HIDE]: 'onHideLoader',
        [events.loader.MUTE]: 'onMuteLoader',
        [events.loader.UNMUTE]: 'onUnmuteLoader',
        [events.loader.REMOVE_TITLE]: 'onRemoveTitle',
        [events.detection.ORIENTATION_CHANGE]: 'onOrientationChange',
        [events.detection.VISIBILITY_HIDDEN]: 'onPageHidden',
        [events.detection.VISIBILITY_SHOWN]: 'onPageShown',
        [events.keyManager.FRAME_CONTROL_KEY]: 'onFrameKey',
        [events.scheme.CHANGED]: 'redraw',
        [events.controlOptions.CHANGED]: 'redraw',
        [events.topbar.CLOSED_SIDEBAR]: 'updateFontScale',
      },
    });
  }

  /**
   * These fields are only declared, which emits no initializer that could reset them during
   * construction.
   */
  declare private loaderTimer?: number;
  /**
   * Undefined means that there is nothing to restore.
   */
  declare private volumeBeforeHiding?: number;
  declare private isRtl: boolean;

  /**
   * The authored scale as it is. The factor for phones comes with the first update after mounting.
   */
  override getInitialState(): State {
    return { hasError: false, fontScale: this.props.player.get('fontscale') };
  }

  override willMount(): void {
    const { player } = this.props;
    pubSub.once(events.player.ERROR, () => this.setState({ hasError: true }));
    const classes = document.body.classList;
    classes.add(detection.isMobile ? 'is-mobile' : 'is-desktop');
    if (detection.isMobile) document.getElementById('preso')?.removeAttribute('class');
    if (player.get<string | undefined>('textdirection')?.toLowerCase() === 'rtl') {
      document.documentElement.classList.add('text-direction-rtl');
    }
    if (detection.isWebObject || detection.hideFrame) classes.add('hide-frame');
    // The listener below hears later changes only, so the present value is taken first.
    this.setState({ orientations: player.get('orientations') });
    this.listenTo(player, 'change:orientations', (_player, orientations) =>
      this.setState({ orientations }),
    );
    // The `no-ui` set here has to outlast the later marking of the body, which keeps it even if
    // the controls would make up a frame.
    if (frameConstants.IS_CHROMELESS) {
      classes.add('no-ui');
      if (detection.isBrenn) document.body.style.backgroundColor = 'transparent';
    } else if ([...player.getLinkLeft(), ...player.getLinkRight()].some(isOutline)) {
      classes.add('outline-in-tab', 'search-expanded');
    }
  }

  override didMount(): void {
    removePageSpinner();
    this.watchViewport();
    pubSub.trigger(events.app.COMPLETE);
    if (!scaler.isShowAll()) watchScrollbar();
    this.markBody();
    this.updateFontScale();
    this.listenTo(appState, events.layout.CHANGED, this.onLayoutChanged);
    setThemeConstant('COMMON_PADDING', 15);
    this.publishBranding();
    // Remembered before the orientation is looked at, because that may take the class away. Read
    // afterwards, a course opened sideways on a phone would count as left-to-right and never get
    // its class back upright.
    this.isRtl = document.documentElement.classList.contains('text-direction-rtl');
    this.onOrientationChange();
  }

  /** Once the course starts: until then, keys are for the question how to start. */
  initKeyboardShortcuts(): void {
    // Only a literal `true` turns the shortcuts on; a missing option sends `false`.
    const controls = this.props.player.controlOptions().controls();
    pubSub.trigger(
      events.player.ENABLE_KEYBOARD_SHORTCUTS,
      controls.get('enableKeyboardShortcuts') === true,
    );
  }

  hasSidebar(): boolean {
    return Boolean(this.sidebarOptions().get('sidebarEnabled'));
  }

  hasBottomBar(): boolean {
    return Boolean(this.props.player.controlOptions().bottomBarOptions().get('bottomBarEnabled'));
  }

  hasLinks(): boolean {
    const tabs = this.props.player.controlOptions().sidebarOptions().tabs();
    return tabs.has('linkLeft') || tabs.has('linkRight');
  }

  hasTopBar(): boolean {
    const controls = this.props.player.controlOptions().controls();
    return Boolean(
      this.sidebarOptions().get('titleEnabled') ||
        this.hasLinks() ||
        controls.get('elapsedandtotaltime') ||
        this.props.presentation.timers().length > 0,
    );
  }

  /** The frame has any part at all; a button for full screen counts unless that is to be ignored. */
  hasMobileUi(ignoreFullScreen = false): boolean {
    // Asking has a side effect: the class is added to the body and is not taken off here when the
    // links go.
    if (this.hasLinks()) document.body.classList.add('has-custom-links');
    const hasFullScreen = detection.isOxby && (!detection.isDevicePreview || detection.enableFs);
    return (
      this.hasSidebar() ||
      this.hasBottomBar() ||
      this.hasLinks() ||
      (!ignoreFullScreen && hasFullScreen)
    );
  }

  sidebarPos(): string | undefined {
    return this.sidebarOptions().get('sidebarPos');
  }

  sidebarOptions(): BaseModel {
    return this.props.player.controlOptions().sidebarOptions();
  }

  redraw(): void {
    this.forceUpdate();
  }

  updateFontScale(): void {
    // Without an authored value the scale is 100 percent. The result is always worked out from the
    // authored value, never from the state, so repeated updates do not multiply the factor.
    const authored = this.props.player.get<number | undefined>('fontscale') ?? 100;
    this.setState({ fontScale: authored * (detection.isPhone ? PHONE_FONT_FACTOR : 1) });
  }

  /** A second request starts the wait anew. */
  onShowLoader(delay = 0): void {
    // Without this, an earlier wait could still end and show the loader before the new delay is
    // over.
    clearTimeout(this.loaderTimer);
    const show = () => this.setState({ showLoader: true });
    if (delay > 0) this.loaderTimer = window.setTimeout(show, delay);
    else show();
  }

  onHideLoader(): void {
    // A loader that is still waiting must not appear after it has been told to hide.
    clearTimeout(this.loaderTimer);
    this.setState({ showLoader: false });
  }

  onMuteLoader(): void {
    // Only made transparent, so that unmuting can bring the same element back. If it has been
    // removed, both do nothing.
    setOpacity(pageSpinner(), 0);
  }

  onUnmuteLoader(): void {
    setOpacity(pageSpinner(), 1);
  }

  onRemoveTitle(): void {
    document.querySelector('body > .mobile-load-title-overlay')?.remove();
  }

  /** A course that is silent already stays as it is: its volume from before may be remembered. */
  onPageHidden(): void {
    if (appState.currentVolume() === 0) return;
    this.volumeBeforeHiding = appState.currentVolume();
    pubSub.trigger(events.volume.CHANGED, 0);
  }

  onPageShown(): void {
    // A course that was silent when the page was hidden has stored nothing, so no volume is sent.
    if (this.volumeBeforeHiding === undefined) return;
    pubSub.trigger(events.volume.CHANGED, this.volumeBeforeHiding);
    // With 70 stored, the first return sends 70. Cleared after that, it cannot overwrite what the
    // learner chooses later.
    this.volumeBeforeHiding = undefined;
  }

  onFrameKey(heldKeys: Record<string, unknown>): void {
    const { presentation } = this.props;
    // One action for each call: with several keys held, HOME goes before END, and END before M.
    if (heldKeys.HOME) presentation.executePlayerEvent('first_slide_triggered');
    else if (heldKeys.END) presentation.executePlayerEvent('last_slide_triggered');
    else if (heldKeys.M) pubSub.trigger(events.volume.TOGGLE);
  }

  /** On a phone held sideways the frame of a right-to-left course stands as in any other. */
  onOrientationChange(): void {
    if (!detection.isTouchableThemeAndPhone || !this.isRtl) return;
    const isPortrait = detection.orientation === 'portrait';
    // Set by the orientation instead of flipped, so repeated calls for the same one change
    // nothing.
    document.documentElement.classList.toggle('text-direction-rtl', isPortrait);
  }

  onLayoutChanged(_source: unknown, layout?: ControlLayout): void {
    // A missing layout counts as one without a seekbar.
    document.body.classList.toggle('no-seekbar-animation', !layout?.seekbar);
  }

  /** One timer shows at a time. */
  onTimerShow(shown: BaseView): void {
    for (const timer of this.findAllComponents('Timer')) if (timer !== shown) timer.hide();
  }

  /**
   * Crossing the authored width or height of the slide, in either direction, renews the font
   * scale. Where `matchMedia` is missing, the whole chain is skipped, the listener included.
   */
  private watchViewport(): void {
    const display = this.props.presentation.display();
    const queries = [`(min-width: ${display.width()}px)`, `(min-height: ${display.height()}px)`];
    for (const query of queries) {
      globalThis.matchMedia?.(query).addEventListener('change', () => this.updateFontScale());
    }
  }

  private markBody(): void {
    const classes = document.body.classList;
    classes.add('custom-theme');
    // Holds the style of the button handled last, which then stands for all of them. With `a:
    // text` and `b: icon`, the classes end in `a-text`, `b-icon` and `global-icon`; on a phone
    // each style is `icon`. Without buttons it stays empty and no global class is added.
    let style = '';
    const styles = this.props.player.controlOptions().get<Record<string, string>>('buttonoptions');
    for (const [button, authored] of Object.entries(styles ?? {})) {
      style = detection.isPhone ? 'icon' : authored;
      classes.add(`button-options-${button}-${style}`);
    }
    if (style) classes.add(`button-options-global-${style}`);
    // The second half keeps a `no-ui` that was there already; the first alone would remove it as
    // soon as the frame has a part.
    classes.toggle('no-ui', !this.hasMobileUi() || classes.contains('no-ui'));
    classes.toggle('no-sidebar', !this.hasSidebar());
  }

  private publishBranding(): void {
    // The colour is read from an element that the theme has styled, so this works only once the
    // view is on the page. Without such an element nothing is published.
    const probe = this.find('.cs-brandhighlight-bg');
    if (!probe) return;
    const colour = getComputedStyle(probe).backgroundColor;
    setThemeConstant('brandingHighlight', colour);
    document.documentElement.style.setProperty('--accent', colour);
    pubSub.trigger(events.app.BRANDING_COLOR, colour);
  }
}

const isOutline = ({ name }: { name: string }): boolean => name === 'outline';

/**
 * Looked up at each use, as the element may be gone by then. Only a direct child of the body
 * counts, not one deeper in the page.
 */
const pageSpinner = () => document.querySelector<HTMLElement>('body > .slide-loader');

function setOpacity(element: HTMLElement | null, opacity: number): void {
  if (element) element.style.opacity = String(opacity);
}

/** The launch page's own. On touch devices it comes back between slides. */
function removePageSpinner(): void {
  if (detection.isMobileOrTouchableTheme) setOpacity(pageSpinner(), 0);
  else pageSpinner()?.remove();
}

function watchScrollbar(): void {
  const check = () => {
    // Overflow in one direction is enough. Equal sizes count as fitting.
    const { clientHeight, scrollHeight, clientWidth, scrollWidth, classList } = document.body;
    classList.toggle('has-scrollbar', clientHeight < scrollHeight || clientWidth < scrollWidth);
  };
  check();
  addEventListener('resize', check);
}

/** Tells the whole player when the learner looks at another tab, and when they are back. */
function watchPage(): void {
  const { VISIBILITY_HIDDEN, VISIBILITY_SHOWN } = events.detection;
  document.addEventListener('visibilitychange', () =>
    pubSub.trigger(document.hidden ? VISIBILITY_HIDDEN : VISIBILITY_SHOWN),
  );
}

// Runs once as the module loads. An override takes the place of the standard listener, so the two
// are not both installed here.
(vendorOverrides.detectVisibilityChange ?? watchPage)();
