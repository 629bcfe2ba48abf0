import type { Extras, Place, StageObject } from './stageObject.ts';
import type { TextStyle } from './textLayout.ts';
import { textObject } from './textObject.ts';

export interface LiveText extends Place {
  /** Plain text with variables, such as "%@score% points". Line breaks stay. */
  text: string;
  style: TextStyle;
  align?: 'left' | 'center' | 'right';
  valign?: 'top' | 'center' | 'bottom';
  extras?: Extras;
}

/** A text that follows variables. The browser lays it out, and the player makes it fit its box. */
export function liveText(options: LiveText): StageObject {
  const { text, style, align = 'left', valign = 'top', extras } = options;
  const looks = [
    `font-family: '${style.font.family}'`,
    `font-size: ${style.size}px`,
    `line-height: ${style.size * style.lineHeight}px`,
    `color: ${style.colour}`,
  ].join('; ');
  const html = text
    .split('\n')
    .map(
      (line) => `<p style="text-align: ${align}"><font style="${looks}">${markup(line)}</font></p>`,
    )
    .join('');
  return textObject(options, { type: 'vartext', valign, vartext: html }, text, extras);
}

const markup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
