/** The captain, drawn as the SVG markup that her photo and her films are made of. */

interface Mien {
  /** How loudly she speaks just now, 0 to 1. */
  voice?: number;
  isBlinking?: boolean;
  /** Pixels by which her head is lower. */
  nod?: number;
}

/** From her cap, 90 pixels down and 270 wide, to below her shoulders. */
export function leila({ voice = 0, isBlinking = false, nod = 0 }: Mien = {}): string {
  const mouth =
    voice < 0.1
      ? '<path d="M118 246 q17 14 34 0" fill="none" stroke="#8C3B2E" stroke-width="5" stroke-linecap="round"/>'
      : `<ellipse cx="135" cy="250" rx="${17 - voice * 4}" ry="${3 + voice * 14}" fill="#8C3B2E"/>`;
  const eye = (x: number) =>
    isBlinking
      ? `<path d="M${x - 7} 190 h14" stroke="#1D2B36" stroke-width="4" stroke-linecap="round"/>`
      : `<circle cx="${x}" cy="190" r="6" fill="#1D2B36"/>`;
  return `
    <path d="M28 480 q2 -128 74 -140 h66 q72 12 74 140z" fill="#14606B"/>
    <path d="M112 334 h46 l-23 52z" fill="#FBF8F3"/>
    <rect x="114" y="270" width="42" height="74" rx="20" fill="#C98A62"/>
    <g transform="translate(0 ${nod})">
      <rect x="64" y="108" width="142" height="188" rx="56" fill="#4A2F25"/>
      <rect x="80" y="126" width="110" height="164" rx="54" fill="#DDA27A"/>
      <path d="M78 172 q20 -44 114 -14 q2 -52 -57 -54 q-62 2 -57 68z" fill="#4A2F25"/>
      <path d="M72 140 q0 -52 63 -52 t63 52z" fill="#FBF8F3"/>
      <rect x="66" y="134" width="138" height="14" rx="7" fill="#1D2B36"/>
      <circle cx="135" cy="116" r="9" fill="#E8833A"/>
      ${eye(112)}${eye(158)}
      <path d="M135 200 q8 20 -4 24" fill="none" stroke="#B87A54" stroke-width="4" stroke-linecap="round"/>
      ${mouth}
    </g>`;
}

export const leilasPhoto = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-15 64 300 300">
  <path d="M-15 64h300v300h-300z" fill="#CFE3E3"/>${leila()}
</svg>`;
