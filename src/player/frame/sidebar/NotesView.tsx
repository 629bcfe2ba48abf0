/*
 * Shows the title and the notes of the current slide. A change of slide in the main window leads
 * to describe, which looks up the note and returns the new state. The template draws the title but
 * leaves the place for the notes empty; showNotes fills it after mounting and whenever the notes
 * differ. The keyboard can reach the text as a whole and the links in it.
 */
import type { NoteRecord, TabRecord } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import { events } from '../../base/events.ts';
import { stripPlayer } from '../../base/utils.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { activeMobileMenuItem } from '../../view/dom/slideObjectUtils.ts';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { notesMarkup } from './notesMarkup.ts';

interface Props extends ViewProps {
  activeTab?: TabRecord;
  collection: BaseCollection;
}

interface State {
  currentSlideTitle: string;
  /** Markup. */
  notes: string;
}

/** What the author has written beside the slide. */
export class NotesView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Notes',
      template: markup,
      subscriptions: { [events.window.MAIN_CHANGED]: 'onSlideChanged' },
    });
  }

  override getInitialState(): State {
    return this.describe(windowManager.getMainWindow()?.getCurrentSlide());
  }

  override didMount(): void {
    this.showNotes();
  }

  override didUpdate(_props: Props, { notes }: State): void {
    // The second argument is the former state. A new title or a change of tabFocused must not
    // write the markup again, as that would replace the links, even one that has the focus.
    if (notes !== this.state.notes) this.showNotes();
  }

  onSlideChanged(slide?: Slide): void {
    // Otherwise the notes of the next slide could open partway down, where the former ones were
    // left.
    const content = this.find('.panel-content');
    if (content) content.scrollTop = 0;
    this.setState(this.describe(slide));
  }

  override getTabbableItems(): Tabbable[] {
    // The text is a stop only when there are notes; its links follow it.
    return stopsOf(this, [
      this.state.notes && this.refs.body,
      ...this.findAll('.noteContent a[href]'),
    ]);
  }

  override stealFocus(item: Tabbable, byClick?: boolean): void {
    // Only focus by keyboard draws the focused class on the text; a click leaves it off.
    if (item === this.refs.body && !byClick) this.setState({ tabFocused: true });
    (item as HTMLElement).focus();
  }

  override releaseFocus(item: Tabbable): void {
    (item as HTMLElement).blur();
    this.setState({ tabFocused: false });
  }

  override actionKeyCallback(item: Tabbable): boolean {
    // The text has nothing to press, so the key is reported as not handled; a link is clicked
    // instead.
    if (item === this.refs.body) return false;
    (item as HTMLElement).click();
    return true;
  }

  /**
   * More than a lookup: each call also passes the markup found to activeMobileMenuItem, on the
   * first state as on every change of slide.
   */
  private describe(slide?: Slide): State {
    // Notes are matched by scene and slide together: slide "b" in scene "a" looks for "a.b",
    // compared with slideId after stripPlayer.
    const id = slide && `${slide.getScene()?.id}.${slide.id}`;
    const notes = this.props.collection.map((note) => note.attributes as unknown as NoteRecord);
    const markupOfSlide = notesMarkup(notes.find(({ slideId }) => stripPlayer(slideId) === id));
    activeMobileMenuItem(markupOfSlide, 'no-transcript');
    return { currentSlideTitle: slide?.title() ?? '', notes: markupOfSlide };
  }

  /** The author's own markup, which the templates don't know. */
  private showNotes(): void {
    const content = this.find('.noteContent');
    if (!content) return;
    content.innerHTML = this.state.notes;
    // Read after the markup is in place, so the label is its text without the tags.
    content.parentElement?.setAttribute('aria-label', content.textContent ?? '');
  }
}

function markup(view: NotesView) {
  const { currentSlideTitle, tabFocused } = view.state;
  return (
    <div class="cs-transcript transcript">
      <header class="panel-header panel-section-header">
        <h4
          key={currentSlideTitle}
          class="panel-heading panel-section-heading cs-heading"
          tabIndex={-1}
          role="presentation"
          aria-label={currentSlideTitle}
        >
          {currentSlideTitle}
        </h4>
        <hr class="cs-div panel-relative-hr" />
      </header>
      <div class="panel-content cs-editor" role="complementary" tabIndex={-1}>
        <p
          ref={view.ref('body')}
          class={`cs-editor-html editor-html ${tabFocused ? 'focused' : ''}`}
          tabIndex={-1}
          role="presentation"
        >
          <span class="noteContent" />
        </p>
      </div>
    </div>
  );
}
