import type { IconView } from './IconView.tsx';

/** A cross with blunt arm ends, and its shadow. */
export function CloseIcon({ state: { scale } }: IconView) {
  const shape = 'M1.2 0 5 3.8 8.8 0 10 1.2 6.2 5 10 8.8 8.8 10 5 6.2 1.2 10 0 8.8 3.8 5 0 1.2Z';
  return (
    <svg class="icon" width={10 * scale} height={10 * scale} viewBox="0 0 10 10" aria-hidden="true">
      <use href="#close-icon" class="icon-shadow" y="0.5" />
      <path id="close-icon" d={shape} />
    </svg>
  );
}

/** A thin cross. */
export function CloseIconMobile() {
  return (
    <svg class="icon" width="36" height="36" viewBox="0 0 36 36" aria-hidden="true">
      <path d="M11 11 25 25M25 11 11 25" fill="none" stroke="currentColor" stroke-width="2" />
    </svg>
  );
}

/** A phone between two arrows that turn it. */
export function DisabledOrientationIcon() {
  return (
    <svg class="icon" viewBox="0 0 161 135" fill="none" stroke="#fff" aria-hidden="true">
      <rect x="50" y="17" width="60" height="101" rx="9" stroke-width="5" />
      <path d="M74 106h12M30 26A62 62 0 0 0 30 109M131 26a62 62 0 0 1 0 83" stroke-width="5" />
      <path d="m13 29 18-5 4 18M148 106l-18 5-4-18" stroke-width="5" />
    </svg>
  );
}

/** A circular arrow. */
export function PlaybackResetIcon() {
  return (
    <svg class="cs-icon" width="13" height="16" viewBox="0 0 13 16" aria-hidden="true">
      <path d="M6.5 3.5a5.5 5.5 0 1 1-5.5 5.5" fill="none" stroke="#fff" stroke-width="2" />
      <path d="M7 0v7L2.5 3.5Z" fill="#fff" />
    </svg>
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
