/*
 * Draws the outline and, during a search, the list of what was found, both through MenuLevel with
 * one shared look. Clicks and keys are handled here for all entries: a click is read back from the
 * anchor's href, checked against the slide's lock and the menu's flow, and sent on as an event.
 * The trail's `here` decides what unfolds, by way of the entries that have put themselves into
 * `items`. A new last place in `places` is announced once it is drawn, so that others can scroll
 * to it.
 */
import type { FrameEventName, MenuOptions } from '../../../../course-data/index.ts';
import { events } from '../../../base/events.ts';
import { pubSub } from '../../../base/pubSub.ts';
import type { Link } from '../../../course/frame/Link.ts';
import type { Links } from '../../../course/frame/Links.ts';
import { type Choice, isClosed, isScene, isVisited } from '../../../course/frame/menuFlow.ts';
import type { Trail } from '../../../course/frame/Trail.ts';
import { playerGlobals } from '../../../course/scenes/playerGlobals.ts';
import { windowManager } from '../../../course/windows/windowManager.ts';
import { detection } from '../../../device/detection.ts';
import { BaseView, type ViewProps } from '../../../view/BaseView.ts';
import * as dom from '../../../view/dom/dom.ts';
import type { Tabbable } from '../../../view/keyboard/keyManager.ts';
import { extendView } from '../../../view/viewOverride.ts';
import { type MenuItemView, MenuLevel, type MenuLook } from './MenuItemView.tsx';

interface Props extends ViewProps {
  outline: Links;
  /** What a search has found stands in place of the outline. */
  found?: readonly Link[];
  trail: Trail;
  /** The trail's, as of this drawing. */
  places: ReadonlySet<string>;
  options: MenuOptions;
  /** As much of what was found as is drawn by now. */
  shown?: number;
  onSelectMenuItem?(): void;
}

/** Entries in reach: those in a folded section wait until it is opened. */
const ENTRIES =
  '.list-item:not(.outline-links-collapse > .outline-list .list-item, [hidden] .list-item)';

/** The entries of the menu: where the learner is, has been and may go. */
export class MenuTreeView extends BaseView<Props> {
  static {
    extendView(this, {
      displayName: 'SearchResults',
      template: markup,
      subscriptions: { [events.player.RESET]: 'redraw' },
    });
  }

  /**
   * Entries add themselves when they mount and leave when they unmount, so this holds what is
   * drawn in both lists.
   */
  declare items: Set<MenuItemView>;
  /** The one that the keyboard is on, or was last. */
  declare private entry?: HTMLElement;
  /** Before the search: how far the outline was scrolled, and where the learner was. */
  declare private beforeSearch?: { top?: number; current?: string };

  override willMount(): void {
    // Has to exist before the first drawing, which hands it to every entry.
    this.items = new Set();
    this.listenTo(this.props.trail, 'change:here', this.followSlide);
  }

  override didMount(): void {
    // The listener hears only of changes; a slide that was already there needs this call.
    this.followSlide();
  }

  override willUpdate({ found }: Props): void {
    // Goes on only when a search begins. Further results must not overwrite what was noted, as the
    // scroll position would then be that of the found list.
    if (!found || this.props.found) return;
    this.beforeSearch = { top: this.el?.scrollTop, current: lastOf(this.props.places) };
  }

  override didUpdate({ places, found }: Props): void {
    // Compares only whether there is a list, so new results in a running search don't scroll back
    // to the top. `places` and `found` are those of the drawing before.
    if (!found !== !this.props.found) this.onListExchanged();
    if (lastOf(places) !== lastOf(this.props.places)) this.tellOfSelection();
  }

  redraw(): void {
    // Entries still compare their own marks, so only those that look different now are drawn
    // again.
    this.forceUpdate();
  }

  /** Unfolds what holds the slide and, if the author wants that, folds what the learner has left. */
  followSlide(): void {
    const { trail, options, outline } = this.props;
    const here = trail.get('here');
    // A slide that isn't in the menu leaves it as it is.
    if (!here || !outline.findDeep(here)) return;
    const isFolding = options.autocollapse && !detection.isMobile;
    for (const item of this.items) {
      const { link, below } = item.props;
      // Slides have nothing to unfold, nor do found entries, which are drawn without what is below
      // them.
      if (!below) continue;
      const isHolding = link.isOrHasChild(here);
      // With autocollapse, going from section 2 to section 3 folds 2 and unfolds 3. A section
      // opened by hand that holds nothing of `earlier` stays open.
      const isLeft = isFolding && !isHolding && link.holdsAny(trail.get('earlier'));
      // An entry that is already right is left alone, since each toggle also triggers an event.
      if ((isHolding || isLeft) && item.state.expanded !== isHolding) item.toggle(isHolding);
    }
  }

  private tellOfSelection(): void {
    // A slide that isn't in the list shown has no marked entry, and there is nothing to tell.
    if (!this.find('.menu-item-selected')) return;
    this.props.onSelectMenuItem?.();
    pubSub.trigger(events.menuLinksListItem.ITEM_SELECTED);
  }

  private onListExchanged(): void {
    const { found, places } = this.props;
    // It belongs to the list that has just gone or been hidden.
    this.entry = undefined;
    if (this.el) this.el.scrollTop = found ? 0 : (this.beforeSearch?.top ?? 0);
    // The list is longer or shorter now.
    pubSub.trigger(events.menuLinksListItem.TOGGLE);
    // If the learner is still where the search began, the old scroll position stands. Otherwise
    // the menu has to scroll to the new place.
    const hasLedElsewhere = !found && this.beforeSearch?.current !== lastOf(places);
    if (hasLedElsewhere) pubSub.trigger(events.menuLinksListItem.ITEM_SELECTED);
  }

  // Where a click leads

  onClick(event: MouseEvent): void {
    const target = event.target as Element;
    const anchor = target.closest<HTMLElement>('a[href]');
    if (!anchor) return;
    // The href only carries the id; the browser must not follow it.
    event.preventDefault();
    // It folds and unfolds, and leads nowhere.
    if (dom.closest(target, dom.isIconNode)) return;
    const choice = choiceOf(anchor);
    // For a scene the two differ: the visit is checked for its first entry, while `isClosed` is
    // asked about the scene itself. A scene without entries has no goal, and the click ends.
    const goal = isScene(choice.id) ? firstBelow(anchor) : choice;
    if (!goal?.id || windowManager.getCurrentWindowSlide()?.get('slideLock')) return;

    const { trail, options } = this.props;
    const isRefused = options.flow === 'restricted' && !isVisited(goal, trail);
    // Only a course that has this event answers a refused click. Without it, the check below
    // decides.
    if (isRefused && playerGlobals.presentation?.eventByName(RESTRICTED)) {
      pubSub.trigger(events.presentation.ON_OBJECT_EVENT, RESTRICTED);
      return;
    }
    if (isClosed(choice, options.flow, trail)) return;
    if (goal.isActionLink) pubSub.trigger(events.actionlink.EVENT, goal.id);
    else pubSub.trigger(events.request.NEXT_SLIDE, goal.id);
  }

  // The keyboard

  override getFocusTarget({ target }: Event): Tabbable | undefined {
    const entry = (target as Element).closest<HTMLElement>('.list-item');
    if (!entry) return undefined;
    // Arrow keys go on from the entry that was focused or clicked last.
    this.entry = entry;
    return this;
  }

  override stealFocus(_item: Tabbable, byClick?: boolean): void {
    if (!byClick) this.setState({ tabFocused: true });
    this.entry = this.startingEntry();
    this.entry?.focus();
  }

  override releaseFocus(): void {
    // `entry` is kept, so the keyboard can come back to the same place.
    this.entry?.blur();
    this.setState({ tabFocused: false });
  }

  override actionKeyCallback(): boolean {
    // Takes the same way as a mouse click, with the same checks.
    this.entry?.click();
    return true;
  }

  override treeKeyCallback(_item: Tabbable, isDown: boolean, keys: Keys): boolean {
    if (keys.LEFT || keys.RIGHT) this.fold(Boolean(keys.LEFT));
    else {
      // Collected anew at each key, since folding changes what is in reach.
      const entries = this.findAll(ENTRIES);
      const place = entries.indexOf(this.entry as HTMLElement);
      // Above the first entry or below the last there is none, and `goTo` then stays with the
      // present one.
      this.goTo(entries[place + (isDown ? 1 : -1)]);
    }
    return true;
  }

  override edgeKeyCallback(_item: Tabbable, isEnd: boolean): boolean {
    this.goTo(this.findAll(ENTRIES).at(isEnd ? -1 : 0));
    return true;
  }

  private goTo(entry = this.entry): void {
    this.entry = entry;
    entry?.focus();
  }

  private startingEntry(): HTMLElement | undefined {
    const entries = this.findAll(ENTRIES);
    const isHere = (entry: HTMLElement) => entry.classList.contains('cs-selected');
    // The remembered entry may have been folded away since; then the current slide's entry is
    // next, then the first.
    return entries.find((entry) => entry === this.entry) ?? entries.find(isHere) ?? entries[0];
  }

  private fold(isFolding: boolean): void {
    const isFolded = this.entry?.closest('.item-collapsible')?.matches('.outline-links-collapse');
    const arrow = this.entry?.querySelector<HTMLElement>('.icon-carrot');
    // A slide has no arrow, so nothing happens even if the section around it is folded or open.
    if (isFolded !== isFolding) arrow?.click();
  }
}

type Keys = Record<string, boolean | undefined>;

/** What the course does when the learner may not go there yet. */
const RESTRICTED: FrameEventName = 'nav_restricted_mode';

/**
 * A set keeps the order in which places were added; an empty one gives undefined.
 */
const lastOf = (places: ReadonlySet<string>): string | undefined => [...places].at(-1);

const choiceOf = (anchor: HTMLElement): Choice => ({
  id: anchor.getAttribute('href')?.slice(1) ?? '',
  isActionLink: anchor.dataset.actionlink !== undefined,
});

/** Choosing a scene does what its first entry does. */
function firstBelow(anchor: HTMLElement): Choice | undefined {
  const first = anchor.nextElementSibling?.querySelector<HTMLElement>('.list-item');
  return first ? choiceOf(first) : undefined;
}

function lookOf(view: MenuTreeView): MenuLook {
  const { places, options, trail } = view.props;
  const { flow, wrapListItems, tooltips, autonumber } = options;
  return {
    places,
    current: lastOf(places),
    isNested: true,
    showDisplayText: true,
    wrap: Boolean(wrapListItems),
    hasTooltips: Boolean(tooltips),
    isNumbered: Boolean(autonumber),
    isClosed: (link) => isClosed(asChoice(link), flow, trail),
    showsClosed: flow === 'restricted',
    isRestricted: (link) =>
      detection.isMobile &&
      link.links().length > 0 &&
      isClosed({ id: link.path, isActionLink: true }, flow, trail),
    items: view.items,
  };
}

function positionsIn(links: Links, prefix = ''): Map<string, string> {
  const entries = links.toArray().flatMap((link, index) => {
    // The third entry below the second gets "2." as prefix and becomes "2.3".
    const position = `${prefix}${index + 1}`;
    return [[link.path, position] as const, ...positionsIn(link.links(), `${position}.`)];
  });
  return new Map(entries);
}

const asChoice = (link: Link): Choice => ({ id: link.path, isActionLink: link.isActionLink });

function markup(view: MenuTreeView) {
  const { outline, found, shown, options } = view.props;
  // During a search the outline gets this look without `current`, so only a found entry can be
  // marked as selected.
  const look = lookOf(view);
  const marks = [options.autonumber && 'nested-numbering', options.wrapListItems && 'wrap-list'];
  return (
    <div
      class={`panel-content panel-content-menu ${view.state.tabFocused ? 'focused' : ''}`}
      tabIndex={-1}
    >
      <div
        class={`outline ${marks.filter(Boolean).join(' ')}`}
        onClick={(event) => view.onClick(event)}
      >
        {/* It stays, since a menu of a thousand slides would take its time to come back. */}
        <MenuLevel
          links={outline.toArray()}
          level={1}
          prefix=""
          look={found ? { ...look, current: undefined } : look}
          isHidden={found !== undefined}
        />
        {found && (
          <MenuLevel
            links={found}
            shown={shown}
            level={1}
            prefix=""
            look={{
              ...look,
              isNested: false,
              showDisplayText: false,
              positions: positionsIn(outline),
            }}
          />
        )}
      </div>
    </div>
  );
}
