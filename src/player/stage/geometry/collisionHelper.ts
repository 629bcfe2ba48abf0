import { GROUP_HIT } from '../../course/constants.ts';
import {
  type Collideable,
  type CollisionPair,
  getCollisionSets,
  getDirtyCollisionSets,
  markCollisionsDirty,
  takeDueTriggers,
} from '../../course/objects/collisionMap.ts';
import { actionManager } from '../../course/triggers/actionManager.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { animationClock } from '../../time/animationClock.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { SlideObjectView } from '../objects/SlideObjectView.tsx';
import { areaOf, type Bounds, sharedBounds } from './BoundingBox.ts';
import { bitmapHelper, type HitView, isSlide } from './bitmapHelper.ts';
import { countOverlap } from './overlap.ts';
import { transformHelper } from './transformHelper.ts';

/** Come or gone since the last frame. */
const toggled = new Set<SlideObjectView>();
let isTestDue = false;

/** Tells what touches what on a slide, by the drawn shapes, and runs the triggers for it. */
export const collisionHelper = {
  /** Whether the point, in the view's own coordinates, lies on its shape. */
  containsPoint(view: SlideObjectView, x: number, y: number): boolean {
    if (view.props.model.getHitType() !== GROUP_HIT) return bitmapHelper.isHit(view, x, y);
    return membersOf(view).some((member) => {
      const point = transformHelper.localPtToLocal(view, member, x, y);
      return collisionHelper.containsPoint(member as SlideObjectView, point.x, point.y);
    });
  },

  /** How many pixels of the slide both views cover, without those that other views hide. */
  getOverlapArea(view: HitView, other: HitView, occluders: readonly HitView[] = []): number {
    const common = commonBox(bitmapHelper.getBounds(view), bitmapHelper.getBounds(other));
    return common ? countOverlap(view, other, common, { occluders, isCountingAll: true }) : 0;
  },

  /** The view has moved, turned, shown or hidden; unless `isImmediate`, the frame's end will do. */
  transformUpdated(view: SlideObjectView, isImmediate?: boolean): void {
    transformHelper.setMatrixDirty(view);
    const { model } = view.props;
    if (isImmediate) testPairs(getCollisionSets(model));
    else if (markCollisionsDirty(model) && !isTestDue) {
      isTestDue = true;
      animationClock.requestAnimationFrame(testMoved, true);
    }
  },

  /** The view has been shown or hidden. It is tested one frame later, when the page has drawn it. */
  toggled(view: SlideObjectView): void {
    toggled.add(view);
    // A slide shows hundreds at once.
    if (toggled.size === 1) displayFrames.request(testToggled);
  },
};

function testToggled(): void {
  const views = [...toggled];
  toggled.clear();
  for (const view of views) if (view.isMounted) collisionHelper.transformUpdated(view, true);
}

function testMoved(): void {
  isTestDue = false;
  testPairs(getDirtyCollisionSets(windowManager.getCurrentWindowSlide()));
}

function testPairs(pairs: readonly CollisionPair[]): void {
  const changed = new Set<CollisionPair['eventableModel']>();
  const known = new Map<HitView, Bounds>();
  for (const pair of pairs) {
    const [watcher, target] = [viewOf(pair.eventableModel), viewOf(pair.targetModel)];
    if (!watcher || !target) continue;
    pair.currCollision =
      watcher.trulyVisible && target.trulyVisible && doOverlap(watcher, target, known);
    if (pair.currCollision === pair.lastCollision) continue;
    pair.lastCollision = pair.currCollision;
    changed.add(pair.eventableModel);
  }
  for (const model of changed) {
    for (const { actions } of takeDueTriggers(model)) {
      actionManager.executeActions(actions ?? [], { context: model });
    }
  }
}

const viewOf = ({ currView }: Collideable): HitView | undefined => currView as HitView | undefined;

/** A group is what lies in it. */
function membersOf(view: HitView): HitView[] {
  if (isSlide(view) || view.props.model.getHitType() !== GROUP_HIT) return [view];
  return view.allRefs.flatMap((model) => viewOf(model) ?? []);
}

function doOverlap(view: HitView, other: HitView, known: Map<HitView, Bounds>): boolean {
  const boundsOf = (member: HitView): Bounds => {
    const bounds = known.get(member) ?? bitmapHelper.getBounds(member);
    known.set(member, bounds);
    return bounds;
  };
  const others = membersOf(other).filter(({ trulyVisible }) => trulyVisible);
  return membersOf(view).some(
    (member) =>
      member.trulyVisible &&
      others.some((each) => {
        const common = commonBox(boundsOf(member), boundsOf(each));
        return common !== undefined && countOverlap(member, each, common) > 0;
      }),
  );
}

/** Nothing when the two merely touch. */
export function commonBox(one: Bounds, other: Bounds): Bounds | undefined {
  const shared = sharedBounds(one, other);
  return areaOf(shared) ? shared : undefined;
}
