import type { PathRef } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import type { ObjectBackground } from './drawable.ts';
import { SlideObject } from './SlideObject.ts';

export interface TextInputSlideObject {
  background: Accessor<ObjectBackground | undefined>;
}

/** A field that the learner writes in. */
export class TextInputSlideObject extends SlideObject {
  static {
    extend(this, {
      shorthand: ['background'],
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
    return this.background()?.vectorData?.pr;
  }
}
