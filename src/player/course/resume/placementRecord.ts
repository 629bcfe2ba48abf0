import type { Attributes } from '../../base/Model.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { Container } from '../objects/slideObjectContainer.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { signedField, unsignedField } from '../resumeText/fields.ts';
import { RecordReader } from '../resumeText/RecordReader.ts';

/** What the first digit says. Scale and rotation come with a position only. */
const part = { POSITION: 1, SCALE: 2, ROTATION: 4, ALPHA: 8 };

/** In place of the number of the object that holds this one. */
const AT_HOME = 4094;
const ON_LAYER = 4095;

interface Placement {
  OnStage: boolean;
  RawXPos: number;
  RawYPos: number;
  /** Percent. */
  ScaleX: number;
  ScaleY: number;
  /** Degrees. */
  Rotation: number;
  /** Percent. */
  Alpha: number;
  /** A cue of the slide has set it moving, and it is not there yet. */
  Moved: boolean;
}

/** Where an animation, an action or the learner has left the object; nothing for one in its place. */
export function writePlacement(object: SlideObject, placement: Placement): string {
  const { RawXPos, RawYPos, ScaleX, ScaleY, Rotation, Alpha } = placement;
  const isScaled = ScaleX !== object.scaleX() || ScaleY !== object.scaleY();
  const isRotated = Rotation !== object.rotation();
  const isMoved = RawXPos !== object.prop('ShuffleXPos') || RawYPos !== object.prop('ShuffleYPos');
  const isFaded = Alpha !== object.alpha();
  const holder = holderOf(object);
  const hasPosition = isMoved || isScaled || isRotated || holder !== AT_HOME;
  if (!hasPosition && !isFaded) return '';

  const [place, scale, rotation, alpha] = digitsOf(placement);
  const parts =
    (hasPosition ? part.POSITION : 0) |
    (isScaled ? part.SCALE : 0) |
    (isRotated ? part.ROTATION : 0) |
    (isFaded ? part.ALPHA : 0);
  return Chunk.create(
    [
      unsignedField(parts, 1),
      hasPosition && place + unsignedField(holder),
      isScaled && scale,
      isRotated && rotation,
      isFaded && alpha,
    ]
      .filter(Boolean)
      .join(''),
  );
}

export function readPlacement(object: SlideObject, text: string): Attributes {
  const reader = new RecordReader(text);
  const parts = reader.unsigned(1);
  const props: Partial<Placement> = {};
  let holder = AT_HOME;
  if (parts & part.POSITION) {
    props.RawXPos = reader.signed(2);
    props.RawYPos = reader.signed(2);
    holder = reader.unsigned(2);
    if (parts & part.SCALE) {
      props.ScaleX = reader.signed(2);
      props.ScaleY = reader.signed(2);
    }
    if (parts & part.ROTATION) props.Rotation = reader.signed(2);
  }
  if (parts & part.ALPHA) props.Alpha = reader.unsigned(2);
  moveInto(object, holder);
  return props;
}

const NAMES: (keyof Placement)[] = [
  'OnStage',
  'RawXPos',
  'RawYPos',
  'ScaleX',
  'ScaleY',
  'Rotation',
  'Alpha',
  'Moved',
];

/** The view adds what an animation that still runs will come to. */
export function placementOf(object: SlideObject): Placement {
  const placement = presentPlacement(object);
  object.trigger('addanimationdata', (reached: object | null) => {
    Object.assign(placement, reached);
  });
  return placement;
}

/** What moves the object leads it to where its record has placed it. */
export const isOnCourse = (object: SlideObject): boolean =>
  String(digitsOf(placementOf(object))) === String(digitsOf(presentPlacement(object)));

const presentPlacement = (object: SlideObject): Placement =>
  Object.fromEntries(NAMES.map((name) => [name, object.prop(name)])) as unknown as Placement;

const digitsOf = ({ RawXPos, RawYPos, ScaleX, ScaleY, Rotation, Alpha }: Placement) =>
  [
    signedField(Math.round(RawXPos)) + signedField(Math.round(RawYPos)),
    signedField(ScaleX) + signedField(ScaleY),
    signedField(withinRange(Rotation)),
    unsignedField(Alpha),
  ] as const;

function holderOf(object: SlideObject): number {
  const holder = object.getParentContainer();
  // What the learner is just dragging floats above the slide. Without them it goes back.
  const isHeld = holder === object.getSlide();
  if (isHeld || holder === object.getInitParentContainer()) return AT_HOME;
  return (holder as SlideObject).isSlideObject
    ? (holder as SlideObject).prop('slideIndex')
    : ON_LAYER;
}

function moveInto(object: SlideObject, holder: number): void {
  if (holder === AT_HOME) {
    object.reattachChild();
    return;
  }
  const layer = object.getLayer();
  const target = holder === ON_LAYER ? layer : layer.getObjectByIndex(holder);
  if (target && !isInside(target, object)) object.reparentChild(target);
}

/** In damaged data an object may claim to lie in itself. */
function isInside(container: Container, object: SlideObject): boolean {
  let present = container as SlideObject;
  while (present.isSlideObject && present !== object) {
    present = present.getParentContainer() as SlideObject;
  }
  return present === object;
}

/** A dial that was turned often says the same after some whole turns less. */
const withinRange = (degrees: number): number =>
  Math.abs(degrees) < 2048 ? degrees : degrees % 360;
