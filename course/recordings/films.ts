/** The drawings of the films: each is an SVG picture for every moment. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { leila } from '../leila.ts';

/**
 * Cuts the ferry out of its own picture, so that it can be set into another. The first pattern
 * drops all that comes before the group moved by 36 and opens a plain group instead, which also
 * takes away that shift. The second drops the rest from the path that begins at "M0 324" and
 * closes the group again. Both look for exact markup: where one finds nothing, replace leaves the
 * text as it is, so edits to the artwork must keep these two places.
 */
const ferry = readFileSync(join(import.meta.dirname, '../artwork/ferry.svg'), 'utf8')
  .replace(/^[\s\S]*?<g transform="translate\(36 0\)">/, '<g>')
  .replace(/<\/g>\s*<path d="M0 324[\s\S]*$/, '</g>');

/**
 * One swell is 80 wide and ten of them make 800, so the strip can slide by up to one swell and
 * still cover a picture 640 wide. The remainder makes the movement endless: a shift of 100 becomes
 * 20, and the strip runs from -60 to 740. Callers whose waves run left add 800, because a
 * remainder in JavaScript keeps the minus sign of a negative shift.
 */
const wave = (y: number, shift: number, colour: string) =>
  `<path transform="translate(${(shift % 80) - 80} ${y})" d="M0 0 ${'q20 -12 40 0 t40 0 '.repeat(10)} V200 H0z" fill="${colour}"/>`;

/**
 * The viewBox has the same size as the picture, so one unit in the content is one pixel.
 */
const picture = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="Figtree, sans-serif" font-weight="600">${content}</svg>`;

/** The second that is shown, large enough to read it in a small window. */
const counter = (time: number) => `
  <rect x="24" y="24" width="112" height="64" rx="32" fill="#1D2B36"/>
  <text x="80" y="70" font-size="40" text-anchor="middle" fill="#FFFFFF">${Math.floor(time)} s</text>`;

/** The ferry crosses the harbour in 12 seconds. */
export function crossing(time: number): string {
  // The ferry starts left of the picture at -300, is at 10 after 5 seconds and at 444 after 12.
  const x = -300 + time * 62;
  // Up and down by at most 3, once in about 3.1 seconds. The tilt below swings at the same pace
  // but one radian ahead, so the ferry does not lean and rise in step.
  const bob = Math.sin(time * 2) * 3;
  return picture(
    640,
    360,
    `<rect width="640" height="360" fill="#CFE3E3"/>
    <rect y="130" width="640" height="130" fill="#F6E3CB"/>
    <circle cx="470" cy="196" r="44" fill="#F2A65E"/>
    <path d="M0 236 q90 -60 200 -20 t220 6 t240 -6 v60 H0z" fill="#9FBFC2" opacity="0.7"/>
    ${wave(244, time * 14, '#9FBFC2')}
    <g transform="translate(${x} ${136 + bob}) rotate(${Math.sin(time * 2 + 1)} 190 130) scale(0.5)">${ferry}</g>
    ${wave(288, -time * 30 + 800, '#2F7F89')}
    ${wave(318, time * 46, '#14606B')}
    ${counter(time)}`,
  );
}

/** The lighthouse sends its beam round once in 3 seconds. */
export function lighthouse(time: number): string {
  // Swings from 1 through 0 to -1 and back: 1 at 0 s, 0 at 0.75 s, -1 at 1.5 s.
  const turn = Math.cos((time / 3) * 2 * Math.PI);
  // The sign chooses the side, right for plus and left for minus. Height and opacity take the
  // absolute value, so the beam is widest and brightest (0.7) at both ends and shrinks to a faint
  // nothing (0.25) as it passes the middle.
  const beam = 620 * turn;
  // The heights look scattered but are worked out from the place in the list: 30, 77, 124, 71 and
  // so on. Random ones would make the stars jump from picture to picture.
  const stars = [60, 140, 230, 330, 420, 520, 600]
    .map((x, index) => `<circle cx="${x}" cy="${30 + ((index * 47) % 100)}" r="2" fill="#F6E3CB"/>`)
    .join('');
  return picture(
    640,
    360,
    `<rect width="640" height="360" fill="#12303C"/>${stars}
    <path d="M320 112 L${320 + beam} ${112 - 46 * Math.abs(turn)} V${112 + 46 * Math.abs(turn)}z" fill="#FFE9B0" opacity="${0.25 + 0.45 * Math.abs(turn)}"/>
    <path d="M190 300 q60 -54 130 -50 q80 2 140 50z" fill="#3B4A52"/>
    <path d="M302 130 h36 l14 130 h-64z" fill="#FBF8F3"/>
    <path d="M298 164 h44 l3 28 h-50z M291 222 h58 l3 28 h-64z" fill="#D9622F"/>
    <rect x="308" y="100" width="24" height="26" fill="#FFE9B0"/>
    <rect x="294" y="124" width="52" height="8" rx="3" fill="#1D2B36"/>
    <path d="M302 100 q18 -26 36 0z" fill="#D9622F"/>
    ${wave(290, time * 12, '#14606B')}
    ${wave(318, -time * 24 + 800, '#0D4650')}`,
  );
}

/** Leila at the rail. `voice` is how loudly she speaks just now, 0 to 1. */
export function presenter(time: number, voice: number): string {
  // The eyes are shut for the first 0.12 seconds of every 3.4, and so also at time 0.
  const isBlinking = time % 3.4 < 0.12;
  // A slow sway between -2 and 2, from which a loud voice takes up to 2 more, so the value stays
  // between -4 and 2.
  const nod = Math.sin(time * 1.7) * 2 - voice * 2;
  return picture(
    480,
    270,
    `<rect width="480" height="270" fill="#CFE3E3"/>
    <rect y="104" width="480" height="90" fill="#F6E3CB"/>
    <circle cx="392" cy="150" r="30" fill="#F2A65E"/>
    ${wave(170, time * 10, '#9FBFC2')}
    ${wave(196, -time * 16 + 800, '#2F7F89')}
    <g transform="translate(129 -56) scale(0.82)">${leila({ voice, isBlinking, nod })}</g>
    <path d="M0 250 h480" stroke="#1D2B36" stroke-width="8"/>
    <path d="M60 250 v20 M420 250 v20" stroke="#1D2B36" stroke-width="7"/>`,
  );
}
