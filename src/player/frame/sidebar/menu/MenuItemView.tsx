import { events } from '../../../base/events.ts';
import { pubSub } from '../../../base/pubSub.ts';
import { shallowEqual } from '../../../base/utils.ts';
import type { Link } from '../../../course/frame/Link.ts';
import { isScene } from '../../../course/frame/menuFlow.ts';
import { IconView } from '../../../view/icons/IconView.tsx';
import { stringTabler } from '../../../view/stringTabler.ts';
import { Component } from '../../../view/view.ts';

/** What all entries of the menu share. */
export interface MenuLook {
  /** The paths of scenes and slides and the ids of action links, the latest last. */
  places: ReadonlySet<string>;
  /** The last of them. */
  current?: string;
  /** Entries below others show, too. */
  isNested: boolean;
  /** "2.3", by path: of what a search has found, the places in the menu. */
  positions?: ReadonlyMap<string, string>;
  /** The author's words, even where the slide has a title. */
  showDisplayText: boolean;
  wrap: boolean;
  hasTooltips: boolean;
  isNumbered: boolean;
  /** The learner can't choose it, or not yet. */
  isClosed(link: Link): boolean;
  /** Closed entries look so. Where all of them are, none stands out. */
  showsClosed: boolean;
  /** Mobile devices don't even unfold it. */
  isRestricted(link: Link): boolean;
  /** Every entry names itself here as long as it is there. */
  items: Set<MenuItemView>;
}

interface LevelProps {
  links: readonly Link[];
  /** As many of them as are drawn by now. */
  shown?: number;
  /** From 1. */
  level: number;
  /** What their numbers begin with: "2." */
  prefix: string;
  look: MenuLook;
  isHidden?: boolean;
}

/** The entries of one level. */
export function MenuLevel({ links, shown, level, prefix, look, isHidden }: LevelProps) {
  return (
    <ol class="outline-list" role={level === 1 ? 'tree' : 'group'} hidden={isHidden}>
      {links.slice(0, shown).map((link, index) => {
        const title = look.showDisplayText ? undefined : link.slidetitle();
        const label = title || (link.displaytext() ?? '');
        const position = look.positions ? look.positions.get(link.path) : `${prefix}${index + 1}`;
        const number = look.isNumbered && position ? `${position}. ` : '';
        const below = look.isNested ? link.links().toArray() : [];
        return (
          // An entry stands for a place in the list: what is unfolded stays so when others come.
          <MenuItemView
            key={index}
            link={link}
            label={label}
            tooltip={!look.wrap && look.hasTooltips ? number + label : undefined}
            position={position}
            number={index}
            total={links.length}
            level={level}
            {...marksOf(link, look)}
            showsClosed={look.showsClosed}
            wrap={look.wrap}
            items={look.items}
            below={
              below.length > 0 && { links: below, level: level + 1, prefix: `${position}.`, look }
            }
            marksBelow={allMarks(below, look)}
          />
        );
      })}
    </ol>
  );
}

/** What changes about an entry while the course runs. */
interface Marks {
  /** The learner is here. */
  isCurrent: boolean;
  isSeen: boolean;
  isClosed: boolean;
  isRestricted: boolean;
  /** How the learner has done on its slide. */
  result?: string;
}

function marksOf(link: Link, look: MenuLook): Marks {
  const isCurrent = link.path !== '' && link.path === look.current;
  return {
    isCurrent,
    isSeen: !isCurrent && [link, ...link.links()].some(({ path }) => look.places.has(path)),
    isClosed: look.isClosed(link),
    isRestricted: look.isRestricted(link),
    result: link.getResult(),
  };
}

/** Of the entries and all below them, as one text that is quickly compared. */
const allMarks = (links: readonly Link[], look: MenuLook): string =>
  links
    .map((link) => {
      const below = allMarks(link.links().toArray(), look);
      return [link.path, ...Object.values(marksOf(link, look)), below].join();
    })
    .join(';');

/** Plain values wherever possible: of a thousand entries only those that changed are drawn again. */
interface Props extends Marks {
  link: Link;
  label: string;
  tooltip?: string;
  /** "2.3"; nothing for a slide that is not in the menu. */
  position?: string;
  /** Among the entries of its level, from 0. */
  number: number;
  total: number;
  level: number;
  showsClosed: boolean;
  wrap: boolean;
  below: LevelProps | false;
  /** `below` is new with each drawing; as long as these stay the same, it looks as before. */
  marksBelow: string;
  items: Set<MenuItemView>;
}

let count = 0;

/**
 * An entry of the menu, which may unfold to others. There may be a thousand of them, and none takes
 * the focus or hears events, so they do without what other views are built on.
 */
export class MenuItemView extends Component<Props, { expanded: boolean }> {
  /** Tells apart the descriptions of entries that are alike. */
  declare serial: number;

  constructor(props: Props) {
    super(props);
    count += 1;
    this.serial = count;
    this.state = { expanded: Boolean(props.link.expand()) };
  }

  override componentDidMount(): void {
    this.props.items.add(this);
  }

  override componentWillUnmount(): void {
    this.props.items.delete(this);
  }

  override shouldComponentUpdate(props: Props, state: object): boolean {
    const { below } = this.props;
    return !shallowEqual(this.props, { ...props, below }) || !shallowEqual(this.state, state);
  }

  toggle(expanded = !this.state.expanded): void {
    this.setState({ expanded });
    pubSub.trigger(events.menuLinksListItem.TOGGLE);
  }

  override render() {
    return markup(this);
  }
}

function markup(view: MenuItemView) {
  const { link, label, tooltip, isCurrent, isSeen, isClosed, showsClosed, below } = view.props;
  const { position, level, number, total } = view.props;
  const descriptionId = ['label', level, number, total, view.serial].join('-');
  // Written twice: Firefox and Safari find no text in the entries that they have not drawn yet.
  const spoken = description(view.props);
  const marks = [
    isCurrent && 'cs-selected menu-item-selected',
    isSeen && 'cs-viewed',
    isClosed && showsClosed && 'is-closed',
  ];
  return (
    <li
      class={classesOf(view)}
      role="presentation"
      style={below ? { '--entries': below.links.length } : undefined}
    >
      <span key={spoken} class="accessibility" id={descriptionId} aria-hidden="true">
        {spoken}
      </span>
      <a
        class={`cs-listitem list-item ${marks.filter(Boolean).join(' ')}`}
        role="treeitem"
        href={`#${link.path}`}
        title={tooltip}
        aria-labelledby={descriptionId}
        aria-label={spoken}
        aria-expanded={below ? view.state.expanded : undefined}
        aria-disabled={isClosed || undefined}
        aria-describedby="unspoken"
        data-actionlink={link.isActionLink ? '' : undefined}
      >
        {below && (
          <span class="svg-icon-wrapper icon-carrot" onClick={() => view.toggle()}>
            <IconView type="carrot" />
          </span>
        )}
        <span key={label} data-number={position}>
          {label}
        </span>
      </a>
      {below && <MenuLevel {...below} />}
    </li>
  );
}

function classesOf({ props, state }: MenuItemView): string {
  const { link, wrap, isRestricted, result } = props;
  return [
    'slide-lockable',
    !state.expanded && 'outline-links-collapse',
    link.links().length > 0 && 'item-collapsible',
    wrap && 'wrap-item',
    isRestricted && 'outline-links-restriced',
    result && `menu-item-status-${result}`,
    isScene(link.path) && 'is-scene',
  ]
    .filter(Boolean)
    .join(' ');
}

/** For screen readers: "Cabins, 3 of 5 , active". */
function description({ label, number, total, isCurrent }: Props): string {
  const state = isCurrent ? `, ${stringTabler.getString('acc_active')}` : '';
  return [`${label},`, number + 1, 'of', total, state].join(' ');
}
