import type { MenuOptions } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { shallowEqual } from '../../base/utils.ts';
import type { Link } from '../../course/frame/Link.ts';
import type { NavData } from '../../course/frame/NavData.ts';
import { tweenEngine } from '../../time/tweenEngine.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { inMotion } from '../look/motion.ts';
import { MenuTreeView } from './menu/MenuTreeView.tsx';
import { SearchFooterView } from './SearchFooterView.tsx';
import { SearchOptionsView } from './SearchOptionsView.tsx';

interface Props extends ViewProps {
  model: NavData;
  notesData: BaseCollection;
  options: BaseModel<MenuOptions>;
  hasSearch: boolean;
  title?: string;
  /** An entry has become the current one. */
  onSelectMenuItem?(): void;
}

interface State {
  /** Of the learner's trail. */
  places: ReadonlySet<string>;
  /** What a search has found stands in place of the outline. */
  found?: readonly Link[];
  /** As much of that as is drawn by now. */
  shown?: number;
}

interface Parts {
  tree?: MenuTreeView;
  searchFooter?: SearchFooterView;
  searchOptions?: SearchOptionsView;
}

/** Seconds. */
const FADE = 0.25;
/** More than any panel shows at once. */
const FIRST_RESULTS = 60;

/** The course's scenes and slides, to see where one is and to go elsewhere. */
export class MenuView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'Menu', template: markup });
  }

  override getInitialState(): State {
    return { places: this.props.model.trail.places() };
  }

  override willMount(): void {
    const { trail } = this.props.model;
    this.listenTo(trail, 'change', () => this.setState({ places: trail.places() }));
    this.listenTo(this.props.options, 'change', () => this.forceUpdate());
  }

  /** Whoever holds the menu brings new callbacks with each drawing. These alone change nothing. */
  override shouldUpdate({ model, hasSearch }: Props, state: State): boolean {
    return (
      !shallowEqual(state, this.state) ||
      model !== this.props.model ||
      hasSearch !== this.props.hasSearch
    );
  }

  /** The outline comes before the search, and what that has found behind its field. */
  override getTabbableItems(): Tabbable[] {
    const { tree, searchFooter, searchOptions } = this.refs as Parts;
    const [field, clear] = searchFooter?.stops() ?? [];
    const stops = this.state.found
      ? [field, ...(searchOptions?.stops() ?? []), tree, clear]
      : [tree, field];
    return stops.filter((stop) => stop !== undefined);
  }

  onSearch(words: string): void {
    const { searchOptions } = this.refs as Parts;
    if (searchOptions) this.updateLinks(searchOptions.performSearch(words));
  }

  /** Shows what a search has found. */
  updateLinks(found: readonly Link[]): void {
    this.exchange(found);
  }

  /** Shows the outline again. */
  onClearSearch(): void {
    this.exchange(undefined);
  }

  private exchange(found: readonly Link[] | undefined): void {
    const list = this.find('.outline');
    if (!list) return;
    const onComplete = () => {
      this.setState({ found, shown: found && FIRST_RESULTS });
      this.showRest();
      tweenEngine.to(list, inMotion(FADE), { opacity: 1 });
    };
    tweenEngine.to(list, inMotion(FADE), { opacity: 0 }, { overwrite: true, onComplete });
  }

  /** A thousand results would keep the learner waiting for the first one. */
  private showRest(): void {
    const { found = [], shown = 0 } = this.state;
    if (shown >= found.length) return;
    this.htmlReady(() => {
      if (this.state.found !== found || !this.isMounted) return;
      this.setState({ shown: 2 * shown });
      this.showRest();
    });
  }
}

function markup(view: MenuView) {
  const { model, notesData, options, hasSearch, onSelectMenuItem } = view.props;
  const { places, found, shown } = view.state;
  const outline = model.outline().links();
  return (
    <div class="outline-panel cs-outline">
      {hasSearch && (
        <SearchFooterView
          ref={view.ref('searchFooter')}
          showClearButton={found !== undefined}
          onSearch={(words) => view.onSearch(words)}
          onClearSearch={() => view.onClearSearch()}
        />
      )}
      <div class="outline-content">
        {hasSearch && (
          <SearchOptionsView
            ref={view.ref('searchOptions')}
            visible={found !== undefined}
            searchData={model.get('search')}
            notesData={notesData}
            links={outline}
          />
        )}
        <MenuTreeView
          ref={view.ref('tree')}
          outline={outline}
          found={found}
          shown={shown}
          places={places}
          trail={model.trail}
          options={options.attributes}
          onSelectMenuItem={onSelectMenuItem}
        />
      </div>
    </div>
  );
}
