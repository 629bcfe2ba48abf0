import type { SlideDrawRecord } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { events } from '../base/events.ts';
import { type Accessors, type Children, extend } from '../base/extend.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { type Propertizable, propertizable } from './propertizable.ts';
import { type RecordHolder, recordHolder } from './resume/recordHolder.ts';
import type { Slide } from './Slide.ts';
import { Slides } from './Slides.ts';
import { Variables } from './Variables.ts';

const shorthand = ['sliderefs'] as const;
const associations = { slides: Slides, variables: Variables };

export interface SlideDraw
  extends Accessors<SlideDrawRecord, typeof shorthand>,
    Children<typeof associations>,
    Propertizable,
    RecordHolder {
  isSlideDraw: true;
}

/** A place in a scene for slides from the bank. Drawing is not built yet: it stays empty. */
export class SlideDraw extends BaseModel<SlideDrawRecord, typeof associations> {
  static {
    extend(this, {
      mixins: [propertizable, recordHolder],
      emptyRecord: '',
      isSlideDraw: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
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
