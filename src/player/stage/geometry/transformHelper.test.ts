// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { Model } from '../../base/Model.ts';
import { fix } from '../../base/utils.ts';
import type { BaseView } from '../../view/BaseView.ts';
import { transformHelper } from './transformHelper.ts';

/**
 * Scales are percentages. The object turns and grows about (10, 10), so even a point at its corner
 * moves when only the scale changes.
 */
const AT_HOME = {
  RawXPos: 0,
  RawYPos: 0,
  ScaleX: 100,
  ScaleY: 100,
  Rotation: 0,
  rotateXPos: 10,
  rotateYPos: 10,
};

interface Options {
  in?: View;
  kind?: string;
  [member: string]: unknown;
}
type View = BaseView & { state: typeof AT_HOME };

/** The view of a slide object that stands on the layer or inside another view. */
function objectAt(place: Partial<typeof AT_HOME>, options: Options = {}): View {
  // What is neither `in` nor `kind` becomes a member of the view itself, such as `dragging` or
  // `decorators`.
  const { in: parent, kind, ...members } = options;
  const props = new Map<string, unknown>();
  const model = Object.assign(new Model({ kind }), {
    isSlideObject: true,
    // Looks the value up at each call, so a test can scroll an area after its view was made.
    prop: (name: string) => props.get(name),
    getLayer: () => layer,
    props,
  });
  return { props: { model, parent }, state: { ...AT_HOME, ...place }, ...members } as never;
}

/**
 * It shares its view's model. So it counts as a slide object, and the scroll position of an area
 * is found through it.
 */
const innardOf = (view: View): View =>
  ({ props: { model: view.props.model, parent: view, isInnard: true } }) as never;

const layerElement = document.createElement('div');
/**
 * Without `isSlideObject`, a container with this model counts as none, and the way outwards ends
 * here.
 */
const layer = {
  isSlideLayer: true,
  currView: { props: { width: 1280, height: 720 }, el: layerElement },
};

/**
 * Adding 0 makes 0 of -0, which `toEqual` would tell apart.
 */
const rounded = ({ x, y }: { x: number; y: number }) => [x, y].map((value) => fix(value) + 0);
const toSlide = (view: View, x: number, y: number) =>
  rounded(transformHelper.localPtToSlide(view, x, y));

// In the fourth row (10, 0) lies 10 above the pivot. The turn takes it to (20, 10), 10 to the
// right of the pivot, and the doubled width then to (30, 10).
it.each([
  ['stands', { RawXPos: 100, RawYPos: 50 }, {}, [0, 0], [100, 50]],
  ['is half as high', { ScaleY: 50 }, {}, [0, 0], [0, 5]],
  ['is turned', { Rotation: 90, RawXPos: 7 }, {}, [20, 10], [17, 20]],
  // Turned first: its long side lies across the slide's.
  ['is turned and wider', { Rotation: 90, ScaleX: 200 }, {}, [10, 0], [30, 10]],
  [
    'is in the middle of an animation',
    { RawXPos: 5 },
    { tweenedConfig: { props: { RawXPos: 40 } } },
    [0, 0],
    [40, 0],
  ],
  [
    'is being dragged',
    { RawXPos: 5 },
    { dragging: true, decorators: { draggable: { getDraggingPosition: () => ({ x: 3, y: 4 }) } } },
    [0, 0],
    [3, 4],
  ],
  [
    'is a dial',
    { RawXPos: 5 },
    { decorators: { rotatable: { lastSetRotation: 180, rotateXPos: 20, rotateYPos: 0 } } },
    [0, 0],
    [45, 0],
  ],
])('finds a point of an object that %s', (_, place, members, [x, y], expected) => {
  const view = objectAt(place, members);
  expect(toSlide(view, x as number, y as number)).toEqual(expected);
  const [slideX, slideY] = expected as [number, number];
  // The way back must end at the point that the way out began with.
  expect(rounded(transformHelper.slidePtToSlideObject(view, slideX, slideY))).toEqual([x, y]);
});

it('takes an object along with the group that it lies in', () => {
  const group = objectAt({ RawXPos: 100 });
  const view = objectAt({ RawXPos: 10 }, { in: innardOf(group) });
  const before = transformHelper.getMatrix(view);
  expect(transformHelper.getMatrix(view)).toBe(before);

  group.state.RawXPos = 200;
  // A new `RawXPos` alone leaves the remembered matrix in force. Only the group has to be marked:
  // its next matrix is another instance, by which the view notices that its own is out of date.
  transformHelper.setMatrixDirty(group);
  expect(toSlide(view, 0, 0)).toEqual([210, 0]);
  // The way stops before the group, so the group's 200 is not in it.
  expect(rounded(transformHelper.getRelativeMatrix(view, group).transformPoint(0, 0))).toEqual([
    10, 0,
  ]);
});

it('moves what is in a scroll area, and not the area', () => {
  const area = objectAt({ RawYPos: 50 }, { kind: 'scrollarea' });
  const view = objectAt({}, { in: innardOf(area) });
  expect(toSlide(view, 0, 0)).toEqual([0, 50]);
  (area.props.model as unknown as { props: Map<string, number> }).props.set('Position', 120);
  // 50 - 120 is -70. Nothing is marked dirty here, since the scroll position is compared at each
  // call.
  expect(toSlide(view, 0, 0)).toEqual([0, -70]);
  expect(toSlide(area, 0, 0)).toEqual([0, 50]);
  expect(transformHelper.getRelativeMatrix(view).ty).toBe(-70);
});

it('leaves an object alone that was taken out of its group onto the layer', () => {
  const view = objectAt({ RawXPos: 10 }, { in: innardOf(objectAt({ RawXPos: 100 })) });
  expect(toSlide(view, 0, 0)).toEqual([110, 0]);
  // The new container goes before `parent`. As it is a layer, the group's 100 drops out of the
  // sum.
  Object.assign(view, { reparentedContainer: { props: { model: layer } } });
  expect(toSlide(view, 0, 0)).toEqual([10, 0]);
});

it('follows the slide over the page', () => {
  const view = objectAt({ RawXPos: 100 });
  // The layer is shown at half its size: 640 page pixels for 1280 of the slide. Page x 90 is 60
  // from its edge, thus 120 on the slide and 20 inside an object at 100.
  vi.spyOn(layerElement, 'getBoundingClientRect').mockReturnValue(new DOMRect(30, 20, 640, 360));
  expect(transformHelper.globalPtToLocal(view, 90, 20)).toEqual({ x: 20, y: 0 });
  expect(transformHelper.localPtToGlobal(view, 20, 0)).toEqual({ x: 90, y: 20 });
});
