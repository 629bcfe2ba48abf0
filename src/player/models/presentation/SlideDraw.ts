/*
 * Models a draw of slides, with slides and variables of its own, in a form where nothing is drawn.
 * Lookups go to the `slides` collection, while the methods for waiting, leaving and saving answer
 * at once or do nothing, so no slide's data is kept here for a resume.
 */
import type { SlideDrawEntry } from '../../../course-data/index.ts';
import { Slides } from '../../collections/presentation/Slides.ts';
import { Variables } from '../../collections/presentation/Variables.ts';
import { type Accessor, extend } from '../../helpers/extend.ts';
import { Deferred, type Vow } from '../../helpers/vow.ts';
import { BaseModel } from '../BaseModel.ts';
import { type Propertizable, propertizable } from './mixins/propertizable.ts';
import type { Slide } from './Slide.ts';

export interface SlideDraw extends Propertizable {
  isSlideDraw: true;
  sliderefs: Accessor<SlideDrawEntry[]>;
  slides: Accessor<Slides>;
  variables: Accessor<Variables>;
}

/** A place in a scene for slides from the bank. Drawing is not built yet: it stays empty. */
export class SlideDraw extends BaseModel {
  static {
    extend(this, {
      mixins: [propertizable],
      isSlideDraw: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand: ['sliderefs'],
      associations: { slides: Slides, variables: Variables },
      resolveables: ['slides', 'variables', 'actionGroups'],
    });
  }

  /**
   * Already resolved when it is returned, so what waits for it can go on without a draw.
   */
  getSlidePromise(): Vow {
    return new Deferred().resolve().promise();
  }

  getFirstSlide(): Slide | undefined {
    return this.slides().first();
  }

  /** Nothing after the last drawn slide. */
  getNextSlideId(slide: Slide): string | null | undefined {
    // With slides at 0 and 1, the slide at 0 leads to index 1. The slide at 1 leads to 2, where
    // there is none, and so to undefined.
    return this.slides().at(this.slides().indexOf(slide) + 1)?.absoluteId;
  }

  performExitAction(): void {}

  saveSlideData(_slide: Slide): void {}

  getResumeData(): string {
    return '';
  }

  setResumeData(_text: string): void {}
}
