/*
 * Draws the list as two layers over the same places: numbered drop views that take the focus, and
 * above them the containers with the items that are dragged. Both are laid out from itemslist and
 * tops, so they agree on where a place begins. A drop ends in moveItem, which writes ItemOrder to
 * the model; that change passes shouldUpdate, the list is drawn in the new order and didUpdate has
 * the model write the places again. The keyboard moves through the same places with idx. Drags and
 * the scroll listener exist only from setUp on, once the view is shown.
 */
import type { ListItem, NamedFill } from '../../../../course-data/index.ts';
import { pxify } from '../../../base/utils.ts';
import { moved, parseOrder } from '../../../course/objects/itemOrder.ts';
import type { SequenceCtrlSlideObject } from '../../../course/objects/SequenceCtrlSlideObject.ts';
import { BaseView } from '../../../view/BaseView.ts';
import * as dom from '../../../view/dom/dom.ts';
import { keyManager, type Tabbable } from '../../../view/keyboard/keyManager.ts';
import { tabFocusBox } from '../../../view/keyboard/tabFocusBox.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { InnardProps } from '../innard.ts';
import { ScrollBarView } from '../ScrollBarView.tsx';
import { SequenceCtrlDragItemView } from './SequenceCtrlDragItemView.tsx';
import { SequenceCtrlDropView } from './SequenceCtrlDropView.tsx';
import { SequenceDrag } from './SequenceDrag.ts';

interface Props extends InnardProps {
  model: SequenceCtrlSlideObject;
}

/** Slide pixels: above the first item, and between two. */
const TOP = 11;
const GAP = 16;
/** Pixels of the page that may be left when the end counts as seen. */
const NEARLY = 5;

/** A list that the learner brings into order by dragging its items. */
export class SequenceCtrlSlideObjectView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SequenceCtrlSlideObject', template: markup });
  }

  /** Longer lists than the model can remember keep their order here. */
  declare private ownOrder: readonly ListItem[];
  /** The place that the keyboard is at; -1 for the list as a whole. */
  declare private idx: number;
  /**
   * One for each place, not for each item. The containers are keyed by place, so a new order
   * changes what they hold while the drags keep their elements.
   */
  declare private drags: SequenceDrag[];
  declare private stopListeningToScroll?: () => void;

  /**
   * The fields are merely declared above and get their first values here. The order has to be
   * there before the markup reads itemslist, which may fall back on it.
   */
  override willMount(): void {
    this.ownOrder = this.props.model.itemslist;
    this.idx = -1;
    this.drags = [];
  }

  override didMount(): void {
    this.props.model.writePlaces(this.itemslist);
    this.onShown(() => this.isMounted && this.setUp());
  }

  /** Not for every property: a held item lies elsewhere in the page meanwhile. */
  override shouldUpdate({ winScale, playerProps }: Props): boolean {
    // The three names are the properties compared here. Any other property that the markup comes
    // to depend on must be added, or its change will not be drawn.
    const { props } = this;
    const isChanged = (name: string) => playerProps[name] !== props.playerProps[name];
    return winScale !== props.winScale || ['ItemOrder', 'Enabled', 'ReviewMode'].some(isChanged);
  }

  override didUpdate({ playerProps }: Props): void {
    const { model, playerProps: present } = this.props;
    // The drags are made outside the markup, so a redraw alone would leave them with the old
    // state.
    for (const drag of this.drags) drag.isEnabled = this.isEnabled();
    if (playerProps.ItemOrder !== present.ItemOrder) model.writePlaces(this.itemslist);
  }

  override willUnmount(): void {
    // Not there if the view goes before setUp has run.
    this.stopListeningToScroll?.();
    for (const drag of this.drags) drag.destroy();
  }

  override enabledHook(): boolean {
    // A property that is not set counts as disabled.
    return this.props.playerProps.Enabled === true;
  }

  /** In the learner's order. */
  get itemslist(): readonly ListItem[] {
    const { model } = this.props;
    const { itemsListOrder } = model;
    // Each entry of the parsed order is an index into itemsListOrder. If nothing can be parsed,
    // the order kept in this view counts.
    const order = parseOrder(model.prop('ItemOrder') ?? '', itemsListOrder.length);
    return order?.map((item) => itemsListOrder[item] as ListItem) ?? this.ownOrder;
  }

  /** Where each item begins, and after the last one the end. Slide pixels. */
  get tops(): number[] {
    const tops = [TOP];
    for (const { textdata } of this.itemslist) {
      // Heights of 40 and 60 give 11, 67 and 143. An item without a height still takes up the gap.
      tops.push((tops.at(-1) as number) + (textdata.height ?? 0) + GAP);
    }
    return tops;
  }

  contentheight(): number {
    // Includes the gap below the last item. An empty list gives 11.
    return this.tops.at(-1) as number;
  }

  get scroller(): HTMLElement {
    return this.refs.scrollArea as HTMLElement;
  }

  /** Holds what is dragged. */
  get items(): HTMLElement {
    return this.refs.items as HTMLElement;
  }

  /** To just before what stands at the other place. */
  moveItem(from: number, before: number): void {
    const { model } = this.props;
    // Kept before the model is written, since itemslist returns this order whenever ItemOrder
    // cannot be parsed.
    this.ownOrder = moved(this.itemslist, from, before);
    const order = this.ownOrder.map(({ itemdata }) => model.getIndexByData(itemdata));
    // Indexes 2, 0 and 1 become "201". Without a separator, an index of two digits could not be
    // told from two indexes of one digit.
    model.prop('ItemOrder', order.join(''));
  }

  // The keyboard walks from place to place

  stealTab(isShift: boolean): boolean {
    // With three items Tab leads from -1 over 0, 1 and 2. The next step would be 3, which ends the
    // walk with false and puts idx back to -1. Shift leads from 0 to the whole list and from there
    // out.
    const next = this.idx + (isShift ? -1 : 1);
    if (next < -1 || next >= this.itemslist.length) {
      this.idx = -1;
      return false;
    }
    if (next < 0) this.focusWhole();
    else this.focusPlace(next);
    return true;
  }

  override edgeKeyCallback(_item: Tabbable, isEnd: boolean): boolean {
    // In an empty list neither place exists; focusPlace then does nothing, but the answer is still
    // true.
    this.focusPlace(isEnd ? this.itemslist.length - 1 : 0);
    return true;
  }

  innardFocus(_item: Tabbable, byClick?: boolean): void {
    // Whoever comes backwards by keyboard begins at the last place; otherwise the focus goes to
    // the object as a whole.
    if (keyManager.lastShift && !byClick)
      this.htmlReady(() => this.focusPlace(this.itemslist.length - 1));
    else this.props.parent.el?.focus();
    this.idx = -1;
  }

  innardRelease(): void {
    this.idx = -1;
    this.props.parent.el?.blur();
  }

  private focusWhole(): void {
    const { parent } = this.props;
    this.idx = -1;
    parent.el?.focus();
    keyManager.setCurrentItemAndFocus(parent);
  }

  private focusPlace(idx: number): void {
    const place = this.refs[`drop${idx}`] as SequenceCtrlDropView | undefined;
    // A place that is not drawn leaves both the focus and idx as they were.
    if (!place?.el) return;
    this.idx = idx;
    // The browser's own scrolling is held back, because the scroll area is moved below by the
    // recommended amount.
    place.el.focus({ preventScroll: true });
    const top = dom.getScrollRecommendation(this.scroller, place.el);
    // Compared with undefined because 0, the top of the list, is a valid position.
    if (top !== undefined) this.scroller.scrollTop = top;
    // What stands there, without the number.
    tabFocusBox.show(this.findAll('.sequence-ctrl-drag-container')[idx] as Tabbable);
  }

  private setUp(): void {
    this.stopListeningToScroll = dom.on(this.scroller, 'scroll', () => this.checkViewed());
    // A list that fits never sends a scroll event, so it has to be checked once without one.
    this.checkViewed();
    const containers = this.findAll('.sequence-ctrl-drag-container');
    this.drags = containers.map((container, place) => new SequenceDrag(this, container, place));
    for (const drag of this.drags) drag.isEnabled = this.isEnabled();
  }

  private checkViewed(): void {
    const { scrollTop, scrollHeight, clientHeight } = this.scroller;
    // With a content of 800 pixels and 300 of them showing, the end counts as seen from a
    // scrollTop of 495 on. Scrolling back does not take Viewed away.
    if (scrollHeight - scrollTop <= clientHeight + NEARLY) this.props.setPlayerProp('Viewed', true);
  }
}

function markup(view: SequenceCtrlSlideObjectView) {
  const { model, winScale, playerProps } = view.props;
  const { itemslist, tops } = view;
  const width = model.prop('width');
  const height = model.prop('height');
  const px = (length: number) => pxify(length * winScale);
  // Room for the widest number: 22 for up to 9 items, 32 for 10 to 99.
  const numWidth = 22 + 10 * (String(itemslist.length).length - 1);
  const itemWidth = width - (numWidth + 18 + 8 * winScale + 4);
  // Both are slide pixels, so the scale of the window does not affect whether there is a scroll
  // bar.
  const isScrollable = view.contentheight() > height;
  return (
    <div
      class="sequence-ctrl"
      style={{ width: px(width + 4), height: px(height), marginLeft: px(4) }}
    >
      <div
        ref={view.ref('scrollArea')}
        class="sequence-ctrl-scroll-area is-scrollable"
        style={{ width: px(width + 4 - 8), height: px(height) }}
      >
        <ol class="sequence-ctrl-scroll-area-contents">
          {itemslist.map(({ itemdata, textdata }, place) => (
            <SequenceCtrlDropView
              key={`drop${place}`}
              ref={view.ref(`drop${place}`)}
              idx={place}
              width={textdata.width ?? itemWidth}
              height={textdata.height ?? 0}
              numWidth={numWidth}
              yOff={tops[place] as number}
              winScale={winScale}
              label={textdata.altText ?? ''}
              reviewIdx={playerProps.ReviewMode ? model.getIndexByData(itemdata) : undefined}
            />
          ))}
        </ol>
        <div ref={view.ref('items')} aria-hidden>
          {itemslist.map((item, place) => (
            <div
              key={`item${place}`}
              class="sequence-ctrl-drag-container"
              style={{
                transform: `translate(${numWidth * winScale}px, ${(tops[place] as number) * winScale}px)`,
              }}
            >
              <SequenceCtrlDragItemView
                id={`${model.id}-${place}`}
                item={item}
                width={itemWidth}
                winScale={winScale}
                colors={model.get('colors' as never) as NamedFill[] | undefined}
                isEnabled={view.isEnabled()}
              />
            </div>
          ))}
          <div
            class="sequence-ctrl-end"
            aria-hidden
            style={{ top: px(view.contentheight() - 5) }}
          />
        </div>
        {isScrollable && (
          <div class="sequence-ctrl-finger-room" style={{ height: px(view.contentheight()) }} />
        )}
      </div>
      {isScrollable && (
        <ScrollBarView
          parent={view}
          width={width - 4 - 8 * winScale}
          height={height}
          winScale={winScale}
        />
      )}
    </div>
  );
}
