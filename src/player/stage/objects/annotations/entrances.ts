/*
 * Turns the style, animation type and glyph of an annotation into an entrance that can draw any
 * moment of itself. Looks change one style property of the root element, while drawings move mask
 * windows or the spotlight's border and dimming. Each drawing depends only on the seconds passed
 * in, so the motion may jump, run backwards or start again.
 */
import { easeOf } from '../../../time/eases.ts';
import type { Entrance } from './AnnotationMotion.ts';
import { windowAt } from './GlossyShape.tsx';
import { checkWindowAt, crossWindowsAt, DRAW_TIME } from './strokes.ts';

const slowDown = easeOf('Quad.easeOut');

/**
 * The share runs from 0 to 1 and is linear in time, so easing happens in the looks. At 1 each look
 * must leave the element unchanged, because hiding draws that end.
 */
type Look = (style: CSSStyleDeclaration, share: number) => void;

/** They go back before they come again. */
const looks: Record<string, Look> = {
  bounce(style, share) {
    // Halfway the eased share is 0.75, which leaves -6.25px of the 25.
    style.translate = `${-25 * (1 - slowDown(share))}px`;
  },
  fade(style, share) {
    style.opacity = String(share);
  },
  stretch(style, share) {
    style.scale = String(0.6 + 0.4 * slowDown(share));
  },
};

/** Of an arrow and its kin, and of a frame. Seconds. */
const [ARROW_TIME, FRAME_TIME] = [0.4, 0.333];

/** What an annotation of that style does when it comes in. Most have no strokes to draw. */
export function entranceOf(
  root: HTMLElement,
  { style, type, glyph }: { style: string; type?: string; glyph?: string },
): Entrance | undefined {
  if (type === 'draw') {
    // A glyph without a drawing, such as an arrow, gets no entrance and is simply there.
    const draw = style === 'spotlight' ? drawSpotlight : drawings[glyph ?? ''];
    return draw?.(root);
  }
  const look = looks[type ?? ''];
  if (!look || style === 'spotlight') return undefined;
  const duration = style === 'rectangle' ? FRAME_TIME : ARROW_TIME;
  return {
    duration,
    isReversing: true,
    drawAt: (seconds) => look(root.style, seconds / duration),
  };
}

const drawings: Record<string, (root: HTMLElement) => Entrance> = {
  check: (root) => ({
    duration: DRAW_TIME,
    isReversing: false,
    drawAt(seconds) {
      const { x, y } = checkWindowAt(seconds);
      const window = root.querySelector('.annotation-window');
      window?.setAttribute('x', String(x));
      // The offset is relative to 14.25. At 0.54 s it is about -14, which brings the window close
      // to the y of 0 in the markup.
      window?.setAttribute('y', String(14.25 + y));
    },
  }),

  cross: (root) => ({
    duration: DRAW_TIME,
    isReversing: false,
    drawAt(seconds) {
      const { leg, whole, isLegShown } = crossWindowsAt(seconds);
      const find = (name: string) => root.querySelector<SVGElement>(`.annotation-${name}`);
      find('leg-window')?.setAttribute('transform', windowAt(leg, 45));
      find('window')?.setAttribute('transform', windowAt(whole, 135));
      const shown = find('leg');
      if (shown) shown.style.display = isLegShown ? '' : 'none';
    },
  }),
};

/** Seconds in which the border runs round the hole, and then the slide grows dim. */
const [BORDER, DIM] = [1, 0.5];

function drawSpotlight(root: HTMLElement): Entrance {
  const border = root.querySelector<SVGElement>('.annotation-border');
  const overlay = root.querySelector<SVGElement>('.annotation-overlay');
  return {
    duration: BORDER + DIM,
    isReversing: false,
    drawAt(seconds) {
      // The border's length counts as 1.
      const isWhole = seconds >= BORDER;
      if (border) {
        border.style.strokeDasharray = isWhole ? '' : '1';
        // With a dash as long as the border, the offset hides what is still to come: after 0.25 s
        // it is 0.75, and a quarter is visible.
        border.style.strokeDashoffset = isWhole ? '' : String(1 - seconds / BORDER);
      }
      // Stays 0 while the border runs; at 1.25 s it is 0.5.
      if (overlay) overlay.style.opacity = String(Math.max(0, (seconds - BORDER) / DIM));
    },
  };
}
