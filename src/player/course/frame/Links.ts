import type { SlideNavLink } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import { events } from '../../base/events.ts';
import { addAssociation, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import { Link } from './Link.ts';

/** The entries of the menu on one level. */
export class Links extends BaseCollection<Link> {
  static {
    extend(this, { model: Link });
  }

  /** The entries as the author wrote them: a draw keeps its place there, also when it is empty. */
  declare private authored?: Link[];
  declare private drawn?: Map<Link, Link[]>;

  findDeep(path: string): Link | undefined {
    for (const link of this) {
      const found = link.findDeep(path);
      if (found) return found;
    }
    return undefined;
  }

  /** The entry stands for a draw: once the course is there, its drawn slides stand in its place. */
  prepareDrawSlides(entry: Link, drawPath: string): void {
    this.listenToOnce(pubSub, events.data.INITIALIZED, () => {
      const draw = resolver.resolvePath<SlideDraw>(prefixWithPlayer(drawPath));
      if (!draw) return;
      const show = () => this.showDrawn(entry, draw.slides().toArray());
      this.listenTo(draw, events.slide.CHANGE, show);
      if (draw.slides().length > 0) show();
    });
  }

  createNewLink(slide: Slide): Partial<SlideNavLink> {
    const title = slide.get('title');
    return {
      kind: 'slidelink',
      expand: false,
      type: 'slide',
      slideid: slide.absoluteId ?? '',
      slidetitle: title,
      displaytext: title,
    };
  }

  private showDrawn(entry: Link, slides: Slide[]): void {
    this.authored ??= this.toArray();
    this.drawn ??= new Map();
    const links = slides.map(
      (slide) => new Link({ ...this.createNewLink(slide) }, { parent: this.parent }),
    );
    this.drawn.set(entry, links);
    this.reset(this.authored.flatMap((link) => this.drawn?.get(link) ?? [link]));
  }
}

// A link holds links: the class that comes later names itself here.
addAssociation(Link, 'links', Links);
