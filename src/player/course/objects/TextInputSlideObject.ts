import type { PathRef, SlideObjectOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { drawingOf } from './drawable.ts';
import { SlideObject } from './SlideObject.ts';

const shorthand = ['background'] as const;

export interface TextInputSlideObject
  extends Accessors<SlideObjectOf<'textinput'>, typeof shorthand> {}

/** A field that the learner writes in. */
export class TextInputSlideObject extends SlideObject {
  static {
    extend(this, {
      shorthand,
      variableProps: { Text: { type: 'string', value: '' } },
      answers: { setfocus: 'setFocus' },
    });
  }

  /** The focus was asked for before there was a field to take it. */
  declare needsFocus?: boolean;

  setFocus(): void {
    if (this.currView) this.trigger(events.slideObject.FOCUS);
    else this.needsFocus = true;
  }

  override getPathRef(): Partial<PathRef> | undefined {
    return drawingOf(this.background())?.pr;
  }
}
