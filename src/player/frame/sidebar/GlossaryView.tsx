/*
 * Draws the glossary in two layouts, one for the desktop panel and one for the mobile shell, both
 * from the entries in the collection. The desktop layout wraps term and meaning in a ContainerView
 * each, and these are what getTabbableItems offers to the keyboard. Focus then comes and goes
 * through stealFocus and releaseFocus, which mark the container and scroll the panel. Both layouts
 * leave the text of a meaning to Definition.
 */
import type { GlossaryEntry } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { activeMobileMenuItem } from '../../view/dom/slideObjectUtils.ts';
import { stopsOf, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { ContainerView } from '../ContainerView.tsx';

interface Props extends ViewProps {
  collection: BaseCollection;
}

/** The words of the course and what they mean. */
export class GlossaryView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Glossary', template: markup, mobileTemplate: mobileMarkup });
  }

  override willMount(): void {
    activeMobileMenuItem(this.props.collection, 'no-glossary');
  }

  /** Tab walks from a term to what it means, and on to the next term. */
  override getTabbableItems(): Tabbable[] {
    return stopsOf(this, this.findAllComponents('Container'));
  }

  /**
   * The container gets the class, while the browser's focus goes to its first child, the title or
   * the meaning.
   */
  override stealFocus(item: Tabbable): void {
    const { el } = item as ContainerView;
    if (!el || !this.el) return;
    const top = dom.getScrollRecommendation(this.el, el);
    // Zero is a real position, the top of the list, so only undefined means that no scrolling is
    // needed.
    if (top !== undefined) this.el.scrollTop = top;
    el.classList.add('focused');
    // The panel has already been scrolled above; without preventScroll the browser could move it
    // again.
    (el.firstElementChild as HTMLElement).focus({ preventScroll: true });
  }

  override releaseFocus(item: Tabbable): void {
    (item as ContainerView).el?.classList.remove('focused');
  }
}

const entriesOf = ({ props }: GlossaryView): GlossaryEntry[] =>
  props.collection.map((entry) => entry.attributes as unknown as GlossaryEntry);

/** Every line break begins a paragraph. */
const paragraphsOf = ({ content }: GlossaryEntry): string[] => (content ?? '').split(/\r|\n/);

/**
 * Refs are numbered across entries, term even and meaning odd: the entry at index 3 gets
 * glossaryChild6 and glossaryChild7.
 */
function markup(view: GlossaryView) {
  return (
    <div class="panel-content glossary bleed cs-glossary" role="presentation" tabIndex={-1}>
      {entriesOf(view).map((entry, index) => (
        <div key={index} class="glossary-item">
          <ContainerView ref={view.ref(`glossaryChild${2 * index}`)} className="glossary-child">
            <div class="glossary-title cs-heading" tabIndex={-1}>
              {entry.title}
            </div>
          </ContainerView>
          <ContainerView ref={view.ref(`glossaryChild${2 * index + 1}`)} className="glossary-child">
            <div class="glossary-content" tabIndex={-1}>
              <Definition entry={entry} />
            </div>
          </ContainerView>
        </div>
      ))}
    </div>
  );
}

function mobileMarkup(view: GlossaryView) {
  return (
    <div class="glossary">
      <header class="panel-header panel-section-header">
        <h4 class="panel-section-heading">{stringTabler.getString('terms')}</h4>
      </header>
      <div class="panel-section-content" role="complementary">
        <dl>
          {entriesOf(view).map((entry, index) => (
            <div key={index} class="glossary-item">
              <dt class="glossary-title">{entry.title}</dt>
              <dd class="glossary-content">
                <Definition entry={entry} />
              </dd>
            </div>
          ))}
        </dl>
      </div>
    </div>
  );
}

/**
 * An empty line still gets its paragraph, marked empty-p: "a\n\nb" gives three, the middle one
 * empty. An entry without content gives a single empty one.
 */
function Definition({ entry }: { entry: GlossaryEntry }) {
  return (
    <>
      {paragraphsOf(entry).map((line, index) => (
        <p key={index} class={line ? undefined : 'empty-p'}>
          {line}
        </p>
      ))}
    </>
  );
}
