import type { TextLibItem } from '../course/TextLibItem.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { fitText } from './fitText.ts';
import { parseTemplate, type TextTemplate } from './variableTextHelper.ts';

interface Props extends ViewProps {
  model: TextLibItem;
  id?: string;
  /** The text's corner in the drawing, about which it turns. */
  originX?: number;
  originY?: number;
  hasShadow: boolean;
  /** Degrees. */
  rotDeg?: number;
  winScale: number;
}

interface State {
  /** The present text as markup. */
  embeddedTemplate: string;
}

/**
 * Shows a text that follows the course's variables. The page lays it out, and when it grows too
 * long for its box, its letters shrink. It tells of a link with the link's id: `textHit`.
 */
export class VariableTextView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'VariableText', template: markup });
  }

  declare private textTemplate: TextTemplate;
  declare private stopFollowing: () => void;

  override getInitialState(): State {
    this.textTemplate = parseTemplate(this.props.model.vartext());
    return { embeddedTemplate: this.readText() };
  }

  override willMount(): void {
    const { model } = this.props;
    this.stopFollowing = this.textTemplate.addListeners(model, () =>
      this.setState({ embeddedTemplate: this.readText() }),
    );
    // A hidden text has no height to go by.
    if (model.parent) {
      this.listenTo(model.parent, 'trueVisibilityChanged', (isShown: boolean) => {
        if (isShown) this.htmlReady(() => this.fit());
      });
    }
  }

  override didMount(): void {
    this.fit();
  }

  override didUpdate(): void {
    this.fit();
  }

  override willUnmount(): void {
    this.stopFollowing();
  }

  /** Also at the end of a touch: the slide keeps the browser from making a click of it. */
  onClick(event: Event): void {
    event.preventDefault();
    let link = (event.target as Element).closest('[href]');
    while (link && !addressOf(link).startsWith('event:')) {
      link = link.parentElement?.closest('[href]') ?? null;
    }
    if (link) this.trigger('textHit', addressOf(link).split(':').at(-1) ?? '');
  }

  private fit(): void {
    const content = this.refs.content as HTMLElement | null;
    if (!content) return;
    completeStyles(content);
    fitText(content, this.props.model.height());
  }

  private readText(): string {
    return this.textTemplate.updateString(this.props.model, asMarkup);
  }
}

const addressOf = (link: Element): string => link.getAttribute('href')?.trim() ?? '';

const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
  '\n': '<br />',
};

/** A value is shown as it is; what the learner has typed must not become markup. */
const asMarkup = (value: string): string =>
  value.replace(/[&<>"'\n]/g, (character) => ENTITIES[character] ?? character);

/** Every font gets one to fall back on, and an empty paragraph the height of a line. */
function completeStyles(content: HTMLElement): void {
  for (const { style } of content.querySelectorAll<HTMLElement>('[style*="font-family"]')) {
    if (!style.fontFamily.endsWith('sans-serif')) style.fontFamily += ', sans-serif';
  }
  for (const paragraph of content.querySelectorAll('p')) {
    if (!paragraph.textContent) paragraph.style.minHeight = '1em';
  }
}

const ALIGNMENTS: Record<string, string> = { top: 'start', center: 'center', bottom: 'end' };

function markup(view: VariableTextView) {
  const { model, id, hasShadow, originX = 0, originY = 0, rotDeg = 0, winScale } = view.props;
  const [x, y] = [originX * winScale, originY * winScale];
  return (
    <div
      id={id}
      class={`textlib ${hasShadow ? 'object-text-shadow' : ''}`}
      style={{ width: `${model.width()}px`, height: `${model.height()}px` }}
    >
      <div
        class={`textlib-inner align-flex-${ALIGNMENTS[model.valign()] ?? 'start'}`}
        style={{ transform: `translate(${x}px, ${y}px) rotate(${rotDeg}deg) scale(${winScale})` }}
        onClick={(event) => view.onClick(event)}
        onTouchEnd={(event) => view.onClick(event)}
      >
        <div
          ref={view.ref('content')}
          class="textlib-content-wrap"
          // The author's text is markup.
          dangerouslySetInnerHTML={{ __html: view.state.embeddedTemplate }}
        />
      </div>
    </div>
  );
}
