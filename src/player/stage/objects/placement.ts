import { fix, pxify } from '../../base/utils.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';

/** The player properties that place an object. Slide pixels, degrees and percent. */
export interface Placement {
  RawXPos: number;
  RawYPos: number;
  Rotation: number;
  ScaleX: number;
  ScaleY: number;
  rotateXPos: number;
  rotateYPos: number;
  Alpha: number;
  depth: number;
}

/** Above whatever else a slide shows. */
const SPOTLIGHT_DEPTH = 10_000;

export function stylesOf(
  model: SlideObject,
  placement: Placement,
  globalRotation: number,
  winScale: number,
): Partial<Record<keyof CSSStyleDeclaration, string>> {
  const kind = model.get('kind');
  const isShuffleGroup = kind === 'shufflegroup';
  const isSpotlight = kind === 'annotation' && model.get('style') === 'spotlight';
  const isClipped = Boolean(model.get('cliptobounds'));
  const drawing = isClipped ? undefined : model.getCurrentStateData()?.html5data;
  const px = (length: number) => pxify(length * winScale);
  return {
    width: px(drawing?.width ?? model.get('width')),
    height: px(drawing?.height ?? model.get('height')),
    opacity: String(fix(placement.Alpha / 100)),
    ...(isClipped && { overflow: 'hidden' }),
    ...(!isShuffleGroup && {
      zIndex: String(isSpotlight ? SPOTLIGHT_DEPTH : placement.depth),
      transformOrigin: `${px(placement.rotateXPos)} ${px(placement.rotateYPos)}`,
      transform: transformOf(placement, globalRotation, winScale),
    }),
  };
}

/** `globalRotation` is the object's own with that of all it lies in. */
function transformOf(
  { RawXPos, RawYPos, Rotation, ScaleX, ScaleY }: Placement,
  globalRotation: number,
  winScale: number,
): string {
  const x = Math.round(RawXPos * winScale);
  const y = Math.round(RawYPos * winScale);
  const scale = `scale(${ScaleX / 100}, ${ScaleY / 100})`;
  // An uneven scale stretches along the slide's axes, however the object is turned.
  const isTurned = globalRotation !== 0 && ScaleX !== ScaleY;
  const scaling = isTurned
    ? `rotate(${-globalRotation}deg) ${scale} rotate(${globalRotation}deg)`
    : scale;
  return `translate(${x}px, ${y}px) rotate(${Rotation}deg) ${scaling}${vendorOverrides.transformZ}`;
}
