import type { AnyOf, NavLink } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { warn } from '../../base/errorManager.ts';
import { type Accessor, type Accessors, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Links } from './Links.ts';

const shorthand = ['slideid', 'slidetitle', 'displaytext', 'expand'] as const;

export interface Link extends Accessors<AnyOf<NavLink>, typeof shorthand> {
  isLink: true;
  links: Accessor<Links>;
}

/** An entry of the menu, with the entries below it. */
export class Link extends BaseModel<AnyOf<NavLink>> {
  static {
    extend(this, { isLink: true, shorthand });
  }

  declare isActionLink: boolean;

  override initialize(): void {
    this.isActionLink = this.isType('action');
    const path = this.slideid();
    if (path !== undefined && typeof path !== 'string') {
      warn('Link', 'initialize', 'a menu entry names no slide and leads nowhere:', path);
      this.slideid('');
    } else if (path && !this.isActionLink) this.slideid(prefixWithPlayer(path));
    const drawPath = this.isKind('slidedrawref') && this.get('drawid');
    if (drawPath) {
      (this.collection as unknown as Links | undefined)?.prepareDrawSlides(this, drawPath);
    }
  }

  /** Of its scene or slide; of an action link, the id. Empty for one that leads nowhere. */
  get path(): string {
    return this.slideid() ?? '';
  }

  /** The link to the slide: this one, or the first below it. */
  findDeep(path: string): Link | undefined {
    return this.slideid() === path ? this : this.links().findDeep(path);
  }

  isOrHasChild(path: string): boolean {
    return this.findDeep(path) !== undefined;
  }

  /** It is one of the places, or one lies below it. */
  holdsAny(places: ReadonlySet<string>): boolean {
    return places.has(this.path) || this.links().some((link) => link.holdsAny(places));
  }

  /** How the learner has done on its slide, once every question there has been answered. */
  getResult(): string | undefined {
    if (!this.path || this.isActionLink) return undefined;
    const slide = resolver.resolvePath<Slide>(this.path, { optional: true });
    if (!slide?.isSlide || !slide.get('showMenuResultIcon')) return undefined;
    return slide.getInteractionAttempted() ? slide.getInteractionStatus() : undefined;
  }
}
