/*
 * Draws the icons of windows and the frame: closing, turning the device, mail, full screen and
 * settings. The desktop cross and the gear take the scale from the view's state and grow with the
 * window, while their `viewBox` keeps the shapes' own units. The others ignore the view. Some are
 * strokes, others filled outlines from `strokes.ts`, and the two kinds take their colour in
 * different ways.
 */
import type { IconView } from './IconView.tsx';
import { line, ring } from './strokes.ts';

/** A cross with blunt arm ends, and its shadow. */
export function CloseIcon({ state: { scale } }: IconView) {
  const shape = 'M1.2 0 5 3.8 8.8 0 10 1.2 6.2 5 10 8.8 8.8 10 5 6.2 1.2 10 0 8.8 3.8 5 0 1.2Z';
  // The shadow is a copy of the cross, half a unit lower. It comes first so that the cross is
  // painted over it.
  return (
    <svg class="icon" width={10 * scale} height={10 * scale} viewBox="0 0 10 10" aria-hidden="true">
      <use href="#close-icon" class="icon-shadow" y="0.5" />
      <path id="close-icon" d={shape} />
    </svg>
  );
}

/** A thin cross. */
export function CloseIconMobile() {
  // As a stroke in `currentColor`, it follows the text colour.
  return (
    <svg class="icon" width="36" height="36" viewBox="0 0 36 36" aria-hidden="true">
      <path d="M11 11 25 25M25 11 11 25" fill="none" stroke="currentColor" stroke-width="2" />
    </svg>
  );
}

/** A phone between two arrows that turn it. */
export function DisabledOrientationIcon() {
  // It has no width or height of its own, so the styles around it decide its size.
  return (
    <svg class="icon" viewBox="0 0 161 135" fill="none" stroke="#fff" aria-hidden="true">
      <rect x="50" y="17" width="60" height="101" rx="9" stroke-width="5" />
      <path d="M74 106h12M30 26A62 62 0 0 0 30 109M131 26a62 62 0 0 1 0 83" stroke-width="5" />
      <path d="m13 29 18-5 4 18M148 106l-18 5-4-18" stroke-width="5" />
    </svg>
  );
}

/** An envelope on a disc. */
export function EmailIcon() {
  return (
    <svg class="email-icon" width="50" height="50" viewBox="0 0 50 50" aria-hidden="true">
      <circle class="email-icon-bg" cx="25" cy="25" r="25" fill="#3b3b3b" />
      <path
        class="email-icon-envelope"
        d="M14 17.5h22v15H14ZM14 18l11 8 11-8"
        fill="none"
        stroke="#fff"
        stroke-linejoin="round"
        stroke-width="2"
      />
    </svg>
  );
}

/**
 * The upper left corner; quarter turns about (16, 16) make the others, the first taking (4, 4) to
 * (28, 4).
 */
const corner = line([
  [4, 11],
  [4, 4],
  [11, 4],
]);

/** The four corners of a screen. */
export function EnterFullScreenIcon() {
  return (
    <svg class="cs-icon exit-icon" width="25" height="25" viewBox="0 0 32 32" aria-hidden="true">
      {[0, 90, 180, 270].map((turn) => (
        <path key={turn} d={corner} transform={`rotate(${turn} 16 16)`} />
      ))}
    </svg>
  );
}

/** Its corners point to the middle. */
export function ExitFullScreenIcon() {
  // Transforms apply from the right: the half turn and the shift take the bend from (4, 4) to (11,
  // 11), its arms now reaching outwards, and only then is it turned into its quarter.
  return (
    <svg class="cs-icon exit-icon" width="25" height="25" viewBox="0 0 32 32" aria-hidden="true">
      {[0, 90, 180, 270].map((turn) => (
        <path
          key={turn}
          d={corner}
          transform={`rotate(${turn} 16 16) translate(15 15) rotate(180)`}
        />
      ))}
    </svg>
  );
}

const teeth = [0, 45, 90, 135, 180, 225, 270, 315];

export function GearIcon({ state: { scale } }: IconView) {
  const size = 14 * scale;
  // The ring reaches from 2.75 to 4.75 around the middle and a tooth from 3.6 to 6.6, so the teeth
  // join the ring without entering its hole.
  return (
    <svg
      class="cs-icon icon-gear"
      width={size}
      height={size}
      viewBox="0 0 14 14"
      aria-hidden="true"
    >
      <path d={ring([7, 7], 3.75)} />
      {teeth.map((turn) => (
        <rect
          key={turn}
          x="6"
          y="0.4"
          width="2"
          height="3"
          rx="0.8"
          transform={`rotate(${turn} 7 7)`}
        />
      ))}
    </svg>
  );
}
