import { events } from '../../base/events.ts';
import { extend } from '../../base/extend.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';
import type { SlideObject } from './SlideObject.ts';
import { drawOrder, inReadingOrder, layOut, type SlotBounds, spacingOf } from './shuffleLayout.ts';

/** A group whose objects trade places at random, as the choices of a question do. */
export class ShuffledGroupingSlideObject extends GroupingSlideObject {
  static {
    extend(this, {
      abilities: { resolveAsThis: true, beEventTarget: true, groupObjects: true },
    });
  }

  /** Where its objects lie as authored, in reading order. */
  declare private slots: SlotBounds[];
  /** Its objects have been given the places that they had before. */
  declare private hasResumed: boolean;

  override initialize(): void {
    if (this.get('shuffle') !== true) return;
    const slots = this.objects().map((child, index) => this.getCorrectBounds(child, index));
    this.slots = inReadingOrder(slots, spacingOf(slots));
    this.hasResumed = false;
    this.shuffle();
    this.listenTo(this.getSlide(), events.resume.APPLIED, this.onResumeApplied);
    this.listenTo(this.getSlide(), events.resume.COMPLETE, this.onResumeComplete);
    // A layer that forgets its state is reset each time it opens.
    this.listenTo(this.getLayer(), events.resume.COMPLETE, this.onResumeComplete);
  }

  /** Its objects are reset by themselves, and lie as authored until it shuffles them again. */
  override resetObjectBeforeResume(): void {
    this.hasResumed = false;
  }

  private onResumeApplied(): void {
    this.hasResumed = true;
  }

  private onResumeComplete(): void {
    if (!this.hasResumed) this.shuffle();
  }

  private shuffle(): void {
    const children = this.objects().toArray();
    const childOf = ({ idx }: SlotBounds) => children[idx] as SlideObject;
    const { slots } = this;
    const order = drawOrder(slots, (idx) => children[idx]?.get('shuffleLock') === true);
    layOut(slots, order, spacingOf(slots)).forEach(({ left, top }, place) => {
      childOf(order[place] as SlotBounds).prop({
        ShuffleXPos: left,
        RawXPos: left,
        ShuffleYPos: top,
        RawYPos: top,
        // Tab follows the eye.
        tabIndex: childOf(slots[place] as SlotBounds).get('tabIndex'),
      });
    });
  }
}
