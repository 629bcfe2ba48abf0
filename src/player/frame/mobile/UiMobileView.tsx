/*
 * Keeps track of what is open in the mobile frame and draws that as classes on one pane, which
 * holds the menu button, the bottom bar and the sidebar. Presses, callbacks of the sidebar, turns
 * of the device and course events change the flags in the state. The toggling of the menu is the
 * centre: it works out list, panel and pane together, and a press outside the list or closing a
 * panel in landscape goes through it as well. The view also reaches into the sidebar through its
 * ref and sets the display of the list element directly, so these have to stay in step with the
 * flags.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { Orientation } from '../../device/detect.ts';
import { detection } from '../../device/detection.ts';
import { type Mouseable, mouseable } from '../../stage/gestures/mouseable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { MOBILE_ANIMATION_DURATION } from '../../view/constants.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';
import { BottombarView } from '../playback/BottombarView.tsx';
import type { MenuView } from '../sidebar/MenuView.tsx';
import { SidebarMobileView } from './SidebarMobileView.tsx';

interface Props extends ViewProps {
  model: Player;
  currentSlide?: Slide;
  timers: Timer[];
  /** Of all controls only the one for full screen is wanted. */
  hasFsOnly: boolean;
}

interface State {
  isActive: boolean;
  /** The list of tabs is open. */
  showMenu: boolean;
  /** A panel is open. */
  showTab: boolean;
  showSearch: boolean;
  /**
   * Shows in the markup only together with `hasFsOnly`.
   */
  isFs: boolean;
  orientation?: Orientation;
}

export interface UiMobileView extends Mouseable {}

/**
 * The frame of a mobile device: the controls beside the slide, and the menu over it. Held upright,
 * list and panel take turns; across, both show side by side.
 */
export class UiMobileView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'UiMobile',
      template: markup,
      mixins: [mouseable],
      subscriptions: {
        [events.request.NEXT_SLIDE]: 'deactivateUi',
        [events.popup.SHOW]: 'deactivateUi',
        [events.detection.ORIENTATION_CHANGE]: 'updateOrientation',
        [events.customlink.EVENT]: 'deactivateUi',
        [events.presentation.ENTER_FULLSCREEN]: 'onFullscreen',
        [events.presentation.EXIT_FULLSCREEN]: 'onFullscreenLeft',
      },
    });
  }

  declare private hideTimer?: number;

  override getInitialState(): State {
    return { isActive: false, showMenu: false, showTab: false, showSearch: false, isFs: false };
  }

  override didMount(): void {
    // The list element exists from here on. In portrait this hides it, as the menu starts closed.
    this.updateOrientation();
    this.registerEvent('clickoutside', ({ target }) => this.onPressOutside(target), this.list());
  }

  override willUnmount(): void {
    // A hide that is still pending must not run after the view is gone.
    clearTimeout(this.hideTimer);
  }

  toggleMenu(): void {
    const isAcross = this.isAcross();
    const showMenu = !this.state.showMenu;
    // In landscape the panel follows the list; in portrait it keeps its state. From all closed, a
    // press in landscape makes both flags true, while in portrait it gives an open list, no panel
    // and an active pane. A second press closes everything again in both cases.
    const showTab = isAcross ? showMenu : this.state.showTab;
    const isActive = showMenu || showTab;
    // In portrait with no panel open, no tab may stay marked as chosen. In landscape the choice is
    // kept, since its panel comes back with the list.
    if (!isAcross && !showTab) this.navigation()?.setState({ activeTab: undefined });
    this.navigation()?.checkEmptyTabs();
    // Opening the list alone in portrait does not count; the event needs a panel that is open
    // after the toggle.
    if (isActive && showTab) pubSub.trigger(events.mobile.MENU_OPEN);
    // The list gets its display back before the classes change in htmlReady, because an element
    // with `display: none` cannot slide in. In landscape it is not hidden at all.
    this.displayList(showMenu || isAcross);
    this.htmlReady(() => this.setState({ isActive, showMenu, showTab }));
  }

  onTabChange(): void {
    // In portrait the list gives way to the panel; in landscape it stays open.
    this.setState({ showTab: true, showMenu: this.isAcross() });
  }

  closeTab(): void {
    // In landscape list and panel close as one, so the toggle does both. Otherwise the panel alone
    // goes.
    if (this.isAcross() && this.state.showMenu) this.toggleMenu();
    else this.setState({ showTab: false });
  }

  deactivateUi(): void {
    // Sets the flags outright and does not toggle them, so an event that arrives while everything
    // is closed changes nothing.
    this.setState({ isActive: false, showMenu: false, showTab: false });
  }

  updateOrientation(): void {
    const { showMenu, showTab } = this.state;
    // Turned to landscape with just a panel open, the toggle adds the list. Turned to portrait
    // with both open, the list goes and the panel stays.
    if (this.isAcross()) {
      if (showTab && !showMenu) this.toggleMenu();
    } else if (showMenu) this.setState({ showMenu: false });
    const list = this.list();
    if (list) list.style.display = this.isAcross() ? '' : 'none';
    this.setState({ orientation: detection.orientation });
  }

  onToggleSearchUi(): void {
    const showSearch = !this.state.showSearch;
    this.setState({ showSearch });
    // Closing the search field also clears the search in the menu, if there is one.
    if (!showSearch) this.findComponent<MenuView>('Menu')?.onClearSearch();
  }

  onFullscreen(): void {
    this.setState({ isFs: true });
  }

  onFullscreenLeft(): void {
    this.setState({ isFs: false });
  }

  hasSearch(): boolean {
    return Boolean(this.props.model.controlOptions().controls().get('search'));
  }

  private onPressOutside(target: unknown): void {
    // The button toggles the menu itself. Without this exception a press on it would close the
    // menu here and open it again there. `closest` is needed because the press may land on the
    // icon inside the button.
    const isOnButton = (target as Element).closest('.hamburger-btn');
    if (this.state.showMenu && !this.isAcross() && !isOnButton) this.toggleMenu();
  }

  /** A list that closes slides out first. */
  private displayList(isShown: boolean): void {
    // If the list is opened again within the delay, the earlier timer would otherwise hide it
    // while it is open.
    clearTimeout(this.hideTimer);
    const list = this.list();
    if (!list) return;
    if (isShown) list.style.display = '';
    else {
      this.hideTimer = window.setTimeout(() => {
        list.style.display = 'none';
      }, MOBILE_ANIMATION_DURATION);
    }
  }

  private isAcross(): boolean {
    // Asks the device and not the state, whose orientation is updated only at the end of
    // updateOrientation.
    return detection.orientation === 'landscape';
  }

  private navigation(): SidebarMobileView | undefined {
    // Undefined while the sidebar is not mounted, so callers use `?.`.
    return this.refs.sidebar as SidebarMobileView | undefined;
  }

  private list(): HTMLElement | undefined {
    // The element comes from the markup of the sidebar, so renaming its class there breaks the
    // hiding and the press outside.
    return this.find('.content-menu');
  }
}

function markup(view: UiMobileView) {
  const { model, currentSlide, timers, hasFsOnly } = view.props;
  // Flags that are off leave false in the array, and the filter drops them. An open list in
  // portrait gives `option-pane active menu-active`.
  const { isActive, showMenu, showSearch, showTab, isFs } = view.state;
  const classes = [
    isActive && 'active',
    showMenu && 'menu-active',
    showSearch && 'search-active',
    showTab && 'tab-active',
    isFs && hasFsOnly && 'only-fs-close',
  ];
  return (
    <div class={`option-pane ${classes.filter(Boolean).join(' ')}`}>
      <div class="menu-handle">
        <button
          type="button"
          class="hamburger-btn frame-button"
          aria-label="Menu"
          ref={view.ref('menu-handle')}
          onTouchEnd={(event) => {
            // The mouse events that browsers make of a touch would close the menu again.
            event.preventDefault();
            // This handles touches; onClick remains for the mouse and the keyboard.
            view.toggleMenu();
          }}
          onClick={() => view.toggleMenu()}
        >
          <span class="btn-icon">
            <IconView type="menu" />
          </span>
        </button>
      </div>
      {currentSlide && (
        <BottombarView
          ref={view.ref('bb')}
          player={model}
          slide={currentSlide}
          timers={timers}
          hasSearch={view.hasSearch()}
          toggleSearchUi={() => view.onToggleSearchUi()}
        />
      )}
      <SidebarMobileView
        ref={view.ref('sidebar')}
        model={model}
        tabChanged={() => view.onTabChange()}
        closeTab={() => view.closeTab()}
        toggleMenu={() => view.toggleMenu()}
      />
    </div>
  );
}
