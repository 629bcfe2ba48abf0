/*
 * Builds slide sketches and plays about on an open course, with the choices drawn from a `Dice`.
 * The order of the draws is therefore part of the result: one more draw in between shifts those
 * that follow. `randomSlide` yields a sketch from which a course can be opened, and `playAtRandom`
 * takes the opened course and changes its layers, objects and variables through their own methods
 * before it lets time pass.
 */
import type { SlideObjectRecord, VariableRecord } from '../../course-data/index.ts';
import type { SlideObject } from '../course/objects/SlideObject.ts';
import type { Variable } from '../course/variables/Variable.ts';
import type { Dice } from './dice.ts';
import type { OpenCourse } from './openCourse.ts';
import type { SlideSketch } from './records.ts';

/**
 * Beside plain text these hold nothing at all, separators, quotes with a line break, a sign of two
 * UTF-16 units and a run of 70 letters.
 */
const TEXTS = ['', '^', '^1', 'a,b;c', '“Grüße”\n\'%\\"', '🚲', '0', 'x'.repeat(70)];
/**
 * As text, -1e-7 keeps its exponent, while 1e6 is written out as 1000000.
 */
const NUMBERS = [0, -1, 2.5, 1e6, -1e-7];
const STATES = ['red', 'blue', 'green'];

/**
 * The flags alternate: flag0 is true, flag1 false, and so on to flag6. Slides and objects are
 * given this very array, so it must not be changed in place.
 */
export const randomVariables: VariableRecord[] = [
  { kind: 'variable', name: 'text', type: 'string', value: 'start' },
  { kind: 'variable', name: 'number', type: 'number', value: 1 },
  ...Array.from({ length: 7 }, (_, place) => ({
    kind: 'variable' as const,
    name: `flag${place}`,
    type: 'boolean' as const,
    value: place % 2 === 0,
  })),
];

/** A slide with layers, groups, sounds and variables, some of which are kept and some not. */
export function randomSlide(dice: Dice, id: string): SlideSketch {
  // Drawn once for both places, so that the slide and its base layer agree on it.
  const resume = dice.happens(0.8);
  const sound = { id: 'sound', assetId: 1 };
  return {
    id,
    slide: { resume },
    record: { resume, ...(dice.happens(0.3) && { audiolib: [sound] as never }) },
    variables: dice.happens() ? randomVariables : [],
    objects: randomObjects(dice, 'object'),
    layers: times(dice.below(4), (place) => ({
      id: `layer${place}`,
      record: { resume: dice.happens(0.7), pauseParent: dice.happens(0.3) },
      objects: randomObjects(dice, `layer${place}object`),
    })),
  };
}

/** The learner does this and that on the slide, and some time passes. */
export function playAtRandom(dice: Dice, { presentation, slide, frames }: OpenCourse): void {
  const layers = slide().slideLayers();
  for (const layer of layers.getNonBaseLayers()) {
    // The two draws are independent: a layer may be opened and closed at once, or closed without
    // having been opened here.
    if (dice.happens()) layer.show();
    if (dice.happens(0.2)) layer.hide();
  }
  // Gathered after the layers have opened and closed, so that objects on layers not active now are
  // left alone.
  const objects = [layers.getBaseLayer(), ...layers.activeLayers].flatMap(
    ({ objectIndex }) => objectIndex,
  );
  // Drawn again before each change, so an object gets none, one or several in a row.
  for (const object of objects) while (dice.happens()) changeObject(dice, object);
  for (const owner of [presentation, slide(), ...objects]) {
    for (const variable of owner.variables()) changeVariable(dice, variable);
  }
  frames.play(dice.below(3000));
}

const times = <T>(count: number, make: (place: number) => T): T[] =>
  Array.from({ length: count }, (_, place) => make(place));

/**
 * The place is joined to the prefix: the third object of layer 1 is `layer1object2`, which keeps
 * ids apart across the slide's layers.
 */
const randomObjects = (dice: Dice, id: string) =>
  times(dice.below(6), (place) => ({
    id: `${id}${place}`,
    isShown: dice.happens(0.7),
    record: randomRecord(dice, `${id}${place}`),
  }));

/**
 * Laid over the defaults of a sketched object, so `kind: 'objgroup'` takes the place of
 * 'vectorshape'. A slice of the states from 1 leaves blue and green, from 3 none.
 */
function randomRecord(dice: Dice, id: string): Partial<SlideObjectRecord> {
  // Children go into the group's record as they are, without the defaults that sketched objects
  // get, so they bring their own place.
  const place = { xPos: 1, yPos: 2, rotation: 0, scaleX: 100, scaleY: 100, alpha: 100, depth: 1 };
  const child = (number: number) => ({
    ...{ kind: 'vectorshape', id: `${id}_${number}`, resume: dice.happens() },
    ...place,
  });
  return {
    resume: dice.happens(0.8),
    tabIndex: dice.below(20) - 1,
    states: STATES.slice(dice.below(4)).map((name) => ({ kind: 'state', name, data: {} })),
    variables: dice.happens(0.3) ? randomVariables : [],
    dragdrop: { dragenabled: dice.happens(), dropenabled: true },
    ...(dice.happens(0.2) && { kind: 'objgroup', objects: times(3, child) }),
  } as never;
}

/**
 * Picks one function from the list and calls it. As the others never run, only the chosen change
 * takes further draws from the dice.
 */
function changeObject(dice: Dice, object: SlideObject): void {
  const layer = object.getLayer();
  dice.among([
    () => object.prop({ RawXPos: dice.below(5000) - 2500, RawYPos: dice.below(900) }),
    () => object.prop({ Alpha: dice.below(101), Rotation: dice.below(9000) - 4500 }),
    () => object.prop({ ScaleX: dice.below(300), ScaleY: 50 }),
    () => object.prop('ObjectState', dice.among([...STATES, 'elsewhere', '_default'])),
    () => object.prop({ Enabled: dice.happens(), ReviewMode: dice.happens() }),
    () => object.prop({ OnStage: dice.happens(), TimelineControlled: false, Moved: true }),
    () => object.prop({ ShuffleXPos: 7, ShuffleYPos: -9, tabIndex: -1 }),
    () => object.prop({ DragConnected: dice.among(layer.objectIndex), DropIndex: 39 }),
    () => object.bringToFront(),
    () => object.reparentChild(layer),
  ])();
}

/**
 * What is neither a string nor a number is treated as a boolean.
 */
function changeVariable(dice: Dice, variable: Variable): void {
  if (variable.isString()) variable.changeValue(dice.among(TEXTS));
  else variable.changeValue(variable.isNumber() ? dice.among(NUMBERS) : dice.happens());
}
