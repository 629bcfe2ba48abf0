import type { SceneRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { after, type Vow } from '../../base/vow.ts';
import { type SceneOrDrawResumable, sceneOrDrawResumable } from '../resume/sceneOrDrawResumable.ts';
import type { Slide } from '../slide/Slide.ts';
import { Slides } from '../slide/Slides.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import { SlideDraws } from './SlideDraws.ts';

const shorthand = ['startingSlide', 'isMessageScene', 'sceneNumber'] as const;
const associations = { slides: Slides, slidedraws: SlideDraws, variables: Variables };

export interface Scene
  extends Accessors<SceneRecord, typeof shorthand>,
    Children<typeof associations>,
    Propertizable,
    SceneOrDrawResumable {
  isScene: true;
}

/** A chapter of the course: slides, and draws that take slides from the bank. */
export class Scene extends BaseModel<SceneRecord, typeof associations> {
  static {
    extend(this, {
      mixins: [sceneOrDrawResumable, propertizable],
      isScene: true,
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['slides', 'slidedraws', 'variables', 'actionGroups'],
    });
  }

  /** The bank slides that the scene's draws have ever taken. */
  declare usedRefs: Set<string>;

  override initialize(): void {
    this.usedRefs = new Set();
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

  /** Resolves once every draw of the scene has made its first draw. */
  getDrawPromise(): Vow {
    return after(...this.slidedraws().map((draw) => draw.getSlidePromise()));
  }
}
