/*
 * Draws the glyph of an arrow, a check or a cross in stacked layers, and provides the colour
 * gradients that the spotlight uses, too. Definitions and their users meet only through ids built
 * from the annotation's id and a suffix, so both sides must change together. For a glyph that is
 * drawn stroke by stroke, masks with movable windows lie over the layers; entrances.ts moves these
 * windows by class name. The markup itself shows the finished drawing, which is therefore complete
 * even if no entrance runs.
 */
import type { NamedFill } from '../../../../course-data/index.ts';
import { degToRad } from '../../../base/utils.ts';
import { LinearBackgroundGradientView } from '../../../drawing/LinearBackgroundGradientView.tsx';
import { buildUrl } from '../../../drawing/svgUtils.ts';
import { crossLeg, type Glyph } from './glyphs.ts';
import { crossWindowsAt, DRAW_TIME } from './strokes.ts';

export interface AnnotationColours {
  /** Begins the ids of all that the annotation defines. */
  id: string;
  colours: readonly NamedFill[];
}

interface Props extends AnnotationColours {
  glyph: Glyph;
  /** Degrees by which the object is turned: light and shadow are not. */
  rotation: number;
  /** It comes in stroke by stroke. */
  isDrawn: boolean;
}

/** The gradients that the author has chosen. */
export function ColourDefinitions({ id, colours }: AnnotationColours) {
  // Fills with other names are left out. The ids made here are the ones that `colourOf` refers to.
  return (
    <>
      {colours
        .filter(({ name }) => name === 'fillcolor' || name === 'bordercolor')
        .map(({ name, fill }) => (
          <LinearBackgroundGradientView key={name} patternFillId={`${id}-${name}`} fill={fill} />
        ))}
    </>
  );
}

export const colourOf = (id: string, name: 'fillcolor' | 'bordercolor'): string =>
  buildUrl(`${id}-${name}`);

/** An arrow, a check or a cross with a shadow below it and a gloss on top. */
export function GlossyShape(props: Props) {
  const { id, glyph, isDrawn } = props;
  // A cross needs two masked groups, since its arms overlap: the leg has a window of its own while
  // the first stroke is drawn, and lies above the whole shape.
  const isCross = glyph.name === 'cross';
  const mask = isDrawn ? buildUrl(`${id}-window`) : undefined;
  return (
    <svg
      class={`annotation-${glyph.name}`}
      width="66"
      height="66"
      viewBox="0 0 40 40"
      aria-hidden="true"
    >
      <defs>
        <Light id={id} />
        <ColourDefinitions {...props} />
        {isDrawn && (isCross ? <CrossWindows id={id} /> : <CheckWindow id={id} />)}
      </defs>
      <g mask={mask}>
        <Layers {...props} outline={glyph.outline} part="shape" />
      </g>
      {isDrawn && isCross && (
        <g class="annotation-leg" mask={buildUrl(`${id}-leg-window`)}>
          <Layers {...props} outline={crossLeg} part="leg" />
        </g>
      )}
    </svg>
  );
}

/** From back to front: the shadow, the rim, the shape itself, the light on it. */
function Layers({ id, glyph, rotation, outline, part }: Props & { outline: string; part: string }) {
  const join = glyph.hasRoundCorners ? 'round' : 'miter';
  const angle = degToRad(rotation);
  // The page's downward direction, seen from inside the turned object. At 0 degrees it is (0 1);
  // at 90 degrees clockwise it is (1 0), as the object's own x axis then points down the page.
  const down = `translate(${Math.sin(angle)} ${Math.cos(angle)})`;
  // The shape and the leg of a cross are in the same SVG, so the part keeps their mask ids apart.
  const clipId = `${id}-${part}`;
  // Strokes are centred on the outline and the fill covers their inner half. Of the rim's 4 units
  // 2 remain visible, and the shadow's 6 reach 1 unit further, moved down by 1. The gloss is
  // turned back by the rotation around the centre at 20, 20, and the mask keeps it off the rim.
  return (
    <g stroke-linejoin={join}>
      <mask id={clipId}>
        <path d={outline} fill="#fff" />
      </mask>
      <path
        d={outline}
        fill="none"
        stroke="#000"
        stroke-width="6"
        filter={buildUrl(`${id}-shadow`)}
        transform={down}
      />
      <path d={outline} fill="none" stroke={colourOf(id, 'bordercolor')} stroke-width="4" />
      <path d={outline} fill={colourOf(id, 'fillcolor')} />
      <g mask={buildUrl(clipId)}>
        <use href={`#${id}-gloss`} transform={`translate(20 20) rotate(${-rotation})`} />
      </g>
    </g>
  );
}

/** What all shapes share. The gloss ends in a gentle bow. */
function Light({ id }: { id: string }) {
  // The gloss is laid out around the origin, so that it can be rotated there before it is moved to
  // the centre. The filter multiplies alpha by 0.2, which makes the black stroke a faint shadow.
  return (
    <>
      <linearGradient
        id={`${id}-light`}
        gradientUnits="userSpaceOnUse"
        x1="0"
        y1="-18.5"
        x2="0"
        y2="6"
      >
        <stop offset="0" stop-color="#fff" stop-opacity="0.7" />
        <stop offset="1" stop-color="#fff" stop-opacity="0.1" />
      </linearGradient>
      <filter
        id={`${id}-shadow`}
        x="-20%"
        y="-20%"
        width="140%"
        height="140%"
        color-interpolation-filters="sRGB"
      >
        <feColorMatrix values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 0.2 0" />
      </filter>
      <path id={`${id}-gloss`} d="M-20 -17.55H20V5Q0 1 -20 5Z" fill={buildUrl(`${id}-light`)} />
    </>
  );
}

// The windows through which a drawing shows stand where they are when it is complete.

const CheckWindow = ({ id }: { id: string }) => (
  <mask id={`${id}-window`} maskUnits="userSpaceOnUse" x="-10" y="-10" width="60" height="60">
    <g transform="rotate(45 21 0.5)">
      <rect class="annotation-window" x="21" y="0" width="22" height="28" fill="#fff" />
    </g>
  </mask>
);

function CrossWindows({ id }: { id: string }) {
  const { leg, whole } = crossWindowsAt(DRAW_TIME);
  // The area is fixed in drawing units because the default one follows the bounding box, which
  // doesn't count the width of strokes.
  const area = { maskUnits: 'userSpaceOnUse', x: -10, y: -10, width: 60, height: 60 } as const;
  return (
    <>
      <mask id={`${id}-window`} {...area}>
        <g transform="translate(6 6)">
          <rect
            class="annotation-window"
            width="34"
            height="34"
            fill="#fff"
            transform={windowAt(whole, 135)}
          />
        </g>
      </mask>
      <mask id={`${id}-leg-window`} {...area}>
        <g transform="translate(6 6)">
          <rect
            class="annotation-leg-window"
            width="32"
            height="16"
            fill="#fff"
            transform={windowAt(leg, 45)}
          />
        </g>
      </mask>
    </>
  );
}

/**
 * SVG applies the rotation first, around the window's own corner, and then moves that corner to x,
 * y. A leg at 9, -2 gives `translate(9 -2) rotate(45)`. The markup and the entrance share this
 * function, so both place a window alike.
 */
export const windowAt = ({ x, y }: { x: number; y: number }, angle: number): string =>
  `translate(${x} ${y}) rotate(${angle})`;
