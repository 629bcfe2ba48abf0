import type { SlideLink, SlideReference } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import type { FetchedAhead } from '../../base/dataSync.ts';
import { events } from '../../base/events.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import { prefixWithPlayer, stripPlayer } from '../../base/utils.ts';
import { Deferred, promiseToVow, type Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import { type AssetLoads, assetManager } from '../../media/assetManager.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideRefs } from './SlideRefs.ts';
import { slidesController } from './slidesController.ts';

interface SlideRefAttributes extends SlideReference {
  /** Of a drawn slide: the draw that holds it. */
  drawOwner?: SlideDraw;
}

const shorthand = ['assetIds', 'linksTo', 'drawOwner'] as const;

export interface SlideRef extends Accessors<SlideRefAttributes, typeof shorthand> {}

/** What the slide map knows of one slide: its media, and the slides that it can lead to. */
export class SlideRef extends BaseModel<SlideRefAttributes> {
  static {
    extend(this, {
      shorthand,
      subscriptions: { [events.data.INITIALIZED]: 'followDraw' },
    });
  }

  /** The slide's file, from when it was asked for ahead until the slide is out of reach. */
  declare slideData?: FetchedAhead;
  /** Of a draw: the references of its drawn slides. */
  declare private drawRefs: SlideRef[];
  declare private draw?: SlideDraw;

  override initialize(): void {
    this.drawRefs = [];
  }

  /** Fetches the slide's file without running it, for when the learner goes there. */
  loadSlideData(): Vow {
    const url = this.getSlide()?.get('html5url');
    const mayRead = !detection.isFileProtocol() && !detection.hasNoOrigin();
    if (!url || !mayRead) return new Deferred().resolve().promise();
    this.slideData ??= promiseToVow((globalThis.fetchCourseData ?? fetchText)(url)).fail(() => {
      this.slideData = undefined;
    });
    return this.slideData;
  }

  loadAssets(isForView?: boolean): AssetLoads {
    return assetManager.loadAssets([...(this.assetIds() ?? [])], isForView);
  }

  /** The slide is out of reach. */
  letGo(): void {
    this.slideData = undefined;
    assetManager.offloadAssets([...(this.assetIds() ?? [])]);
  }

  /** Of a draw: its first drawn slide. */
  getSlide(): Slide | undefined {
    return slideAt(this.id ?? '');
  }

  getReachableSlides(): Slide[] {
    return (this.linksTo() ?? [])
      .map((link) => this.slideBehind(link))
      .filter((slide) => slide !== undefined && !slide.isMessageSlide()) as Slide[];
  }

  /** A reference that comes late takes the slides that its draw holds by then. */
  followDraw(): void {
    if (!this.isType('slidedraw')) return;
    this.draw = resolver.resolvePath<SlideDraw>(prefixWithPlayer(this.id ?? ''));
    if (!this.draw) return;
    this.listenTo(this.draw, events.draw.RESET_COMPLETE, this.buildDrawRefs);
    this.buildDrawRefs();
  }

  /** Files the drawn slides under their places in the course, with what their bank slides need. */
  buildDrawRefs(): void {
    const all = this.collection as unknown as SlideRefs;
    all.remove(this.drawRefs);
    this.drawRefs = [];
    for (const slide of this.draw?.slides() ?? []) {
      const ofBankSlide = all.get(slide.id);
      if (!ofBankSlide || !slide.absoluteId) continue;
      const id = stripPlayer(slide.absoluteId);
      all.add({ ...ofBankSlide.attributes, id, drawOwner: this.draw });
      this.drawRefs.push(all.get(id) as SlideRef);
    }
  }

  private slideBehind({ type, id }: SlideLink): Slide | undefined {
    if (type !== 'action') return slideAt(id);
    const draw = this.drawOwner();
    const own = this.getSlide();
    if (id !== 'playnextdrawslide' || !draw || !own) return undefined;
    return draw.slides().at(draw.slides().indexOf(own) + 1);
  }
}

const slideAt = (path: string): Slide | undefined =>
  slidesController.getSlide(prefixWithPlayer(path));

/** In a page that does not fetch the course's data itself. */
async function fetchText(url: string): Promise<string> {
  const answer = await fetch(url, {
    headers: { Accept: 'text/javascript, application/javascript' },
  });
  if (!answer.ok) throw new Error(`${url}: ${answer.status}`);
  return answer.text();
}
