/*
 * Runs the main window: it announces itself before it mounts, passes on the current slide with its
 * updates, and decides whether the bottom bar is shown. The slide comes from the state that the
 * mixins share with this class, and so do the flags of the frame's controls.
 */
import type { SlideWindowBackground } from '../../../course-data/index.ts';
import { player as frameConstants } from '../../helpers/constants.ts';
import { events } from '../../helpers/events.ts';
import { pubSub } from '../../helpers/pubSub.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import type { Player } from '../../models/player/Player.ts';
import { BaseView, type ViewProps, type ViewState } from '../BaseView.ts';
import { type AppStateable, appStateable } from '../player/mixins/appStateable.ts';
import { type SlideWindow, type SlideWindowState, slideWindow } from './mixins/slideWindow.ts';

interface Props extends ViewProps {
  player: Player;
  /** The frame has parts of its own on a touch device. */
  hasUi: boolean;
  // In the mobile layout, for the slide and the frame's shell.
  winScale?: number;
  timers?: unknown;
  hasFsOnly?: boolean;
}

type Control = (typeof CONTROLS)[number];
type State = SlideWindowState & { isChromeless: boolean } & Partial<
    Record<`stateable_${Control}`, boolean>
  >;

/** Any of these makes the frame's bottom bar worth its place. */
const CONTROLS = [
  'submitall',
  'volume',
  'seekbar',
  'pauseplay',
  'replay',
  'previous',
  'next',
  'submit',
  'finish',
] as const;

export interface MainWindow extends SlideWindow, AppStateable {}

/** The lowest window, with the course's slides and the bar below them. */
export class MainWindow extends BaseView<Props, State> {
  static {
    // The static block runs while the class is being defined, so CONTROLS has to stand above the
    // class. The list becomes an object with a null for each name, such as `{ submitall: null,
    // volume: null }`.
    extendView(this, {
      displayName: 'MainWindow',
      isMainWindow: true,
      mixins: [slideWindow, appStateable],
      stateableValues: Object.fromEntries(CONTROLS.map((control) => [control, null])),
    });
  }

  override getInitialState() {
    return { isChromeless: Boolean(frameConstants.IS_CHROMELESS) };
  }

  override willMount(): void {
    pubSub.trigger(events.window.MAIN_CREATED, this);
  }

  /**
   * Nothing is compared with the state before, so listeners can hear of the same slide repeatedly.
   * The loader is muted before the change is announced.
   */
  override willUpdate(_next: Props, { currentSlide }: State & ViewState): void {
    if (!currentSlide) return;
    pubSub.trigger(events.loader.MUTE);
    pubSub.trigger(events.window.MAIN_CHANGED, currentSlide);
  }

  hasBottomBar(): boolean {
    const options = this.props.player.controlOptions();
    const hasControls =
      CONTROLS.some((control) => this.state[`stateable_${control}`]) ||
      options.controls().get('closed_captions') === true;
    // The option alone is not enough: with `bottomBarEnabled` set, no control flag on and no
    // captions, there is no bar. Captions count only when the option is exactly `true`.
    return Boolean(options.bottomBarOptions().get('bottomBarEnabled')) && hasControls;
  }

  getBackground(): SlideWindowBackground | null {
    return this.state.currentSlide?.get<SlideWindowBackground>('slidewindowbg') ?? null;
  }
}
