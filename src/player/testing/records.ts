/*
 * Turns short sketches into full course records. `slideRecord` sends the base layer and the
 * further layers through `layerRecord`, which sends their objects through `objectRecord`; at each
 * level `on` becomes a list of triggers. The sketch's own `record` or `slide` is spread over the
 * defaults, so it wins. The exported helpers make the actions that go into `on` and into cues.
 */
import type {
  ActionRecord,
  SlideLayerRecord,
  SlideObjectRecord,
  SlideRecord,
  TimelineCue,
  TriggerKind,
  TriggerRecord,
  TypedRef,
  VariableRecord,
} from '../../course-data/index.ts';

type Actions = ActionRecord[];
/** Actions by what sets them off. */
export type Triggers = Partial<Record<TriggerKind, Actions>>;

interface ObjectSketch {
  id: string;
  on?: Triggers;
  /** On stage from the start, unless false. */
  isShown?: boolean;
  /**
   * Spread last and not merged in depth: `events` given here replace those made from `on`.
   */
  record?: Partial<SlideObjectRecord>;
}

interface LayerSketch {
  id?: string;
  /** Milliseconds. */
  duration?: number;
  cues?: TimelineCue[];
  objects?: ObjectSketch[];
  on?: Triggers;
  /**
   * A `timeline` given here replaces the whole one, with the duration, the cues and the showing of
   * the objects at the start.
   */
  record?: Partial<SlideLayerRecord>;
}

export interface SlideSketch extends LayerSketch {
  id: string;
  /** Over the base layer, which the slide's own objects, cues and duration describe. */
  layers?: LayerSketch[];
  variables?: VariableRecord[];
  /**
   * Spread over the finished slide, so `events` or `variables` in it replace those from `on` and
   * `variables`.
   */
  slide?: Partial<SlideRecord>;
}

/** A slide's record from what a test cares about; all the rest is filled in. */
export function slideRecord(sketch: SlideSketch): SlideRecord {
  // `on` is taken out of `base`, so the slide's triggers sit on the slide and not on its base
  // layer as well.
  const { id, layers = [], variables = [], on, slide, ...base } = sketch;
  return {
    id,
    title: id,
    width: 1280,
    height: 720,
    events: triggers(on),
    variables,
    slideLayers: [
      { ...layerRecord({ ...base, id: undefined }), isBaseLayer: true },
      ...layers.map(layerRecord),
    ],
    ...slide,
  };
}

function layerRecord({ id, duration = 5000, cues = [], objects = [], on, record }: LayerSketch) {
  const shown = objects.filter(({ isShown }) => isShown !== false);
  // Objects come on stage by this cue, which stands in the list before the sketch's own, even
  // before one at time 0.
  const first: TimelineCue = { time: 0, actions: shown.map((object) => show(object.id)) };
  return {
    kind: 'slidelayer',
    id,
    timeline: { duration, events: [first, ...cues] },
    objects: objects.map(objectRecord),
    events: triggers(on),
    ...record,
  } as SlideLayerRecord;
}

function objectRecord({ id, on, record }: ObjectSketch): SlideObjectRecord {
  // The turning point at 50, 20 is the middle of 100 by 40. It does not follow when a record
  // brings another size.
  const place = { xPos: 0, yPos: 0, width: 100, height: 40, rotation: 0, scaleX: 100, scaleY: 100 };
  return {
    kind: 'vectorshape',
    id,
    ...place,
    rotateXPos: 50,
    rotateYPos: 20,
    alpha: 100,
    depth: 1,
    events: triggers(on),
    ...record,
  } as SlideObjectRecord;
}

/**
 * `{ onrelease: [a] }` becomes `[{ kind: 'onrelease', actions: [a] }]`. Triggers that need more,
 * such as an `objRef` and a `propname`, have to come in through `record` or `slide`.
 */
const triggers = (on: Triggers = {}): TriggerRecord[] =>
  Object.entries(on).map(([kind, actions]) => ({ kind, actions }) as TriggerRecord);

const target = (value: string) => ({ type: 'string', value }) as const;

export const show = (id: string): ActionRecord => ({
  kind: 'show',
  transition: 'appear',
  objRef: target(id),
});
export const hide = (id: string): ActionRecord => ({
  kind: 'hide',
  transition: 'appear',
  objRef: target(id),
});
export const showLayer = (id: string): ActionRecord => ({
  kind: 'show_slidelayer',
  hideOthers: 'never',
  transition: 'appear',
  objRef: target(id),
});
export const hideLayer = (id: string): ActionRecord => ({
  kind: 'hide_slidelayer',
  transition: 'appear',
  objRef: target(id),
});
/**
 * Takes the bare id: 'sea' becomes '_player.scene.sea'.
 */
export const goTo = (slideId: string, window?: string): ActionRecord => ({
  kind: 'gotoplay',
  objRef: target(`_player.scene.${slideId}`),
  window,
});
/** The whole course, beginning with this slide. */
export const startOver = (slideId: string): ActionRecord => ({
  kind: 'reset_player',
  startslideid: `_player.scene.${slideId}`,
});
/**
 * The value goes out as a string, even a number: 5 is sent as '5'. `addTo` keeps the number, since
 * there the type decides what adding means.
 */
export const setVariable = (variable: string, value: string | number): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'set',
  value: { type: 'string', value: String(value) },
});
/** A number is added up, words go behind what stands there. */
export const addTo = (variable: string, value: string | number): ActionRecord => ({
  kind: 'adjustvar',
  variable,
  operator: 'add',
  value: typed(value),
});
/**
 * Nothing is given for the case that the values differ.
 */
export const whenEqual = (
  variable: string,
  value: string | number,
  ...thenActions: ActionRecord[]
): ActionRecord => {
  const { type: typeb, value: valueb } = typed(value);
  const statement = { typea: 'var', valuea: variable, operator: 'eq', typeb, valueb } as const;
  return {
    kind: 'if_action',
    condition: { statement: { kind: 'compare', ...statement } },
    thenActions,
  };
};

/**
 * `typeof` yields just the type names a reference needs here: 3 becomes `{ type: 'number', value:
 * 3 }`.
 */
const typed = (value: string | number) => ({ type: typeof value, value }) as TypedRef;
