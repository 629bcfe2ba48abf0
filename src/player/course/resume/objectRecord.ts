import type { Attributes } from '../../base/Model.ts';
import { DEFAULT_STATE } from '../objects/drawable.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import { signedField, unsignedField } from '../resumeText/fields.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';
import { placementOf, readPlacement, writePlacement } from './placementRecord.ts';

/** What the first three digits of an object's record say. */
const flag = {
  STATE: 1,
  VARIABLES: 2,
  ON_STAGE: 4,
  DROPPED: 8,
  PLACED: 16,
  DEPTH: 32,
  SHUFFLED: 64,
  /** A cue of the slide is moving it: its place is the one where that ends. */
  MOVED: 128,
  /** Shown or hidden by the learner, not by the timeline. */
  FREE: 256,
  DISABLED: 512,
  REVIEWED: 1024,
  MOUSE_OVER: 2048,
  /** Only written: the open layers say it again. */
  HIDDEN_BY_LAYER: 4096,
};

export const ON_STAGE_AND_DISABLED = flag.ON_STAGE | flag.DISABLED;

const FLAG_DIGITS = 3;

/** Of an object that nobody has shown or changed yet. */
export const UNTOUCHED = unsignedField(0, FLAG_DIGITS);

/** The flags, then the field of each flag that has one. These are not in the order of the bits. */
export function writeObjectRecord(object: SlideObject): string {
  const placement = placementOf(object);
  const fields: [flag: number, text: string][] = [
    [flag.STATE, writeState(object)],
    [flag.DROPPED, writeDropTarget(object)],
    [flag.DEPTH, writeDepth(object)],
    [flag.SHUFFLED, writeShuffledPlace(object)],
    [flag.VARIABLES, object.variables().getResumeDataOrReturn('')],
    [flag.PLACED, writePlacement(object, placement)],
  ];
  const marks: [flag: number, isSet: unknown][] = [
    [flag.ON_STAGE, placement.OnStage],
    [flag.MOVED, placement.Moved],
    [flag.FREE, !object.prop('TimelineControlled')],
    [flag.DISABLED, !object.prop('Enabled')],
    [flag.REVIEWED, object.prop('ReviewMode')],
    [flag.MOUSE_OVER, object.prop('MouseOver')],
    [flag.HIDDEN_BY_LAYER, object.prop('HiddenByLayer')],
  ];
  const flags = [...fields, ...marks].reduce((sum, [bit, isSet]) => sum + (isSet ? bit : 0), 0);
  const texts = fields.map(([, text]) => text).join('');
  return unsignedField(flags & ~object.getFlagsLeftOut(), FLAG_DIGITS) + texts;
}

/**
 * Gives the player properties as they were. What the record is silent about is as at the start. The
 * variables are set, and the object is moved into what held it, as they are read.
 */
export function readObjectRecord(object: SlideObject, text: string): Attributes {
  const reader = new RecordReader(text);
  const flags = reader.unsigned(FLAG_DIGITS);
  const is = (bit: number) => (flags & bit) !== 0;
  const props: Attributes = {
    ...startOf(object),
    ObjectState: readState(object, reader, flags),
  };
  if (is(flag.DROPPED)) Object.assign(props, readDropTarget(object, reader));
  if (is(flag.DEPTH)) props.depth = reader.signed(2);
  if (is(flag.SHUFFLED)) Object.assign(props, readShuffledPlace(reader));
  props.Moved = is(flag.MOVED);
  props.TimelineControlled = !is(flag.FREE);
  props.Enabled = !is(flag.DISABLED);
  props.ReviewMode = is(flag.REVIEWED);
  props.MouseOver = is(flag.MOUSE_OVER);
  if (is(flag.VARIABLES)) reader.skipTo(object.variables().restore(reader.rest));
  else if (object.has('variables')) object.variables().restore('');
  Object.assign(props, object.getVariableProps());
  Object.assign(props, readPlacement(object, is(flag.PLACED) ? reader.chunk() : ''));
  props.OnStage = is(flag.ON_STAGE);
  return props;
}

function startOf(object: SlideObject): Attributes {
  return {
    DragConnected: false,
    DropTargetId: null,
    depth: object.depth(),
    ShuffleXPos: object.xPos(),
    RawXPos: object.xPos(),
    ShuffleYPos: object.yPos(),
    RawYPos: object.yPos(),
    tabIndex: object.get('tabIndex'),
    ScaleX: object.scaleX(),
    ScaleY: object.scaleY(),
    Rotation: object.rotation(),
    Alpha: object.alpha(),
  };
}

/** Sets these at once. All else stays as it is. */
export function readStateAndVariables(object: SlideObject, text: string): void {
  const reader = new RecordReader(text);
  const flags = reader.unsigned(FLAG_DIGITS);
  object.prop('ObjectState', readState(object, reader, flags));
  if (flags & flag.DROPPED) reader.characters(3);
  if (flags & flag.DEPTH) reader.characters(2);
  if (flags & flag.SHUFFLED) reader.characters(6);
  if (flags & flag.VARIABLES) object.variables().setResumeData(reader.rest);
}

/** A state that the object does not list can't be told by its place. */
function writeState(object: SlideObject): string {
  const place = object.getCurrentStateIndex();
  return place < 0 ? '' : unsignedField(place);
}

/** The default one also stands for a state that the present course lacks. */
const readState = (object: SlideObject, reader: RecordReader, flags: number): string =>
  (flags & flag.STATE && object.getStateFromIndex(reader.unsigned(2))) || DEFAULT_STATE;

function writeDropTarget(object: SlideObject): string {
  const target = object.prop('DragConnected');
  if (!object.isDraggable() || !target) return '';
  return unsignedField(target.prop('slideIndex')) + unsignedField(object.prop('DropIndex'), 1);
}

function readDropTarget(object: SlideObject, reader: RecordReader): Attributes {
  const target = object.getLayer().getObjectByIndex(reader.unsigned(2));
  const DropIndex = reader.unsigned(1);
  return target ? { DragConnected: target, DropTargetId: target.id, DropIndex } : {};
}

function writeDepth(object: SlideObject): string {
  const depth = object.prop('depth');
  return depth === object.depth() ? '' : signedField(depth);
}

function writeShuffledPlace(object: SlideObject): string {
  const [x, y] = [object.prop('ShuffleXPos'), object.prop('ShuffleYPos')];
  if (x === object.xPos() && y === object.yPos()) return '';
  return signedField(x) + signedField(y) + signedField(object.prop('tabIndex'));
}

function readShuffledPlace(reader: RecordReader): Attributes {
  const [x, y, tabIndex] = [reader.signed(2), reader.signed(2), reader.signed(2)];
  return { ShuffleXPos: x, RawXPos: x, ShuffleYPos: y, RawYPos: y, tabIndex };
}
