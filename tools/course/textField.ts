import type { ObjectPath, SlideObjectOf } from '../../src/course-data/index.ts';
import { drawn, group, type Paint, path, rectangle } from './drawing.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';
import type { TextStyle } from './textLayout.ts';

interface TextField extends Place {
  /** What a screen reader says. */
  label: string;
  style: TextStyle;
  look: Paint;
  /** Of the empty field. */
  placeholder?: string;
  /** The variable that takes what is written, and is shown when it changes. */
  bindto?: ObjectPath;
  /** For words in one line, unless it says otherwise. */
  takes?: 'lines' | 'number';
  /** Pixels of its inside, from the left and the right. */
  padding?: number;
  extras?: Extras;
}

/** A field to write in. The variable behind it has the text as soon as the learner leaves it. */
export function textField(options: TextField): StageObject {
  const {
    label,
    style,
    look,
    width,
    height,
    placeholder = '',
    bindto,
    takes,
    padding = 16,
    extras = {},
  } = options;
  const record: SlideObjectOf<'textinput'> = {
    kind: 'textinput',
    ...placed(options, extras),
    altText: label,
    background: {
      type: 'vector',
      vectorData: {
        left: 0,
        top: 0,
        right: width,
        bottom: height,
        pr: drawn(group([path(rectangle(width, height, 10), look)])),
      },
    },
    placeholder,
    multiline: takes === 'lines',
    numeric: takes === 'number',
    maxchars: 0,
    font: style.font.family,
    fontsize: style.size,
    textcolor: style.colour.replace('#', '0x'),
    align: 'left',
    margintop: takes === 'lines' ? 8 : 0,
    marginright: padding,
    marginbottom: 0,
    marginleft: padding,
  };
  if (!bindto) return record;
  return {
    ...record,
    bindto,
    events: [
      {
        kind: 'onlosefocus',
        actions: [
          {
            kind: 'adjustvar',
            variable: bindto,
            operator: 'set',
            value: { type: 'property', value: '_this.$Text' },
          },
        ],
      },
      ...(extras.events ?? []),
    ],
  };
}
