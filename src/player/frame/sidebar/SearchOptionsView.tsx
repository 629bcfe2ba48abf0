/*
 * Heads the search results with a title and a filter button, which unfolds two checkboxes for the
 * places to search: the notes and the slide texts. The choices live in this view's state, so
 * performSearch belongs here too: it passes searchCourse the sources that are switched on and
 * returns the links found. Mouse and keyboard change the same state through toggleSearchOptions
 * and toggleSource. The names in STOPS tie the parts together, as they serve as ref names and, but
 * for 'filter', as keys of the state.
 */
import type { SearchEntry } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import { events } from '../../base/events.ts';
import type { Link } from '../../course/frame/Link.ts';
import type { Links } from '../../course/frame/Links.ts';
import { searchCourse } from '../../course/frame/searchCourse.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { scaler } from '../../view/scaler.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  visible: boolean;
  searchData?: SearchEntry[];
  notesData: BaseCollection;
  links: Links;
}

/**
 * A new source needs its name here, in STOPS, as a boolean in State and as a ref in markup.
 */
type Stop = 'filter' | 'notes' | 'text';

interface State {
  /** Searches the notes. */
  notes: boolean;
  /** Searches the texts on the slides. */
  text: boolean;
  searchOptionsVisible: boolean;
  scale: number;
  /** What the keyboard is on. */
  focused?: Stop;
}

const STOPS: readonly Stop[] = ['filter', 'notes', 'text'];

/** Heads what a search has found, lets the learner choose where to search, and searches. */
export class SearchOptionsView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SearchOptions',
      template: markup,
      subscriptions: { [events.window.SCALE]: 'updateScale' },
    });
  }

  override getInitialState(): State {
    // Both sources are on, so the first search looks in both places. The scale is read here, as
    // the first draw can't wait for a SCALE event.
    return { notes: true, text: true, searchOptionsVisible: false, scale: scaler.getScale() };
  }

  performSearch(words: string): Link[] {
    const { notesData, searchData, links } = this.props;
    // A source that is switched off is passed as undefined. With both off the call is still made,
    // with the words and links alone.
    return searchCourse(words, links, {
      notes: this.state.notes ? notesData : undefined,
      texts: this.state.text ? searchData : undefined,
    });
  }

  toggleSearchOptions(): void {
    this.setState({ searchOptionsVisible: !this.state.searchOptionsVisible });
  }

  toggleSource(source: 'notes' | 'text'): void {
    // Starting from both on, 'notes' gives notes false and leaves text true, as setState merges.
    // No search starts here; the new choice counts from the next performSearch.
    this.setState({ [source]: !this.state[source] });
  }

  updateScale(): void {
    this.setState({ scale: scaler.getScale() });
  }

  // The keyboard

  stops(): Tabbable[] {
    return stopsOf(
      this,
      STOPS.map((name) => this.refs[name]),
    );
  }

  override getFocusTarget({ target }: Event): Tabbable | undefined {
    return this.stops().find((stop) => (stop as HTMLElement).contains(target as Node));
  }

  override stealFocus(item: Tabbable, byClick?: boolean): void {
    if (!byClick) this.setState({ focused: this.nameOf(item) });
    (item as HTMLElement).focus();
  }

  override releaseFocus(item: Tabbable): void {
    this.setState({ focused: undefined });
    (item as HTMLElement).blur();
  }

  override actionKeyCallback(item: Tabbable): boolean {
    const name = this.nameOf(item);
    // Changes the state directly rather than by clicking the checkbox, so onChange plays no part.
    // An item that isn't a stop is ignored, though still answered with true.
    if (name === 'filter') this.toggleSearchOptions();
    else if (name) this.toggleSource(name);
    return true;
  }

  private nameOf(item: Tabbable): Stop | undefined {
    return STOPS.find((name) => this.refs[name] === item);
  }
}

function markup(view: SearchOptionsView) {
  const { searchOptionsVisible, focused } = view.state;
  const hidden = view.props.visible ? '' : 'hidden';
  return (
    <header class={`panel-header panel-section-header panel-section-search ${hidden}`}>
      <h4 class="panel-section-heading cs-heading">{stringTabler.getString('search_results')}</h4>
      <button
        type="button"
        ref={view.ref('filter')}
        class={`btn-unstyled search-filter cs-search-filter ${focused === 'filter' ? 'focused' : ''}`}
        aria-expanded={searchOptionsVisible}
        onClick={() => view.toggleSearchOptions()}
      >
        {stringTabler.getString('filter')} <IconView type="gear" />
      </button>
      <hr class="cs-divb divb" />
      <div class={`search-options ${searchOptionsVisible ? 'visible' : ''}`}>
        <p>{stringTabler.getString('search_in')}</p>
        <Source view={view} source="notes" title="transcript_chk" />
        <Source view={view} source="text" title="slide_text_chk" />
        <hr class="cs-divb divb" />
      </div>
    </header>
  );
}

interface SourceProps {
  view: SearchOptionsView;
  source: 'notes' | 'text';
  /** A string's id. */
  title: string;
}

function Source({ view, source, title }: SourceProps) {
  // The checkbox is hidden while the options are folded up, and shows what the state says. As the
  // label encloses it, a click on the text toggles it too.
  const { focused, searchOptionsVisible, scale } = view.state;
  return (
    <label class={focused === source ? 'focused' : ''}>
      <input
        type="checkbox"
        ref={view.ref(source)}
        class={searchOptionsVisible ? '' : 'hidden'}
        style={{ transform: `scale(${scale})` }}
        checked={view.state[source]}
        onChange={() => view.toggleSource(source)}
      />
      {stringTabler.getString(title)}
    </label>
  );
}
