/*
 * Draws the icons of playback: play, pause, replay, volume and captions. Shapes that several icons
 * share or that need `arc` and `line` are made once, when the module loads, and each component
 * only places them in its own box. Only the loudspeaker depends on the view, whose props set its
 * class and the strength of its waves.
 */
import type { IconView } from './IconView.tsx';
import { arc, line } from './strokes.ts';

/** A triangle with softened corners, of the given height around a middle. */
const triangle = 'M1.5 1.6v10.8a1 1 0 0 0 1.5.87l9.2-5.4a1 1 0 0 0 0-1.74L3 .73a1 1 0 0 0-1.5.87Z';

export function PlayIcon() {
  // The triangle's middle lies at y 7, so moving it down by 8 puts it at 15, half the height of
  // the box.
  return (
    <svg class="cs-icon play-icon" width="30" height="30" viewBox="0 0 30 30" aria-hidden="true">
      <path d={triangle} transform="translate(8.5 8)" />
    </svg>
  );
}

export function PlayIconMobile() {
  // The left edge comes to 1.5 × .96 - 1.2 = 0.24, which lets the triangle fill this narrow box.
  return (
    <svg class="cs-icon play-icon" width="11" height="14" viewBox="0 0 11 14" aria-hidden="true">
      <path id="icon-play" d={triangle} transform="translate(-1.2 0) scale(.96 1)" />
    </svg>
  );
}

export function PauseIcon() {
  // The bars span 9 units, so a shift of 1.5 centres them in 12.
  return (
    <svg class="cs-icon pause-icon" width="12" height="14" viewBox="0 0 12 14" aria-hidden="true">
      <g id="icon-pause" transform="translate(1.5 0)">
        <rect width="3" height="14" rx="1" />
        <rect x="6" width="3" height="14" rx="1" />
      </g>
    </svg>
  );
}

/**
 * Runs 310 degrees clockwise from the upper left and leaves a gap of 50 at the left for the arrow
 * head.
 */
const round = arc([6.8, 8.8], 5, -140, 170);
const head = line([
  [1.5, 2.4],
  [1.5, 6.2],
  [5.3, 6.2],
]);
/**
 * Joins the head's corner to the start of the arc: 6.8 + 5 × cos(-140°) = 2.97 and 8.8 + 5 ×
 * sin(-140°) = 5.59. Move the arc and this point must follow.
 */
const neck = line([
  [1.5, 6.2],
  [2.97, 5.59],
]);

/** An arrow that turns back to where it began. */
export function PlaybackResetIcon() {
  return (
    <svg class="cs-icon" width="13" height="16" viewBox="0 0 13 16" aria-hidden="true">
      <path d={round + head + neck} />
    </svg>
  );
}

const speaker =
  'M1.5 4.6A1 1 0 0 0 .5 5.6v2.8a1 1 0 0 0 1 1h1.9l3.5 3a.9.9 0 0 0 1.5-.7V2.3a.9.9 0 0 0-1.5-.7l-3.5 3Z';
const innerSound = arc([8, 7], 3, -45, 45, 1.8);
const outerSound = arc([8, 7], 6.4, -45, 45, 1.8);

/** A loudspeaker. Its sound grows with the volume. */
export function VolumeIcon({ props }: IconView) {
  const { isOpen, volumeStrength = 10 } = props;
  // The inner wave is full from volume 5 on; the outer one starts above 2.5 and is full from 7.5.
  // Volume 3 gives 0.6 and 0.1. The limits keep both opacities between 0 and 1.
  const half = volumeStrength / 5;
  return (
    <svg
      class={`cs-icon volume-icon ${isOpen ? 'volume-icon-selected' : ''}`}
      width="16"
      height="14"
      viewBox="0 0 16 14"
      aria-hidden="true"
    >
      <path d={speaker} />
      <path d={innerSound} opacity={Math.min(1, half)} />
      <path d={outerSound} opacity={Math.min(1, Math.max(0, half - 0.5))} />
    </svg>
  );
}

const bubble =
  'M3 0h13a3 3 0 0 1 3 3v7a3 3 0 0 1-3 3H9.2l-3 2.7a.7.7 0 0 1-1.2-.5V13H3a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3Z';
const inside = 'M3 2a1 1 0 0 0-1 1v7a1 1 0 0 0 1 1h4v1.2L8.4 11H16a1 1 0 0 0 1-1V3a1 1 0 0 0-1-1Z';
/**
 * Each arc leaves out the 90 degrees around the right, which makes a C.
 */
const letters = arc([7, 6.5], 1.7, 45, 315, 1.5) + arc([12.6, 6.5], 1.7, 45, 315, 1.5);

/** Letters in a speech bubble; a filled one while captions are on. */
export function CaptionIcon() {
  // Both drawings are always rendered, so which one shows is left to styles on their classes. The
  // even-odd rule cuts `inside` out of the first bubble and the letters out of the second.
  const size = { width: 19, height: 16, viewBox: '0 0 19 16' };
  return (
    <span class="caption-icons">
      <svg class="cs-icon caption-icon-disabled captions-icon" {...size} aria-hidden="true">
        <path d={bubble + inside} fill-rule="evenodd" />
        <path d={letters} />
      </svg>
      <svg class="cs-icon caption-icon-enabled captions-icon" {...size} aria-hidden="true">
        <path d={bubble + letters} fill-rule="evenodd" />
      </svg>
    </span>
  );
}

/** A triangle that points to the right, also where the text runs to the left. */
export function PlayLegacyIcon() {
  return (
    <svg class="icon" width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
      <path d="M4 2.7v10.6a1 1 0 0 0 1.5.9l8.6-5.3a1 1 0 0 0 0-1.8L5.5 1.8A1 1 0 0 0 4 2.7Z" />
    </svg>
  );
}

/** Two bars. */
export function PauseLegacyIcon() {
  return (
    <svg class="icon" width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
      <rect x="3" y="2" width="3.5" height="12" rx="1" />
      <rect x="9.5" y="2" width="3.5" height="12" rx="1" />
    </svg>
  );
}
