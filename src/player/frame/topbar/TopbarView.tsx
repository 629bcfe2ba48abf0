/*
 * Draws the strip with title, times, tabs and menu control, and hands all work on the sidebar to a
 * SidebarDoor. The door is made and started once the strip is mounted, and stopped when it goes.
 * Clicks on the menu control and events about slides, forced opening and turning are passed on to
 * it. What the strip shows depends on the options of the player's model, which are read anew at
 * each drawing.
 */
import { events } from '../../base/events.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Timer } from '../../course/questions/Timer.ts';
import type { Presentation } from '../../course/scenes/Presentation.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { extendView } from '../../view/viewOverride.ts';
import { ElapsedAndTotalTimeView } from '../playback/ElapsedAndTotalTimeView.tsx';
import { Timers } from '../playback/Timers.tsx';
import { SidebarDoor } from './sidebarDoor.ts';
import { TopTabsView } from './TopTabsView.tsx';

interface Props extends ViewProps {
  model: Player;
  presentation: Presentation;
  timers: Timer[];
  /**
   * With 'left' the door moves the sidebar's contents by -30 pixels as it closes, with any other
   * value by 30.
   */
  sidebarPos?: string;
  /** The sidebar starts closed. */
  sidebarClosed: boolean;
}

/** The strip above the slide, with the control that opens and closes the sidebar. */
export class TopbarView extends BaseView<Props, { hamburgerOver: boolean }> {
  static {
    extendView(this, {
      displayName: 'Topbar',
      template: markup,
      subscriptions: {
        [events.slide.HAS_MOUNTED]: 'onSlideMounted',
        [events.sidebar.FORCE_OPEN]: 'onForceOpen',
      },
    });
  }

  declare private door: SidebarDoor;

  override getInitialState() {
    return { hamburgerOver: false };
  }

  override didMount(): void {
    this.door = new SidebarDoor(this.props.sidebarPos);
    this.door.start(this.props.sidebarClosed);
    // Only a phone listens for turning. The door's start has already fitted the panels once for
    // the way it is held now.
    if (detection.isTouchableThemeAndPhone) {
      this.addSubscription(events.detection.ORIENTATION_CHANGE, 'onTurn');
    }
  }

  override willUnmount(): void {
    // Takes the door's listeners off the window and the document, which outlive this view.
    this.door.stop();
  }

  onSlideMounted(): void {
    // A slide may mount before didMount has made the door; then there is nothing to close yet.
    this.door?.makeRoom();
  }

  onForceOpen(): void {
    this.door.forceOpen();
  }

  onTurn(): void {
    this.door.onTurn();
  }

  toggleSidebar(): void {
    // The highlight goes with the click, even if the mouse stays over the icon, and comes back
    // when it enters again.
    this.setState({ hamburgerOver: false });
    this.door.toggle();
  }

  options() {
    return this.props.model.controlOptions().sidebarOptions();
  }
}

function markup(view: TopbarView) {
  const { model, presentation, timers, sidebarPos } = view.props;
  const options = view.options();
  // Without an enabled title the heading stays in the page but is empty, while the visible wrapper
  // is left out.
  const title = options.get('titleEnabled') ? options.get('titleText') : undefined;
  // One of the two link lists is enough, as TopTabsView joins left and right into a single row.
  const hasLinks = options.tabs().has('linkLeft') || options.tabs().has('linkRight');
  return (
    <header class="header-primary">
      <div class="top-ui-bg" />
      <h1 class="presentation-title cs-title invisible">{title}</h1>
      {options.get('titleEnabled') && (
        <div class="presentation-title-wrapper">
          <div class="presentation-title cs-title">
            <span class="title-text">{title}</span>
          </div>
        </div>
      )}
      {model.controlOptions().controls().get('elapsedandtotaltime') && (
        <ElapsedAndTotalTimeView presentation={presentation} />
      )}
      <Timers view={view} timers={timers} options={options} />
      {hasLinks && (
        <div class="top-tabs">
          <TopTabsView
            ref={view.ref('topTabs')}
            model={model}
            align="none"
            sidebarPos={sidebarPos}
          />
        </div>
      )}
      <MenuControl view={view} />
    </header>
  );
}

/**
 * The hover state lives in the TopbarView, so that toggleSidebar can reset it.
 */
function MenuControl({ view }: { view: TopbarView }) {
  return (
    <div
      class={`menu-icon-wrapper ${view.state.hamburgerOver ? 'menu-icon-wrapper-hover' : ''}`}
      onMouseEnter={() => view.setState({ hamburgerOver: true })}
      onMouseLeave={() => view.setState({ hamburgerOver: false })}
      onClick={() => view.toggleSidebar()}
    >
      <IconView type="menu" />
    </div>
  );
}
