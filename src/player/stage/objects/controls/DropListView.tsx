import type { NamedFill } from '../../../../course-data/index.ts';
import { events } from '../../../base/events.ts';
import { clamp, pxify } from '../../../base/utils.ts';
import { detection } from '../../../device/detection.ts';
import { BaseView } from '../../../view/BaseView.ts';
import * as dom from '../../../view/dom/dom.ts';
import { keyManager } from '../../../view/keyboard/keyManager.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { DropListProps } from './DropListSlideObjectView.tsx';
import { DropListBox, DropListPicker, DropListRows } from './dropListParts.tsx';
import { liftAbove, placeList, putBack } from './floatingList.ts';

interface Props extends DropListProps {
  /** The element that moves between the slide and the top of the player. */
  carrier: HTMLElement;
  /** Its place on the slide. */
  home: HTMLElement;
}

interface State {
  isOpen: boolean;
  isHovered: boolean;
  /** The lit row, by its place in the list; -1 for none. */
  hoveredRow: number;
  /** There is no room for a row below the box. */
  opensUpwards: boolean;
  /** Window pixels, when the player ends before the list does. */
  maxHeight?: number;
  /** In place of the authored width, once the answer has been reviewed. */
  reviewWidth?: number;
}

/** Slide pixels by which a row is higher than the closed box. */
const ROW_GAP = 8;

/** A box with the chosen entry. Pressed, it opens the list that the learner chooses from. */
export class DropListView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'DropList',
      template: markup,
      subscriptions: { [events.slideContainer.POSITIONED]: 'onPositioned' },
      shortEvents: {
        model: { setReview: 'onSetReview', trueVisibilityChanged: 'onVisibilityChanged' },
      },
    });
  }

  declare private stopFollowing?: () => void;
  /** How far the list was scrolled when the learner pressed. */
  declare private pressedAt?: number;

  override getInitialState(): State {
    return { isOpen: false, isHovered: false, hoveredRow: -1, opensUpwards: false };
  }

  override didUpdate(): void {
    if (!this.isEnabled()) this.close();
  }

  override isEnabled(): boolean {
    return this.props.playerProps.Enabled === true;
  }

  /** In the author's order, however the rows are shuffled; -1 for none. */
  get chosen(): number {
    return this.props.playerProps.SelectedItemIndex as number;
  }

  get width(): number {
    return this.state.reviewWidth ?? this.props.model.width() ?? 0;
  }

  get height(): number {
    return this.props.model.height() ?? 0;
  }

  getItemHeight(): number {
    return this.height + ROW_GAP;
  }

  /** Slide pixels, of all rows. */
  contentheight(): number {
    return this.props.model.itemslist.length * this.getItemHeight();
  }

  fillOf(name: string): NamedFill['fill'] | undefined {
    return this.props.model.get('colors')?.find((colour) => colour.name === name)?.fill;
  }

  // Opening and closing

  /** The picker of touch devices opens by itself. */
  open(): void {
    if (this.state.isOpen || !this.isEnabled() || this.refs.picker) return;
    const { body } = document;
    const press = () => {
      this.pressedAt = this.scroller?.scrollTop;
    };
    // Before anything else hears of it: the press may be the end of the list.
    const release = (event: Event) => this.onRelease(event);
    const offs = [
      dom.on(body, 'mousedown', press, true),
      dom.on(body, 'touchstart', press, true),
      dom.on(body, 'mouseup', release, true),
      dom.on(body, 'touchend', release, true),
      keyManager.closeByEscape(() => this.close()),
    ];
    this.stopFollowing = () => {
      for (const off of offs) off();
    };
    this.setState({ isOpen: true, hoveredRow: this.placeOf(this.chosen) });
    this.position();
    this.reveal(this.state.hoveredRow);
  }

  close(): void {
    if (!this.state.isOpen) return;
    this.stopFollowing?.();
    putBack(this.props.carrier, this.props.home);
    this.setState({ isOpen: false, hoveredRow: -1 });
  }

  private position(): void {
    const { parent, carrier, winScale } = this.props;
    const room = liftAbove(carrier, parent, winScale);
    const { opensUpwards, maxHeight } = placeList(
      { above: room.above / winScale, below: room.below / winScale },
      { box: this.height, row: this.getItemHeight(), all: this.contentheight() },
    );
    this.setState({ opensUpwards, maxHeight: maxHeight && maxHeight * winScale });
  }

  onPositioned(): void {
    this.htmlReady(() => {
      if (this.state.isOpen) this.position();
    });
  }

  onVisibilityChanged(isVisible: boolean): void {
    if (!isVisible) this.close();
  }

  onSetReview(isReviewing: boolean): void {
    const reviewWidth = this.props.model.get('reviewwidth');
    if (isReviewing && reviewWidth) this.setState({ reviewWidth });
  }

  /** A press on the box opens the list, and its end leaves it open. Any other one closes it. */
  private onRelease(event: Event): void {
    const target = event.target as Element;
    // The slide below is not to hear a click.
    if (event.type === 'touchend' && event.cancelable) event.preventDefault();
    const hasScrolled = this.pressedAt !== undefined && this.pressedAt !== this.scroller?.scrollTop;
    if (hasScrolled) return;
    // Screen readers press the list or its object as a whole.
    const isOnBox =
      target === this.el || target === this.props.parent.el || target.closest('.drop-list-top');
    const row = this.findAll('.drop-list-item').findIndex((each) => each.contains(target));
    if (!isOnBox) this.close();
    if (row >= 0) this.choose(row);
    if (isOnBox || row >= 0) keyManager.focusItem(this.props.parent, true);
  }

  // Choosing

  /** By the row's place in the list. */
  choose(row: number): void {
    const { model, setPlayerProp } = this.props;
    const item = model.itemslist[row];
    if (!item || !this.isEnabled()) return;
    // What watches the index finds the entry already there.
    setPlayerProp('SelectedItemData', item.itemdata);
    setPlayerProp('SelectedItemIndex', model.origItemsList.indexOf(item));
  }

  private placeOf(index: number): number {
    const { origItemsList, itemslist } = this.props.model;
    const item = origItemsList[index];
    return item ? itemslist.indexOf(item) : -1;
  }

  // The keyboard

  takeFocus(): void {
    ((this.refs.picker as HTMLElement | null) ?? this.el)?.focus();
  }

  leave(): void {
    this.close();
    this.el?.blur();
  }

  toggle(): void {
    if (this.state.isOpen) this.close();
    else this.open();
    this.takeFocus();
  }

  /** Chooses the next row, or the one before. */
  step(by: 1 | -1): void {
    this.goTo(this.placeOf(this.chosen) + by);
  }

  /** Chooses the row at that place, or the nearest that there is. */
  goTo(place: number): void {
    if (!this.isEnabled()) return;
    if (!this.state.isOpen) this.toggle();
    const last = this.props.model.itemslist.length - 1;
    const row = clamp(0, last, place);
    this.setState({ hoveredRow: row });
    this.choose(row);
    this.reveal(row);
  }

  private get scroller(): HTMLElement | undefined {
    return this.refs.rows as HTMLElement | undefined;
  }

  private reveal(row: number): void {
    const { scroller } = this;
    if (!scroller || row < 0) return;
    const { winScale } = this.props;
    const top = row * this.getItemHeight() * winScale;
    const bottom = top + this.getItemHeight() * winScale;
    const isSeen =
      top >= scroller.scrollTop && bottom <= scroller.scrollTop + scroller.clientHeight;
    if (!isSeen) scroller.scrollTop = top - this.height * winScale;
  }
}

function markup(view: DropListView) {
  const { model, winScale } = view.props;
  const { isOpen, hoveredRow } = view.state;
  const box = { width: pxify(view.width * winScale), height: pxify(view.height * winScale) };
  const chosen = model.origItemsList[view.chosen]?.textdata.altText;
  const label = chosen ?? (view.props.playerProps.accessibleText as string);
  if (detection.isMobileOrTouchableTheme) {
    return (
      <div class="drop-list" style={box}>
        <DropListBox view={view} />
        <DropListPicker view={view} label={label} />
      </div>
    );
  }
  return (
    <div
      class="drop-list"
      style={box}
      tabIndex={-1}
      role="listbox"
      aria-expanded={isOpen}
      aria-label={label}
      aria-disabled={!view.isEnabled()}
      aria-activedescendant={isOpen && hoveredRow >= 0 ? `${model.id}-row${hoveredRow}` : undefined}
      onMouseDown={() => view.open()}
      onTouchStart={() => view.open()}
    >
      <DropListRows view={view} />
      <DropListBox view={view} />
    </div>
  );
}
