/*
 * Holds back the start of the course behind an overlay until the learner presses a button. A start
 * request stores the function to run in begin, covers the page and shows either a play button or a
 * choice; onStart hides the overlay, unmutes and runs begin, while onReset first swaps begin for a
 * fresh start. Leaving full screen can bring the overlay back over a course already under way, and
 * restarted then makes onStart leave the thumb view instead of beginning again. Outside classic
 * mode the overlay also intercepts keys, with marked as the place of the button they act on.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { StartRequest } from '../../course/resume/startOverlay.ts';
import type { Presentation } from '../../course/scenes/Presentation.ts';
import { playerGlobals } from '../../course/scenes/playerGlobals.ts';
import { actionManager } from '../../course/triggers/actionManager.ts';
import { detection } from '../../device/detection.ts';
import { mobileChromeKiller } from '../../device/mobileChromeKiller.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { isBrowserShortcut } from '../../view/keyboard/pressedKeys.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  /** Of the course. */
  title?: string;
}

interface State {
  /** The learner chooses between resuming and starting over. */
  isResumePrompt?: boolean;
  i18nplay?: string;
  i18nresume?: string;
  i18nrestart?: string;
}

/**
 * Sits on one button at most, as mark takes it off the old one first.
 */
const FOCUSED = 'start-focus';

/**
 * Asks for the learner's first gesture, without which browsers play no sound, and whether to go on
 * where they were.
 */
export class MobileStartOverlayView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'MobileStartOverlay',
      template: markup,
      initialVisibility: false,
      stringTitles: { play: 'acc_play', resume: 'resume', restart: 'restart' },
      subscriptions: {
        [events.request.START]: 'onMobileStart',
        [events.presentation.ENTER_FULLSCREEN]: 'onEnterFullscreen',
        [events.presentation.EXIT_FULLSCREEN]: 'onExitFullscreen',
      },
    });
  }

  /** Settles how the course starts. */
  declare private begin?: () => void;
  /** The course plays already, and this shows it small. */
  declare private restarted: boolean;
  /** The place of the marked button, -1 for none. */
  declare private marked: number;
  /**
   * Unset in classic mode, where no listener is added, hence the optional call in onStart.
   */
  declare private stopWatchingMouse?: () => void;

  /**
   * The fields are only declared, without values. If marked were left undefined, the first Tab
   * would compute NaN and find no button.
   */
  override willMount(): void {
    this.restarted = false;
    this.marked = -1;
  }

  override didMount(): void {
    // The play button is there at this point, since isResumePrompt stays unset until a request
    // arrives.
    const gesture = vendorOverrides.getAudioInitEvent?.() ?? 'touchstart';
    dom.on(this.refs.playIcon as Element, gesture, () => this.onStart());
  }

  onMobileStart(request: StartRequest): void {
    // A bare function is the start itself and needs no question. An object brings it as
    // rejectDeferred, and the choice appears only if its mobileStartAsPrompt is set.
    const isBare = typeof request === 'function';
    this.begin = isBare ? request : request.rejectDeferred;
    coverPage(true);
    this.setState({ isVisible: true, isResumePrompt: !isBare && request.mobileStartAsPrompt });
    if (detection.isClassic) return;
    displayFrames.request(() => {
      keyManager.setKeyIntercept((event) => this.onKey(event));
      // A press of the mouse ends keyboard use, so the mark goes; -1 matches no button and moves
      // no focus.
      this.stopWatchingMouse = dom.on(document, 'mousedown', () => this.mark(-1));
    });
  }

  /** A tap comes twice, as a touch and as a press of the mouse. Only the first one counts. */
  onStart(): void {
    if (detection.isPhonePreview || !this.isVisible()) return;
    pubSub.trigger(events.loader.UNMUTE);
    // Has to be registered before begin runs, or a slide that starts during that call would leave
    // the page covered.
    pubSub.once(events.slide.STARTED, () => coverPage(false));
    this.setState({ isVisible: false });
    keyManager.unsetKeyIntercept();
    this.stopWatchingMouse?.();
    // A course under way must not begin twice. Its slide may have started long ago, so
    // leaveThumbView lifts the cover itself.
    if (this.restarted) this.leaveThumbView();
    else {
      this.begin?.();
      mobileChromeKiller.init();
    }
    if (!detection.isOxby || !detection.isPhone) return;
    pubSub.trigger(events.presentation.ENTER_FULLSCREEN);
    // Also ends the pause that onExitFullscreen has caused.
    pubSub.trigger(events.slide.PLAY_TIMELINE);
    blacken();
  }

  /** Without what was kept. */
  onReset(): void {
    const context = playerGlobals.presentation as Presentation;
    // Replaces what the request stored, so it must be set before onStart. The click that follows a
    // mousedown sets it once more without effect, because onStart returns when the overlay is
    // hidden.
    this.begin = () =>
      actionManager.executeAction({ kind: 'resume_player', resume: false }, { context });
    this.onStart();
  }

  /** On the play button any key will do that does not lead elsewhere. */
  onPlayKey(event: KeyboardEvent): void {
    // Tab and Shift have to pass, or moving the focus would start the course.
    if (!['Tab', 'Shift'].includes(event.key) && !isBrowserShortcut(event)) this.onStart();
  }

  onKey(event: KeyboardEvent): void {
    const buttons = this.findAll('button');
    // Undefined while nothing is marked, so Enter and the space bar do nothing here before the
    // first Tab.
    const button = buttons[this.marked];
    if (event.key === 'Tab') {
      event.preventDefault();
      // With two buttons, Tab goes from -1 to 0, then 1, then 2 % 2 = 0. Shift and Tab from -1 or
      // 0 falls below zero and wraps to 1.
      const next = this.marked + (event.shiftKey ? -1 : 1);
      this.mark(next < 0 ? buttons.length - 1 : next % buttons.length);
    } else if (button && (event.key === 'Enter' || event.key === ' ')) {
      if (button.classList.contains('restart')) this.onReset();
      else this.onStart();
    }
  }

  onEnterFullscreen(): void {
    document.body.classList.add('is-fullscreen');
  }

  /** The edition app of the authors shows a phone's course small when it is not full screen. */
  onExitFullscreen(): void {
    document.body.classList.remove('is-fullscreen');
    if (!detection.isOxby || !(detection.isPhone || detection.isPhonePreview)) return;
    pubSub.trigger(events.mobile.ENTER_THUMB_VIEW);
    pubSub.trigger(events.slide.PAUSE_TIMELINE);
    setShellOpacity(0);
    coverPage(true);
    blacken();
    this.show();
    document.querySelector('body > .slide-loader')?.remove();
    // Only willMount sets this back, so each later press leaves the thumb view and begin is not
    // called again.
    this.restarted = true;
  }

  private leaveThumbView(): void {
    pubSub.trigger(events.mobile.EXIT_THUMB_VIEW);
    setShellOpacity(1);
    displayFrames.request(() => coverPage(false));
  }

  private mark(place: number): void {
    const buttons = this.findAll('button');
    // Needs the old place, so it runs before marked is overwritten.
    buttons[this.marked]?.classList.remove(FOCUSED);
    this.marked = place;
    buttons[place]?.classList.add(FOCUSED);
    buttons[place]?.focus();
  }
}

/**
 * Looked up at each call; where the page has no such element, the callers do nothing.
 */
const container = () => document.getElementById('overlay-mobile');

/** Until the first slide is there, so that nobody sees the page half-built. */
function coverPage(isCovered: boolean): void {
  container()?.classList.toggle('opaque', isCovered);
}

function blacken(): void {
  container()?.style.setProperty('background', 'rgba(0, 0, 0, 1)');
}

function setShellOpacity(opacity: number): void {
  document.querySelector<HTMLElement>('.option-pane')?.style.setProperty('opacity', `${opacity}`);
}

function markup(view: MobileStartOverlayView) {
  return (
    <div class={`mobile-start-overlay ${view.displayClass()}`}>
      {view.state.isResumePrompt ? <Choice view={view} /> : <PlayButton view={view} />}
      <CourseIcon />
      <div class="mobile-start-course-title">{view.props.title}</div>
    </div>
  );
}

// The press itself starts the course: browsers count it as the gesture that lets sounds play.
// Screen readers only click.

function PlayButton({ view }: { view: MobileStartOverlayView }) {
  return (
    <button
      ref={view.ref('playIcon')}
      type="button"
      class="play-icon btn-unstyled"
      aria-label={view.state.i18nplay}
      onMouseDown={() => view.onStart()}
      onClick={() => view.onStart()}
      onKeyDown={(event: KeyboardEvent) => view.onPlayKey(event)}
    >
      <svg viewBox="-10 -10 80 80" aria-hidden="true">
        <rect id="icon-bounds" y="-7.5" width="60" height="60" rx="30" fill="transparent" />
        <circle cx="30" cy="22.5" r="25" />
        <path d="M25 13.5v18l15-9Z" />
      </svg>
    </button>
  );
}

function Choice({ view }: { view: MobileStartOverlayView }) {
  // The buttons are out of the browser's own tab order, and onKey moves between them in the order
  // they stand in here. It recognises the second by its class restart, so that name must change in
  // both places.
  return (
    <div class="mobile-start-resume-text">
      <button
        ref={view.ref('resume')}
        type="button"
        class="resume btn-unstyled"
        tabIndex={-1}
        onMouseDown={() => view.onStart()}
        onClick={() => view.onStart()}
      >
        {view.state.i18nresume}
      </button>
      <button
        ref={view.ref('restart')}
        type="button"
        class="restart btn-unstyled"
        tabIndex={-1}
        onMouseDown={() => view.onReset()}
        onClick={() => view.onReset()}
      >
        <IconView type="playbackReset" />
        <span>{view.state.i18nrestart}</span>
      </button>
    </div>
  );
}

/** A few slides, one behind the other. */
function CourseIcon() {
  // The outline's stroke reaches half a unit beyond its rectangle, hence the halves: from 3.5 to
  // 23.5 it fills 3 to 24, just inside the view box.
  return (
    <svg class="mobile-start-course-icon" viewBox="0 0 24 16" aria-hidden="true">
      <rect y="3" width="21" height="13" rx="3" fill="#D8D8D8" />
      <rect x="3.5" y="0.5" width="20" height="12" rx="3" fill="none" stroke="#D8D8D8" />
      <path d="M3 6.5h15M3 9.5h15M3 12.5h15" stroke="#1F1F1F" />
    </svg>
  );
}
