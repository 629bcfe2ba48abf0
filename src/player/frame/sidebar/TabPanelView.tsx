import type { TabRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import type { Player } from '../../course/frame/Player.ts';
import { detection } from '../../device/detection.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { whenFirstSlideShows } from '../../time/firstSlide.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { scaler } from '../../view/scaler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { GlossaryView } from './GlossaryView.tsx';
import { MenuView } from './MenuView.tsx';
import { MicroScrollBarView } from './MicroScrollBarView.tsx';
import { NotesView } from './NotesView.tsx';
import { ResourcesView } from './ResourcesView.tsx';

interface Props extends ViewProps {
  config: TabRecord;
  model: Player;
  activeTab?: TabRecord;
  /** The layout in force offers it. */
  isLive: boolean;
  panelClass: string;
  /** An entry of the menu has become the current one. */
  onSelectMenuItem?(): void;
}

/** Milliseconds: panels that nobody sees let the others go first. */
const PATIENCE = 300;

/** Display frames by which the entries around it have got their heights. */
const LOOKS = 5;

/** What a tab shows, with its slim scroll bar. */
export class TabPanelView extends BaseView<Props, { isDrawn: boolean }> {
  static {
    extendView(this, {
      displayName: 'TabPanel',
      template: markup,
      subscriptions: {
        [events.menuLinksListItem.ITEM_SELECTED]: 'showSelectedItem',
        // Also when the window has another size now, and when a closed sidebar has opened.
        [events.sidebar.RESIZING]: 'showSelectedItem',
        [events.detection.ORIENTATION_CHANGE]: 'showSelectedItem',
      },
    });
  }

  /** Above 0 while the menu is looked after. */
  declare private looksLeft: number;

  override getInitialState() {
    return { isDrawn: false };
  }

  override willMount(): void {
    this.looksLeft = 0;
  }

  override didMount(): void {
    whenFirstSlideShows(() => {
      if (this.isActive()) this.draw();
      else setTimeout(() => this.draw(), PATIENCE);
    });
  }

  override didUpdate({ activeTab }: Props): void {
    if (activeTab !== this.props.activeTab && this.isActive()) this.draw();
    this.showSelectedItem();
  }

  isActive(): boolean {
    return this.props.activeTab === this.props.config;
  }

  private draw(): void {
    if (this.isMounted) this.setState({ isDrawn: true });
  }

  /**
   * Scrolls the menu until the learner's place in the course is in view. The browser guesses the
   * height of entries until they come into view, and long ones move the others.
   */
  showSelectedItem(): void {
    if (this.props.config.name !== 'outline' || !this.isActive()) return;
    const isLooking = this.looksLeft > 0;
    this.looksLeft = LOOKS;
    // A sidebar that moves asks anew at every display frame.
    if (!isLooking) this.lookForSelectedItem();
  }

  private lookForSelectedItem(): void {
    if (this.isMounted) this.scrollToSelectedItem();
    displayFrames.afterNext(() => {
      this.looksLeft -= 1;
      if (this.looksLeft > 0) this.lookForSelectedItem();
    });
  }

  private scrollToSelectedItem(): void {
    const item = this.find('.menu-item-selected')?.getBoundingClientRect();
    // One in a folded chapter has no place.
    if (!item?.height) return;
    // On mobile devices the panel as a whole may scroll.
    const scroller = [this.find('.panel-content-menu'), this.el].find(isScrolling);
    if (!scroller) return;

    const list = scroller.getBoundingClientRect();
    // The last lines fade out.
    const fading = Number.parseFloat(getComputedStyle(scroller).paddingBottom) || 0;
    const above = item.top - list.top;
    // Below a presenter, the panel goes on beyond the edge of a low window.
    const below = item.bottom - Math.min(list.bottom - fading, innerHeight);
    if (below <= 0 && above >= 0) return;
    const isLandscapePhone = detection.isMobile && detection.orientation === 'landscape';
    const margin = item.height * (isLandscapePhone ? 1 : 0.25);
    const distance = above < 0 ? above - margin : below + margin;
    scroller.scrollTop += distance / Math.min(1, scaler.getScale());
  }
}

const isScrolling = (element?: HTMLElement): boolean =>
  element !== undefined &&
  element.scrollHeight > element.clientHeight &&
  /auto|scroll/.test(getComputedStyle(element).overflowY);

function markup(view: TabPanelView) {
  const { config, isLive, panelClass } = view.props;
  const classes = [
    'cs-menu cs-panel is-scrollable',
    view.isActive() && isLive ? 'cs-selected active' : 'hidden',
    panelClass,
    view.state.tabFocused && 'focused',
  ];
  return (
    <section
      id={`panel-${config.name}`}
      class={classes.filter(Boolean).join(' ')}
      role="presentation"
      aria-labelledby={`tab-${config.name}`}
      style={{ maxHeight: maxHeight() }}
    >
      {view.state.isDrawn && <Content view={view} />}
      {view.state.isDrawn && (
        <MicroScrollBarView
          ref={view.ref('microScrollBar')}
          parent={view}
          targetClass="panel-content"
          name={config.name}
        />
      )}
    </section>
  );
}

function maxHeight(): string {
  const isOnPhone = detection.isPhone && !detection.isBrenn && !detection.isOxby;
  return isOnPhone ? `${innerHeight - 100}px` : 'calc(100vh - 100px)';
}

function Content({ view }: { view: TabPanelView }) {
  const { config, model, activeTab, onSelectMenuItem } = view.props;
  const options = model.controlOptions();
  switch (config.name) {
    case 'outline':
      return (
        <MenuView
          ref={view.ref('menu')}
          model={model.navData()}
          notesData={model.notesData()}
          options={options.menuOptions()}
          hasSearch={Boolean(options.controls().get('search'))}
          title={options.sidebarOptions().get('titleText')}
          onSelectMenuItem={onSelectMenuItem}
        />
      );
    case 'glossary':
      return <GlossaryView ref={view.ref('glossary')} collection={model.glossaryData()} />;
    case 'resources':
      return <ResourcesView ref={view.ref('resources')} model={model.resourceData()} />;
    case 'transcript':
      return (
        <NotesView ref={view.ref('notes')} activeTab={activeTab} collection={model.notesData()} />
      );
    default:
      return null;
  }
}
