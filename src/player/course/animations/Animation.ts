import type { AnimationRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { resolver } from '../../base/resolver.ts';
import { type AnimationConfig, buildConfig } from './animationConfig.ts';

/** What an author has drawn for an object, a layer or a slide: an entrance, an exit, a motion. */
export class Animation extends BaseModel<AnimationRecord> {
  declare private config?: AnimationConfig;
  /** It starts or ends where something else is, or as far as a variable says. */
  declare private isDynamic: boolean;

  override initialize(): void {
    this.isDynamic = false;
  }

  /** Asked for at every start: what the animation refers to may have changed since the last. */
  getConfig(): AnimationConfig {
    if (!this.config || this.isDynamic) {
      this.config = buildConfig(this.attributes as unknown as AnimationRecord, (path) => {
        this.isDynamic = true;
        return resolver.getRef({ type: 'var', value: path }, this.getClosestThisRef());
      });
    }
    return this.config;
  }

  /** The slide before is moved, over the new one. */
  get isWipe(): boolean {
    return this.get('wipeTrans') === true;
  }
}
