import type { ActionGroups } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { type Accessor, extend } from '../base/extend.ts';
import { after, type Vow } from '../base/vow.ts';
import { type Propertizable, propertizable } from './propertizable.ts';
import { type SceneOrDrawResumable, sceneOrDrawResumable } from './resume/sceneOrDrawResumable.ts';
import type { Slide } from './Slide.ts';
import { SlideDraws } from './SlideDraws.ts';
import { Slides } from './Slides.ts';
import { Variables } from './Variables.ts';

export interface Scene extends Propertizable, SceneOrDrawResumable {
  isScene: true;
  startingSlide: Accessor<string | undefined>;
  /** Its slides are prompts and messages: they are not numbered, counted or loaded ahead. */
  isMessageScene: Accessor<boolean | undefined>;
  sceneNumber: Accessor<number | undefined>;
  slides: Accessor<Slides>;
  slidedraws: Accessor<SlideDraws>;
  variables: Accessor<Variables>;
  actionGroups: Accessor<ActionGroups | undefined>;
}

/** A chapter of the course: slides, and draws that take slides from the bank. */
export class Scene extends BaseModel {
  static {
    extend(this, {
      mixins: [sceneOrDrawResumable, propertizable],
      isScene: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand: ['startingSlide', 'isMessageScene', 'sceneNumber'],
      associations: { slides: Slides, slidedraws: SlideDraws, variables: Variables },
      resolveables: ['slides', 'slidedraws', 'variables', 'actionGroups'],
    });
  }

  /** The bank slides that the scene's draws have taken, with repeats. */
  declare private usedRefs: string[];

  override initialize(): void {
    this.usedRefs = [];
  }

  /** Its own slides, then the drawn ones. */
  getAllSlides(): Slide[] {
    return [
      ...this.slides(),
      ...this.slidedraws()
        .toArray()
        .flatMap((draw) => draw.slides().toArray()),
    ];
  }

  hasDraws(): boolean {
    return this.slidedraws().length > 0;
  }

  /** Resolves once every draw of the scene has made its first draw. */
  getDrawPromise(): Vow {
    return after(...this.slidedraws().map((draw) => draw.getSlidePromise()));
  }

  addRef(bankSlideId: string): void {
    this.usedRefs.push(bankSlideId);
  }

  getRefs(): string[] {
    return this.usedRefs;
  }
}
