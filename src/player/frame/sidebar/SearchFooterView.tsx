/*
 * Draws the course's search field with a button to clear it, and keeps the typed text in its
 * state. A search hands that text to the owner through onSearch and then announces it on the event
 * bus; clearing does the same with onClearSearch. The owner also decides by showClearButton when
 * the button shows and when emptying the field counts as clearing. For the keyboard there are two
 * stops, told apart by comparing them with the refs.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { detection } from '../../device/detection.ts';
import { type AppStateable, appStateable } from '../../stage/appStateable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  onSearch(text: string): void;
  onClearSearch(): void;
  showClearButton?: boolean;
}

interface State {
  searchInput: string;
  stateable_search?: boolean;
  /** What the keyboard is on. */
  focused?: 'input' | 'clear';
}

export interface SearchFooterView extends AppStateable {}

/** The field to search the course with. */
export class SearchFooterView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'SearchFooter',
      template: markup,
      mixins: [appStateable],
      stateableValues: { 'outline.search': null },
    });
  }

  override getInitialState(): State {
    // stateable_search is left out, and markup hides the whole footer until it is truthy.
    return { searchInput: '' };
  }

  search(event?: Event): void {
    // A form that is submitted would otherwise load a new page.
    event?.preventDefault();
    this.props.onSearch(this.state.searchInput);
    pubSub.trigger(events.search.START);
  }

  /** For another one. */
  clearSearch(event?: Event): void {
    event?.preventDefault();
    this.setState({ searchInput: '' });
    this.props.onClearSearch();
    pubSub.trigger(events.search.CLEAR);
    // Comes last, after the owner and the listeners have been told, so that the learner can type
    // the next search at once. The ref has to be there, so this may run only while the view is
    // mounted.
    (this.refs.input as HTMLElement).focus();
  }

  /** Who empties the field wants the menu back. */
  onInput(searchInput: string): void {
    // Deleting the only letter left in the field clears the search while showClearButton is set;
    // without it, the empty text is merely stored.
    if (searchInput === '' && this.props.showClearButton) this.clearSearch();
    else this.setState({ searchInput });
  }

  /** Not every browser empties it by that key. In the top bar, the key closes the panel. */
  onKeyDown(event: KeyboardEvent): void {
    const isInPanel = this.el?.closest('.topmenu-panel');
    if (event.key === 'Escape' && this.props.showClearButton && !isInPanel) this.clearSearch(event);
  }

  onBlurSearch(): void {
    // Fires whenever the field loses focus, also to the clear button beside it.
    pubSub.trigger(events.search.BLUR);
  }

  // The keyboard

  /** The field and the button that clears it. What Tab comes to between them is the menu's affair. */
  stops(): Tabbable[] {
    return stopsOf(this, [this.refs.input, this.refs.clear]);
  }

  override getFocusTarget({ target }: Event): Tabbable | undefined {
    // A click may land on the '×' inside the button; contains() maps it to the button, and counts
    // the element itself as well. A target outside both gives undefined.
    return this.stops().find((item) => (item as HTMLElement).contains(target as Node));
  }

  override stealFocus(item: Tabbable, byClick?: boolean): void {
    const focused = item === this.refs.input ? 'input' : 'clear';
    // The mark is for those who use the keyboard, so a click focuses without it.
    if (!byClick) this.setState({ focused });
    (item as HTMLElement).focus();
  }

  override releaseFocus(item: Tabbable): void {
    this.setState({ focused: undefined });
    (item as HTMLElement).blur();
  }

  /** Enter in the field submits the form, which searches. */
  override actionKeyCallback(item: Tabbable): boolean {
    if (item === this.refs.clear) this.clearSearch();
    return true;
  }
}

function markup(view: SearchFooterView) {
  const { searchInput, stateable_search, focused } = view.state;
  return (
    <div class={`panel-footer ${stateable_search ? '' : 'hidden'}`}>
      <hr class="cs-diva diva" />
      <hr class="cs-divb divb" />
      <form
        id="outline-search"
        class="grid-row search-input cs-outlinesearch cs-searchinput"
        role="presentation"
        onSubmit={(event) => view.search(event)}
      >
        {detection.isMobile && (
          <div class="mobile-search-icon">
            <IconView type="search" />
          </div>
        )}
        <input
          type="search"
          ref={view.ref('input')}
          class={`search-input-element cs-input ${focused === 'input' ? 'focused' : ''}`}
          placeholder={stringTabler.getString('search')}
          aria-label={stringTabler.getString('acc_search_input')}
          value={searchInput}
          onInput={({ currentTarget }) => view.onInput(currentTarget.value)}
          onKeyDown={(event) => view.onKeyDown(event)}
          onBlur={() => view.onBlurSearch()}
        />
      </form>
      <div class={`search-clear ${view.props.showClearButton ? '' : 'hidden'}`}>
        <button
          type="button"
          ref={view.ref('clear')}
          class={`btn cs-button ${focused === 'clear' ? 'focused' : ''}`}
          aria-label={stringTabler.getString('clear')}
          onClick={(event) => view.clearSearch(event)}
        >
          <span class="search-clear-close">×</span>
        </button>
      </div>
    </div>
  );
}
