import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { Links } from './Links.ts';

export interface Link {
  isLink: true;
  /** The slide's path from `_player`; of an action link, the action's id. */
  slideid: Accessor<string>;
  slidetitle: Accessor<string | undefined>;
  displaytext: Accessor<string | undefined>;
  expand: Accessor<boolean | undefined>;
  links: Accessor<Links>;
}

/** An entry of the menu, with the entries below it. */
export class Link extends BaseModel {
  static {
    extend(this, {
      isLink: true,
      shorthand: ['slideid', 'slidetitle', 'displaytext', 'expand'],
    });
  }

  declare isActionLink: boolean;

  override initialize(): void {
    this.isActionLink = this.isType('action');
    const path = this.slideid();
    if (path && !this.isActionLink) this.slideid(prefixWithPlayer(path));
    if (this.isKind('slidedrawref')) {
      (this.collection as unknown as Links | undefined)?.prepareDrawSlides(
        this,
        this.get('drawid'),
      );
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
