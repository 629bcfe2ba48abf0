import { backtick, throwError } from '../../../base/errorManager.ts';
import { events } from '../../../base/events.ts';
import { doubleQuote, hexify, pxify } from '../../../base/utils.ts';
import type { TextInputSlideObject } from '../../../course/objects/TextInputSlideObject.ts';
import type { Variable } from '../../../course/variables/Variable.ts';
import { detection } from '../../../device/detection.ts';
import { beforeLastMoment } from '../../../device/lastMoments.ts';
import { BaseView } from '../../../view/BaseView.ts';
import { blankUnwritable } from '../../../view/dom/xmlTags.ts';
import { keyManager } from '../../../view/keyboard/keyManager.ts';
import { extendView } from '../../../view/viewOverride.ts';
import { type Backgroundable, backgroundable } from '../../backgroundable.ts';
import type { InnardProps } from '../innard.ts';
import { VectorSlideObjectView } from '../VectorSlideObjectView.tsx';
import { colourPlaceholder } from './placeholderColour.ts';
import { isNumberBegun, withPlainDigits } from './typedNumber.ts';

interface Props extends InnardProps {
  model: TextInputSlideObject;
}
type Field = HTMLInputElement | HTMLTextAreaElement;
type Selection = [start: number | null, end: number | null];

interface State {
  /** What the field has taken. */
  inputValue: string;
}

export interface TextInputSlideObjectView extends Backgroundable {}

const report = throwError('TextInputSlideObject');

/** What browsers write as the code of a key that the input method has used. */
const KEPT_BY_INPUT_METHOD = 229;

/** Of the free height of a text of several lines, what is above it. */
const SHARE_ABOVE: Record<string, number> = { top: 0, center: 0.5, bottom: 1 };

/**
 * A field to write in, with one line or several, for words or for a number. What the learner types
 * is the object's `Text` at once. The variable behind the field takes it with the Enter key.
 */
export class TextInputSlideObjectView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'TextInputSlideObject',
      template: markup,
      mixins: [backgroundable],
    });
  }

  declare private boundVar?: Variable;
  /** The page has drawn the field. Before that it can't take the focus. */
  declare private isReady: boolean;
  declare private wantsFocus: boolean;
  /** What was selected before the text changed, or where the caret stood. */
  declare private selection: Selection;
  /**
   * What stands in the field while an input method composes, which breaks off when somebody else
   * writes there.
   */
  declare composed?: string;

  override getInitialState(): State {
    const { model } = this.props;
    const path = model.get('bindto');
    this.boundVar = path ? model.resolvePath<Variable>(path) : undefined;
    return { inputValue: this.boundVar ? textOf(this.boundVar) : (model.prop('Text') ?? '') };
  }

  override willMount(): void {
    const { model } = this.props;
    const { boundVar } = this;
    this.isReady = false;
    this.selection = [null, null];
    this.wantsFocus = model.needsFocus ?? false;
    model.needsFocus = false;
    colourPlaceholder(this.placeholderClass, hexify(model.get('textcolor') ?? '0x000000'));
    this.listenTo(model, events.slideObject.FOCUS, this.focusField);
    if (boundVar) {
      this.listenTo(boundVar, 'change', this.onVariableChanged);
      this.listenTo(boundVar, events.variable.REFRESH_VIEW, this.onVariableChanged);
      return;
    }
    const path = model.get('bindto');
    if (path) {
      report('willMount', backtick(model.absoluteId), 'finds no variable', backtick(path));
    }
    this.listenTo(model.playerProps, 'change:Text', () => this.showText(model.prop('Text') ?? ''));
  }

  override didMount(): void {
    this.placeText();
    beforeLastMoment(leaveField);
    this.htmlReady(() => {
      this.isReady = this.isMounted;
      if (!this.isReady) return;
      this.enterDraft();
      if (this.wantsFocus) this.focusField();
    });
  }

  override didUpdate(): void {
    this.placeText();
  }

  get placeholderClass(): string {
    return `text-input-${this.props.model.id}`;
  }

  get isNumeric(): boolean {
    return this.props.model.get('numeric') === true;
  }

  get hasManyLines(): boolean {
    return this.props.model.get('multiline') === true && !this.isNumeric;
  }

  private get field(): Field {
    return this.refs.field as Field;
  }

  onVariableChanged(): void {
    const text = textOf(this.boundVar as Variable);
    this.showText(text);
    this.setPlayerText(text);
  }

  /** However the text comes in: by keys, from the clipboard, or spoken. */
  onInput({ isComposing }: Partial<InputEvent> = {}): void {
    const { field } = this;
    this.composed = isComposing ? field.value : undefined;
    const text = this.isNumeric
      ? withPlainDigits(field.value)
      : withPlainBreaks(field.value, this.hasManyLines);
    if (this.isNumeric && !isNumberBegun(text)) {
      if (!isComposing) this.rewrite(this.state.inputValue, this.selection);
      return;
    }
    if (!isComposing && text !== field.value) this.rewrite(text, selectionOf(field));
    this.setState({ inputValue: text });
    this.setPlayerText(text);
    if (this.boundVar) this.boundVar.draft = text;
  }

  /** Not every browser tells of the text once more. */
  endComposing(): void {
    if (this.composed !== undefined) this.onInput();
  }

  onBeforeInput(): void {
    this.selection = selectionOf(this.field);
  }

  onKeyDown(event: KeyboardEvent): void {
    const isEnter = event.key === 'Enter' && event.keyCode !== KEPT_BY_INPUT_METHOD;
    if (isEnter && !this.hasManyLines) this.commit();
    keyManager.executeKeypressEvent(this.props.model, event);
  }

  onFocus(): void {
    keyManager.focusItem(this.props.parent, true);
  }

  onBlur(): void {
    this.endComposing();
    this.setPlayerText(this.field.value);
    if (this.boundVar) this.boundVar.draft = undefined;
    this.props.model.executePlayerEvent('onlosefocus');
  }

  innardFocus(): void {
    this.focusField();
  }

  innardRelease(): void {
    this.field.blur();
    this.props.parent.el?.blur();
  }

  /** The learner goes on writing at the end. */
  focusField(): void {
    this.wantsFocus = !this.isReady;
    const { field } = this;
    if (!this.isReady || document.activeElement === field) return;
    if (field.disabled) {
      this.focusObject();
      return;
    }
    field.focus();
    field.setSelectionRange(field.value.length, field.value.length);
  }

  /** Browsers focus no disabled field. Its object tells the answer for as long as it has the focus. */
  private focusObject(): void {
    const { parent } = this.props;
    const name = parent.readAccessibleText();
    parent.setState({ accessibleText: [name, this.field.value].filter(Boolean).join(': ') });
    parent.el?.focus();
    const forget = () => parent.setState({ accessibleText: parent.readAccessibleText() });
    parent.el?.addEventListener('blur', forget, { once: true });
  }

  /** The course has another text for the field. */
  private showText(inputValue: string): void {
    if (inputValue !== this.state.inputValue) this.composed = undefined;
    this.setState({ inputValue });
  }

  /** Alone, a new text sends the caret to its end. */
  private rewrite(text: string, selection: Selection): void {
    this.field.value = text;
    this.field.setSelectionRange(...selection);
  }

  /** The learner was writing when the course broke off. */
  private enterDraft(): void {
    const draft = this.boundVar?.draft;
    if (draft === undefined) return;
    this.setState({ inputValue: draft });
    this.onBlur();
  }

  private commit(): void {
    const { boundVar, field } = this;
    if (boundVar && textOf(boundVar) !== field.value) boundVar.changeValue(field.value);
  }

  private setPlayerText(text: string): void {
    this.props.setPlayerProp('Text', text);
  }

  /** Browsers write from the top of a field that has several lines. */
  private placeText(): void {
    const share = SHARE_ABOVE[this.props.model.get('verticalAlign') ?? 'top'];
    if (!this.hasManyLines || !share) return;
    const { style } = this.field;
    const height = (this.props.model.height() ?? 0) * this.props.winScale;
    style.height = '1px';
    const above = (height - Math.min(this.field.scrollHeight, height)) * share;
    style.height = pxify(height - above);
    style.top = pxify(above);
  }
}

/**
 * Texts from presentation programs come with soft line breaks and the like, which no field shows and
 * not every LMS can keep.
 */
const withPlainBreaks = (text: string, hasManyLines: boolean): string =>
  blankUnwritable(text.replace(/\v/g, hasManyLines ? '\n' : ' '));

/**
 * A page that goes takes the focus from nobody, nor does a phone that hides it, and the course would not
 * hear of the latest text. On a desktop another tab does, and gives it back.
 */
function leaveField(): void {
  if (document.hidden && detection.isDesktop) return;
  if (document.activeElement?.matches('.text-input *')) (document.activeElement as Field).blur();
}

const selectionOf = ({ selectionStart, selectionEnd }: Field): Selection => [
  selectionStart,
  selectionEnd,
];

const textOf = (variable: Variable): string => String(variable.value() ?? '');

function markup(view: TextInputSlideObjectView) {
  const { model, winScale, playerProps } = view.props;
  const maxChars = model.get('maxchars') ?? 0;
  const isBare = !view.hasVectorBackground() && !view.hasImageBackground();
  const box = {
    width: pxify((model.width() ?? 0) * winScale),
    height: pxify((model.height() ?? 0) * winScale),
    ...(isBare && { border: '1px solid rgb(160, 160, 160)', backgroundColor: '#fff' }),
  };
  const field = {
    ref: view.ref('field'),
    value: view.composed ?? view.state.inputValue,
    placeholder: model.get('placeholder'),
    maxLength: maxChars > 0 ? maxChars : undefined,
    disabled: !playerProps.Enabled,
    'aria-label': (playerProps.accessibleText as string) || undefined,
    'data-accepts': 'events',
    // In small letters, as browsers without such a property need it.
    onbeforeinput: () => view.onBeforeInput(),
    onInput: (event: InputEvent) => view.onInput(event),
    onCompositionEnd: () => view.endComposing(),
    onKeyDown: (event: KeyboardEvent) => view.onKeyDown(event),
    onFocus: () => view.onFocus(),
    onBlur: () => view.onBlur(),
  };
  return (
    <div class={`text-input ${view.placeholderClass}`}>
      {view.hasVectorBackground() && <VectorSlideObjectView {...view.props} isInnard />}
      {view.hasImageBackground() && (
        <img src={view.getImageBgUrl()} style={view.getImageBgStyle()} alt="" />
      )}
      {view.hasManyLines ? (
        <div class="text-entry" style={box}>
          <textarea {...field} style={textStyle(view)} />
        </div>
      ) : (
        <input {...field} type="text" class="text-entry" style={{ ...box, ...textStyle(view) }} />
      )}
    </div>
  );
}

/** The course's own font, as the author has set it. */
function textStyle({
  props: { model, winScale },
  isNumeric,
  hasManyLines,
}: TextInputSlideObjectView) {
  const px = (length = 0) => pxify(length * winScale);
  const font = model.get('font');
  const size = model.get('fontsize') ? px(model.get('fontsize')) : undefined;
  const right = isNumeric ? 0 : model.get('marginright');
  const top = (model.get('margintop') ?? 0) + (hasManyLines ? 6 : 0);
  return {
    fontFamily: font ? `${doubleQuote(font)}, sans-serif` : undefined,
    fontSize: size,
    lineHeight: hasManyLines ? 'normal' : size,
    fontWeight: model.get('bold') ? 'bold' : 'normal',
    direction: model.get('rtl') ? ('rtl' as const) : ('ltr' as const),
    textAlign: model.get('align'),
    color: hexify(model.get('textcolor') ?? '0x000000'),
    padding: [px(top), px(right), px(model.get('marginbottom')), px(model.get('marginleft'))].join(
      ' ',
    ),
  };
}
