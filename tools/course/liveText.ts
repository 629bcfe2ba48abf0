import type { SlideObjectOf } from '../../src/course-data/index.ts';
import { drawn, group, path, rectangle, textPlace } from './drawing.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';
import type { TextStyle } from './textLayout.ts';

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
  const { width, height, text, style, align = 'left', valign = 'top', extras } = options;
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
  const area = path(rectangle(width, height));
  const record: SlideObjectOf<'vectorshape'> = {
    kind: 'vectorshape',
    cliptobounds: false,
    ...placed(options, extras),
    accType: 'text',
    textLib: [
      { kind: 'textdata', id: '01', type: 'vartext', width, height, valign, vartext: html },
    ],
    data: {
      hotlinkId: '',
      accState: 0,
      vectorData: {
        left: 0,
        top: 0,
        right: width,
        bottom: height,
        altText: text,
        pngfb: false,
        pr: drawn(group([area, group([textPlace('01')], 'uneventable')])),
      },
      html5data: { xPos: 0, yPos: 0, width, height, strokewidth: 0 },
    },
  };
  return record;
}

const markup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
