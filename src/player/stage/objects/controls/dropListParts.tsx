/*
 * Draws the parts of a drop-down list: the closed box, the open rows and a native select laid over
 * the box. The parts keep no state of their own. They read the choice, the hovered row and the
 * opening direction from the view they are given, and hand hovering and choosing back to it. Sizes
 * are in slide pixels inside the drawings, whose viewBox scales them, and are multiplied by
 * winScale for the HTML around them.
 */
import type { ListItem, PathRef, TextItem } from '../../../../course-data/index.ts';
import { hexify, pxify } from '../../../base/utils.ts';
import { LinearBackgroundGradientView } from '../../../drawing/LinearBackgroundGradientView.tsx';
import { rightRoundedRectPath } from '../../../drawing/shapePaths.ts';
import { VectorTextItemView } from '../../../drawing/VectorTextItemView.tsx';
import { ScrollBarView } from '../ScrollBarView.tsx';
import type { DropListView } from './DropListView.tsx';

interface PartProps {
  view: DropListView;
}

/** Slide pixels at the right end of the box, for the arrow. */
const ARROW_WIDTH = 24;
const LINE = '#cecece';

/** The closed box with the chosen entry, or with the author's invitation to choose. */
export function DropListBox({ view }: PartProps) {
  const { model, winScale } = view.props;
  const { width: w, height: h } = view;
  const { isHovered } = view.state;
  // With nothing chosen the index is -1, which finds no entry, so the model's own text shows
  // instead.
  const text = model.origItemsList[view.chosen]?.textdata ?? model.data()?.textdata;
  // The id of a mask counts for the whole page, so the model's id keeps two lists from sharing
  // one. The mask cuts long text off before the arrow.
  const mask = `text-mask-${model.id}`;
  const [hoverColour] = view.fillOf('button_hover')?.colors ?? [];
  // A disabled list never lights up, but leaving it still clears the state, even if it was
  // disabled while hovered.
  const setHovered = (isOver: boolean) => view.setState({ isHovered: isOver && view.isEnabled() });
  return (
    <div class="drop-list-top-container">
      <svg aria-hidden="true" width={w * winScale} height={h * winScale} viewBox={`0 0 ${w} ${h}`}>
        <mask id={mask} maskUnits="userSpaceOnUse">
          <rect width={w - ARROW_WIDTH} height={h} fill="white" />
        </mask>
        <g
          class="drop-list-top eventable"
          data-accepts="events"
          onMouseEnter={() => setHovered(true)}
          onMouseLeave={() => setHovered(false)}
        >
          <rect width={w - 1} height={h - 1} rx={8} stroke={LINE} fill="white" />
          <g mask={`url(#${mask})`}>
            <Text text={text} />
          </g>
          <path
            d={rightRoundedRectPath(w - ARROW_WIDTH, 1, 22, h - 3, 8)}
            fill="url(#drop-list-gradient)"
            stroke={isHovered ? hexify(hoverColour?.rgb ?? '#d5ffff') : 'white'}
          />
          <path d={`M ${w - 25},0 v ${h - 1}`} stroke={LINE} />
          <path
            d={`M ${w - 18.5},${h / 2 - 3} h 10 l -5,5 z`}
            fill="#494949"
            stroke="rgba(255, 255, 255, 0.8)"
          />
        </g>
      </svg>
    </div>
  );
}

/** The open list. */
export function DropListRows({ view }: PartProps) {
  const { winScale, model } = view.props;
  // While closed, the rows are hidden and not removed. maxHeight is already in scaled pixels,
  // unlike the view's width and height.
  const { isOpen, opensUpwards, maxHeight } = view.state;
  const { width } = view;
  const height = view.contentheight();
  // Without a maxHeight the whole list fits, and the element takes the height of its content. With
  // one, the bar gets what the box leaves free: for 240 at a winScale of 2 and a box 30 high, 240
  // / 2 - 30 = 90.
  const needsBar = maxHeight !== undefined;
  return (
    <div
      class={`drop-list-drop-down ${opensUpwards ? 'opens-upwards' : ''}`}
      style={{
        display: isOpen ? 'block' : 'none',
        width: pxify(width * winScale),
        height: needsBar ? pxify(maxHeight) : undefined,
        [opensUpwards ? 'paddingBottom' : 'paddingTop']: pxify(view.height * winScale),
      }}
    >
      <div
        ref={view.ref('rows')}
        class={`drop-list-drop-down-inner ${needsBar ? 'is-scrollable' : ''}`}
      >
        <svg
          class="eventable"
          role="presentation"
          width={width * winScale}
          height={height * winScale}
          viewBox={`0 0 ${width} ${height}`}
        >
          {model.itemslist.map((item, row) => (
            <Row key={row} view={view} item={item} row={row} />
          ))}
        </svg>
      </div>
      {needsBar && (
        <ScrollBarView
          parent={view}
          refName="rows"
          width={width}
          height={maxHeight / winScale - view.height}
          offX={-4}
          offY={opensUpwards ? 0 : view.height}
          winScale={winScale}
        />
      )}
    </div>
  );
}

function Row({ view, item, row }: PartProps & { item: ListItem; row: number }) {
  const { id, origItemsList } = view.props.model;
  // The row counts in itemslist, the order on display, while the chosen index counts in
  // origItemsList. Therefore the choice is found by comparing the entries themselves, not the two
  // numbers.
  const isHovered = view.state.hoveredRow === row;
  const isChosen = origItemsList[view.chosen] === item;
  // The id of the gradient is the same for every row. That works because hoveredRow holds a single
  // number, so no more than one row draws a gradient at a time.
  const fill = isHovered ? view.fillOf('item_hover') : undefined;
  // Hovering wins over being chosen, but aria-selected still tells of the choice.
  const look = isHovered ? 'over' : isChosen ? 'selected' : 'out';
  return (
    <g
      class="drop-list-item"
      id={`${id}-row${row}`}
      role="option"
      aria-label={item.textdata.altText}
      aria-selected={isChosen}
      transform={`translate(0, ${row * view.getItemHeight()})`}
      onMouseEnter={() => view.setState({ hoveredRow: row })}
      onMouseLeave={() => view.setState({ hoveredRow: -1 })}
    >
      {fill && <LinearBackgroundGradientView patternFillId={`${id}-fill`} fill={fill} />}
      <rect
        class={`drop-list-item-${look}`}
        width={view.width}
        height={view.getItemHeight()}
        style={fill && { fill: `url(#${id}-fill)` }}
      />
      <Text text={item.textdata} />
    </g>
  );
}

function Text({ text }: { text?: TextItem }) {
  // Text of another type, or none at all, draws nothing.
  const drawing: PathRef | undefined = text?.type === 'vectortext' ? text.vectortext.pr : undefined;
  return drawing ? <VectorTextItemView pathLib={drawing.l} commandsetId={drawing.i} /> : null;
}

/** Touch devices have a way to choose of their own. It lies unseen over the box. */
export function DropListPicker({ view, label }: PartProps & { label: string }) {
  const { itemslist, origItemsList } = view.props.model;
  // The invitation is option 0, so taking away 1 gives the row in itemslist, and -1 for the
  // invitation. The option values count in origItemsList instead, to match the chosen index that
  // the select shows.
  const choose = ({ currentTarget }: { currentTarget: HTMLSelectElement }) =>
    view.choose(currentTarget.selectedIndex - 1);
  return (
    <select
      ref={view.ref('picker')}
      class="mobile-drop-list"
      aria-label={label}
      disabled={!view.isEnabled()}
      value={String(view.chosen)}
      onChange={choose}
    >
      <option value="-1">-- Select --</option>
      {itemslist.map((item, row) => (
        <option key={row} value={String(origItemsList.indexOf(item))}>
          {item.textdata.altText}
        </option>
      ))}
    </select>
  );
}
