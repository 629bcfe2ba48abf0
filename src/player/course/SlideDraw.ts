import type { SlideDrawEntry } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { events } from '../base/events.ts';
import { type Accessor, extend } from '../base/extend.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { type Propertizable, propertizable } from './propertizable.ts';
import { type RecordHolder, recordHolder } from './resume/recordHolder.ts';
import type { Slide } from './Slide.ts';
import { Slides } from './Slides.ts';
import { Variables } from './Variables.ts';

export interface SlideDraw extends Propertizable, RecordHolder {
  isSlideDraw: true;
  sliderefs: Accessor<SlideDrawEntry[]>;
  slides: Accessor<Slides>;
  variables: Accessor<Variables>;
}

/** A place in a scene for slides from the bank. Drawing is not built yet: it stays empty. */
export class SlideDraw extends BaseModel {
  static {
    extend(this, {
      mixins: [propertizable, recordHolder],
      emptyRecord: '',
      isSlideDraw: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand: ['sliderefs'],
      associations: { slides: Slides, variables: Variables },
      resolveables: ['slides', 'variables', 'actionGroups'],
      subscriptions: { [events.data.INITIALIZED]: 'generateDraw' },
    });
  }

  /** The course numbers its slides once each draw has drawn, so this one says that it has. */
  generateDraw(): void {
    this.trigger(events.draw.RESET_COMPLETE, this);
  }

  getSlidePromise(): Vow {
    return new Deferred().resolve().promise();
  }

  getFirstSlide(): Slide | undefined {
    return this.slides().first();
  }

  /** Nothing after the last drawn slide. */
  getNextSlideId(slide: Slide): string | null | undefined {
    return this.slides().at(this.slides().indexOf(slide) + 1)?.absoluteId;
  }

  performExitAction(): void {}

  saveSlideData(_slide: Slide): void {}
}
