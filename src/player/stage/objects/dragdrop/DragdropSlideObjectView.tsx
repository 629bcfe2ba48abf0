import type { NamedFill, SlideObjectOf } from '../../../../course-data/index.ts';
import type { SlideObject } from '../../../course/objects/SlideObject.ts';
import { BaseView } from '../../../view/BaseView.ts';
import { elementUnderPointer } from '../../../view/dom/underPointer.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { InnardProps } from '../innard.ts';
import { type DragdropLook, DragdropShape } from './DragdropShape.tsx';

type Data = Pick<SlideObjectOf<'dragitem'>, 'style' | 'reviewdata' | 'connectdata' | 'colors'>;

/** What an item of a question, or the place that it is dropped on, looks like now. */
export type DragdropState = Omit<DragdropLook, 'style' | 'isArea' | 'mark'>;

/** What the items of a word bank or a matching question and their places have in common. */
export abstract class DragdropSlideObjectView extends BaseView<InnardProps, DragdropState> {
  static {
    extendView(this, {
      template: markup,
      shortEvents: { model: { setReview: 'onSetReview' } },
    });
  }

  abstract readonly isArea: boolean;

  /** Shows whether the learner was right. */
  abstract performReview(): void;

  override didMount(): void {
    this.htmlReady(() => {
      if (!this.isMounted) return;
      if (this.el?.contains(elementUnderPointer())) this.didMouseOver();
      this.setUp();
      if (this.model.prop('ReviewMode')) this.performReview();
    });
  }

  /** One frame after the view has mounted: what it works with is there, too. */
  protected abstract setUp(): void;

  get model(): SlideObject {
    return this.props.model;
  }

  /** What the author says of it. */
  get authored(): Data {
    return this.model.attributes as unknown as Data;
  }

  get isWordbank(): boolean {
    return this.authored.style === 'wordbank';
  }

  /** The number by which the other side of a pair remembers it. */
  get slideIndex(): number {
    return this.model.prop('slideIndex');
  }

  didMouseOver(): void {
    if (this.props.playerProps.Enabled) this.setState({ hovered: true });
  }

  didMouseOut(): void {
    this.setState({ hovered: false });
  }

  onSetReview(isReview: boolean): void {
    if (isReview) this.performReview();
  }
}

function markup(view: DragdropSlideObjectView) {
  const { authored, isArea, model, props, state } = view;
  const text = model.data()?.textdata;
  return (
    <DragdropShape
      id={model.id ?? ''}
      width={model.width()}
      height={model.height()}
      winScale={props.winScale}
      text={text?.type === 'vectortext' ? text.vectortext.pr : undefined}
      colors={authored.colors as NamedFill[] | undefined}
      look={{
        ...state,
        isArea,
        style: view.isWordbank ? 'wordbank' : 'matching',
        mark: authored.reviewdata,
      }}
      onOver={() => view.didMouseOver()}
      onOut={() => view.didMouseOut()}
    />
  );
}
