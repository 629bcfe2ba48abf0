import type { AnyOf, NavLink } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { warn } from '../../base/errorManager.ts';
import { type Accessor, type Accessors, extend } from '../../base/extend.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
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

  /** The link to the slide: this one, or the first below it. */
  findDeep(path: string): Link | undefined {
    return this.slideid() === path ? this : this.links().findDeep(path);
  }

  isOrHasChild(path: string): boolean {
    return this.findDeep(path) !== undefined;
  }

  hasChild(path: string): boolean {
    return this.links().hasChildSlide(path);
  }
}
