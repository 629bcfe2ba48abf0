import { clamp, type Point } from '../../base/utils.ts';
import type {
  AnimationConfig,
  AttributeConfig,
  MaskConfig,
  SkewConfig,
  TweenAttrs,
} from '../../course/animations/animationConfig.ts';
import { TransMatrix } from '../geometry/TransMatrix.ts';
import type { Placement } from '../objects/placement.ts';
import type { Look } from './look.ts';

/** What an animation makes of a view at one moment. */
export interface Picture {
  /** In slide pixels, about the centre of rotation. */
  matrix: TransMatrix;
  props: Partial<Placement>;
  mask?: { config: MaskConfig; progress: number };
  /** How much of a slide its overlay covers, in percent. */
  cover?: number;
}

export interface Playing {
  /** The animation runs from its end to its start. */
  isReverse?: boolean;
  /** Where masks are too much for a device, they become fades. */
  masks?: 'drawn' | 'faded' | 'ignored';
  /** It takes its new size by itself. */
  isResized?: boolean;
}

/** The picture of an animation at a time: the same one however the time was reached. */
export function pictureAt(
  config: AnimationConfig,
  look: Look,
  ms: number,
  how: Playing = {},
): Picture {
  const { isReverse = false, masks = 'drawn', isResized = false } = how;
  const time = isReverse ? Math.max(0, config.duration - ms) : ms;
  const attrs = attributesAt(config, time);
  const ratioOf = (attribute: AttributeConfig, at = time) => easedRatio(attribute, at, isReverse);
  const picture: Picture = { matrix: new TransMatrix(), props: { Rotation: 0 } };

  // Each step acts in the frame that the ones before have left.
  move(picture, attrs, look, ratioOf);
  turn(picture, look, attrs.rotation?.path.getPointAtTime(ratioOf(attrs.rotation)).x);
  const factor = attrs.scale?.path.getPointAtTime(ratioOf(attrs.scale)) ?? look.scale;
  picture.props.ScaleX = factor.x;
  picture.props.ScaleY = factor.y;
  if (!isResized) scale(picture.matrix, look, factor);
  if (attrs.skew) skew(picture.matrix, look, attrs.skew, ratioOf(attrs.skew));
  if (attrs.alpha) picture.props.Alpha = attrs.alpha.path.getPointAtTime(ratioOf(attrs.alpha)).x;
  if (attrs.mask && masks === 'drawn') {
    picture.mask = { config: attrs.mask, progress: ratioOf(attrs.mask) };
  } else if (attrs.mask && masks === 'faded') {
    const fadeTime = attrs.mask.maskProps.isExit ? config.duration - time : time;
    picture.props.Alpha = look.alpha * ratioOf(attrs.mask, fadeTime);
  }
  if (attrs.colors) picture.cover = attrs.colors.getCover(ratioOf(attrs.colors));
  return picture;
}

const AT_REST: AnimationConfig = { duration: 0, tweens: [] };

/** The look without any animation. */
export function restingPicture(look: Look): Picture {
  const picture = pictureAt(AT_REST, look, 0);
  picture.props.Alpha = look.alpha;
  return picture;
}

/** Of two tweens that have begun, the later one in the list has the say. */
function attributesAt({ tweens }: AnimationConfig, time: number): TweenAttrs {
  const begun = tweens.filter(({ delay }) => delay <= time);
  return Object.assign({}, ...begun.map(({ tweenAttrs }) => tweenAttrs));
}

function easedRatio(attribute: AttributeConfig, time: number, isReverse: boolean): number {
  const { delay, duration, ease } = attribute;
  const local = time - delay;
  if (duration === 0) return local < 0 || (local === 0 && isReverse) ? 0 : 1;
  return local >= duration ? 1 : clamp(0, 1, ease(Math.max(0, local) / duration));
}

function move(
  { matrix, props }: Picture,
  { position }: TweenAttrs,
  look: Look,
  ratioOf: (attribute: AttributeConfig, at?: number) => number,
): void {
  const ratio = position ? ratioOf(position) : 0;
  const { x, y } = position?.path.getPointAtTime(ratio) ?? look.position;
  props.RawXPos = x;
  props.RawYPos = y;
  matrix.translate(x, y);
  if (!position?.autoRotation) return;
  // A round trip ends as it began, however the path comes in.
  const isBack = ratio === 1 && position.path.isClosed;
  const start = position.path.getAngleAtTime(ratioOf(position, 0));
  const angle = isBack ? 0 : position.path.getAngleAtTime(ratio) - start;
  matrix.rotate(angle, 0, 0);
  props.Rotation = angle;
}

function turn({ matrix, props }: Picture, look: Look, rotation = look.rotation): void {
  const { dial } = look;
  if (dial) {
    matrix
      .rotate(look.rotation, 0, 0)
      .rotate(dial.turn, dial.x - look.regPoint.x, dial.y - look.regPoint.y)
      .rotate(-look.rotation, 0, 0);
  }
  matrix.rotate(rotation, 0, 0);
  props.Rotation = (props.Rotation ?? 0) + rotation;
}

/** Along the slide's axes, however the object is turned. */
function scale(matrix: TransMatrix, { globalRotation }: Look, { x, y }: Point): void {
  matrix
    .rotate(-globalRotation, 0, 0)
    .scale(x / 100, y / 100)
    .rotate(globalRotation, 0, 0);
}

const CORNERS = {
  topleft: [0, 0],
  topright: [1, 0],
  bottomleft: [0, 1],
  bottomright: [1, 1],
} as const;

function skew(matrix: TransMatrix, look: Look, config: SkewConfig, ratio: number): void {
  const { regPoint, size, globalRotation } = look;
  const [right, bottom] = CORNERS[config.corner] ?? CORNERS.bottomright;
  const corner = { x: size.width * right, y: size.height * bottom };
  const anchor = config.useGlobalAxes ? corner : (config.regPoint ?? regPoint);
  const axes = config.useGlobalAxes ? globalRotation : 0;
  const [x, y] = [anchor.x - regPoint.x, anchor.y - regPoint.y];
  const angles = config.path.getPointAtTime(ratio);
  const stretch = config.getStretch(ratio);
  matrix
    .rotate(-axes, 0, 0)
    .scale(stretch.x / 100, stretch.y / 100, x, y)
    .skew(-angles.x, angles.y, x, y)
    .rotate(axes, 0, 0);
}
