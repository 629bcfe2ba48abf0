import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { prefixWithPlayer } from '../../base/utils.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Link } from './Link.ts';
import type { NavData } from './NavData.ts';

type Places = ReadonlySet<string>;

interface TrailRecord {
  /** The paths of scenes and slides and the ids of action links, the latest last. */
  places: Places;
  /** The path of the slide in the main window. */
  here?: string;
  /** The places before that slide came, without the one that the learner has left for it. */
  earlier: Places;
}

/**
 * Where in the menu the learner has been. A place that is visited again moves to the end, so that
 * the last one is the place where the learner is now.
 */
export class Trail extends BaseModel<TrailRecord> {
  static {
    extend(this, {
      subscriptions: {
        [events.window.MAIN_CHANGED]: 'onSlideShown',
        [events.slide.HAS_MOUNTED]: 'onSlideDrawn',
        [events.window.CLOSED]: 'markHere',
        [events.actionlink.VIEWED]: 'onLinkFollowed',
        [events.actionlink.EVENT]: 'onLinkFollowed',
        [events.slideWindow.CLEAR_HISTORY]: 'forget',
      },
    });
  }

  /** In the main window. */
  declare private slide?: Slide;

  override initialize(): void {
    this.forget();
    pubSub.once(events.resume.SET_DATA, (slides = [], linkIds = []) => {
      this.goAlong([...slides.map(stepsTo), ...linkIds.map((id) => this.stepsToLink(id))]);
    });
  }

  places(): Places {
    return this.get('places');
  }

  hasSlide(id: string): boolean {
    return this.places().has(prefixWithPlayer(id));
  }

  /** The learner has been there or somewhere in it. */
  hasPart(id: string): boolean {
    return [...this.places()].some((place) => place.includes(id));
  }

  /** The main window tells of its slide again and again. */
  onSlideShown(slide?: Slide): void {
    const here = slide?.absoluteId;
    if (!slide || !here) return;
    // The learner has started over elsewhere, and that slide has yet to come.
    if (slide === this.slide && !isOnPage(slide)) return;
    if (here !== this.get('here')) {
      this.set({ here, earlier: new Set([...this.places()].slice(0, -1)) });
    }
    this.slide = slide;
    this.markHere();
  }

  /** Nothing new, unless the learner has started over and has not got away from there. */
  onSlideDrawn(_: unknown, slide?: Slide): void {
    if (slide === this.slide) this.markHere();
  }

  /** The learner is on the slide, or back on it from a window that a link of the menu had opened. */
  markHere(): void {
    if (this.slide) this.goAlong([stepsTo(this.slide)]);
  }

  onLinkFollowed(id: string): void {
    this.goAlong([this.stepsToLink(id)]);
  }

  /** All but where the learner is now. */
  forget(): void {
    const { slide } = this;
    const places = new Set(slide && isOnPage(slide) ? stepsTo(slide) : []);
    this.set({ places, earlier: new Set() });
  }

  /** The places stay the same object as long as nothing changes: those who draw them rely on it. */
  private goAlong(ways: string[][]): void {
    const places = new Set(this.places());
    for (const place of ways.flat()) {
      places.delete(place);
      places.add(place);
    }
    const former = [...this.places()];
    const isSame =
      former.length === places.size && [...places].every((id, at) => id === former[at]);
    if (!isSame) this.set({ places });
  }

  /** An action link's own id, after the entries that it lies in. */
  private stepsToLink(id: string): string[] {
    const steps: string[] = [];
    let link = this.links().findDeep(id);
    while (link?.isLink) {
      steps.unshift(link.path);
      link = link.parent as Link | undefined;
    }
    return steps;
  }

  private links() {
    return (this.parent as unknown as NavData).outline().links();
  }
}

const isOnPage = ({ visit }: Slide): boolean => visit?.isOnPage === true;

const stepsTo = (slide: Slide): string[] => [
  slide.getScene().absoluteId ?? '',
  slide.absoluteId ?? '',
];
