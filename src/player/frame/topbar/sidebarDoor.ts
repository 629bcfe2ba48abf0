import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import { tweenEngine } from '../../time/tweenEngine.ts';
import { ANIMATION_DURATION } from '../../view/constants.ts';
import * as dom from '../../view/dom/dom.ts';
import { inMotion } from '../look/motion.ts';

/** Pixels. In a narrower window the sidebar floats above the slide. */
const NARROW = 900;
const MIN_PANEL_WIDTH = 245;
/** How far the contents move as the sidebar closes. */
const SHIFT = 30;
/** Seconds. */
const FADE = 0.25;
const FADE_DELAY = 0.11;

/**
 * Opens and closes the sidebar: when the learner wants it, and by itself as the window narrows and
 * widens. All the while the slide is fitted into the space that is left.
 */
export class SidebarDoor {
  isClosed = false;
  /** Only then does it open by itself. */
  private wasAutoClosed = false;
  /** Over the slide, for the keyboard's focus, until that goes on. */
  private isForFocus = false;
  private formerWidth = 0;
  private minPanelWidth = MIN_PANEL_WIDTH;
  /** Have their width fixed while the sidebar moves, so that nothing in them flows anew. */
  private pinned: HTMLElement[] = [];
  private isMoving = false;
  private stopWaiting = () => {};
  private offs: (() => void)[] = [];

  constructor(private readonly side: string | undefined) {}

  /** Once the sidebar is on the page. */
  start(isClosed: boolean): void {
    this.offs = [
      dom.on(window, 'resize', () => this.onResize()),
      dom.onClickOrTap(document.body, ({ target }) => {
        if (dom.hasClass(target as Element, 'sidebar-overlay')) this.toggle();
      }),
      dom.on(document, 'focusin', ({ target }) => {
        if (this.isForFocus && !wrapper()?.contains(target as Element)) this.autoClose();
      }),
    ];
    // What is closed from the start doesn't close before the learner's eyes.
    const element = wrapper();
    element?.style.setProperty('transition', 'none');
    requestAnimationFrame(() => element?.style.removeProperty('transition'));

    // So that a window which is narrow from the start counts as narrowing.
    this.formerWidth = innerWidth + 1;
    this.onResize();
    this.settle();
    if (isClosed) this.startClosed();
    if (detection.isTouchableThemeAndPhone) this.onTurn();
  }

  stop(): void {
    this.isMoving = false;
    this.stopWaiting();
    for (const off of this.offs) off();
  }

  toggle(): void {
    const contents = document.querySelector<HTMLElement>('.sidebar-contents');
    if (!contents) return;
    this.isClosed = !this.isClosed;
    this.wasAutoClosed = false;
    this.isForFocus = false;
    this.pinPanels();
    this.moveContents(contents);

    const isFloating = !this.isClosed && floats();
    document.body.classList.toggle('slide-menu', this.isClosed);
    document.body.classList.toggle('floating-sidebar', isFloating);
    wrapper()?.classList.toggle('sidebar-overlayed', isFloating);
    if (isFloating) wrapper()?.classList.add('float-sidebar');
    this.followMovement();
  }

  /** A slide that comes wants to be seen. */
  makeRoom(): void {
    if (floats()) this.autoClose();
  }

  forceOpen(): void {
    if (!this.isClosed) return;
    this.toggle();
    this.isForFocus = floats();
  }

  /** A phone has been turned. */
  onTurn(): void {
    this.minPanelWidth = Math.min(400, document.body.clientWidth * 0.8);
    document.documentElement.style.setProperty('--panel-width', `${this.minPanelWidth}px`);
    this.pinPanels();
  }

  private autoClose(): void {
    if (this.isClosed) return;
    this.toggle();
    this.wasAutoClosed = true;
  }

  private onResize(): void {
    const change = innerWidth - this.formerWidth;
    this.formerWidth = innerWidth;
    if (!wrapper()) return;
    const isUpright = detection.isTouchableTheme && detection.orientation === 'portrait';
    if (floats() || isUpright) {
      if (change < 0) this.autoClose();
    } else {
      wrapper()?.classList.remove('float-sidebar');
      document.body.classList.remove('floating-sidebar');
      // A keyboard on the screen changes the height alone, and may make an upright page lie.
      if (change > 0 && this.wasAutoClosed) this.toggle();
    }
    setTimeout(() => pubSub.trigger(events.sidebar.RESIZING), ANIMATION_DURATION);
  }

  /** Then only the learner opens it, however wide the window gets. */
  private startClosed(): void {
    this.wasAutoClosed = false;
    if (this.isClosed) return;
    if (detection.isDesktop) {
      this.toggle();
      return;
    }
    this.isClosed = true;
    document.body.classList.add('slide-menu', 'slide-menu-done');
    pubSub.trigger(events.topbar.CLOSED_SIDEBAR);
  }

  private pinPanels(): void {
    const width = `${Math.max(innerWidth / 4, this.minPanelWidth)}px`;
    this.pinned = [...document.querySelectorAll<HTMLElement>('.tabs, .panel')];
    for (const { style } of this.pinned) style.width = width;
  }

  private moveContents(contents: HTMLElement): void {
    const away = this.side === 'left' ? -SHIFT : SHIFT;
    const { to, set, killTweensOf } = tweenEngine;
    const [seconds, delay] = [inMotion(FADE), inMotion(FADE_DELAY)];
    killTweensOf(contents);
    if (floats()) set(contents, { opacity: 1, x: 0 });
    else if (this.isClosed)
      to(contents, seconds, { opacity: 0, x: away }, { ease: 'Quint.easeOut' });
    else {
      set(contents, { opacity: 0, x: away });
      to(contents, seconds, { x: 0 }, { delay, ease: 'Cubic.easeOut' });
      to(contents, seconds, { opacity: 1 }, { delay, ease: 'Linear.none' });
    }
  }

  /** The slide is fitted anew at every display frame until the sidebar has come to rest. */
  private followMovement(): void {
    const wasMoving = this.isMoving;
    this.isMoving = true;
    const tell = () => {
      if (!this.isMoving) return;
      pubSub.trigger(events.sidebar.RESIZING);
      requestAnimationFrame(tell);
    };
    if (!wasMoving) requestAnimationFrame(tell);

    this.stopWaiting();
    const element = wrapper();
    const off = dom.on(document, 'transitionend', ({ target }) => {
      if (target === element) this.settle();
    });
    // A sidebar that is hidden, or for a reader without motion, ends no transition.
    const timer = setTimeout(() => this.settle(), ANIMATION_DURATION);
    this.stopWaiting = () => {
      off();
      clearTimeout(timer);
    };
  }

  private settle(): void {
    this.stopWaiting();
    if (!this.isClosed) for (const { style } of this.pinned.splice(0)) style.width = '';
    document.body.classList.toggle('slide-menu-done', this.isClosed);
    const { CLOSED_SIDEBAR, OPENED_SIDEBAR } = events.topbar;
    pubSub.trigger(this.isClosed ? CLOSED_SIDEBAR : OPENED_SIDEBAR);
    if (this.isMoving) pubSub.trigger(events.sidebar.RESIZING);
    this.isMoving = false;
    wrapper()?.classList.toggle('float-sidebar', floats());
    if (!floats()) wrapper()?.classList.remove('sidebar-overlayed');
  }
}

/** Above the slide, which needs all of a phone's width, also held across. */
const floats = (): boolean => detection.isPhone || innerWidth < NARROW;
const wrapper = () => document.querySelector<HTMLElement>('.area-secondary-wrapper');
