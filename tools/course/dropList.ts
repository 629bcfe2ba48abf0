import type { SlideObjectOf, TextItem } from '../../src/course-data/index.ts';
import { drawn } from './drawing.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';
import { layOut, type TextStyle } from './textLayout.ts';

interface DropList extends Place {
  /** Stands in the box until something is chosen. */
  prompt: string;
  /** From what an entry stands for to what it says. */
  items: Record<string, string>;
  style: TextStyle;
  /** Behind the entry under the pointer. */
  hover: string;
  shuffle?: boolean;
  extras?: Extras;
}

/** A list that opens below its box, to choose one entry from. */
export function dropList(options: DropList): StageObject {
  const { name, width, height, prompt, items, style, hover, shuffle = false, extras } = options;
  const text = (words: string, index: number): TextItem => ({
    kind: 'textdata',
    type: 'vectortext',
    uniqueId: `${name}_${index}`,
    altText: words,
    vectortext: {
      left: 0,
      top: 0,
      right: width,
      bottom: height,
      // The rows of the list are a little higher than its box.
      pr: drawn(
        layOut(words, style, { width, height: height + 4, valign: 'center', padding: [14, 0] })
          .drawing,
      ),
    },
  });
  const colour = (colourName: string) => ({
    name: colourName,
    fill: {
      type: 'linear',
      rotation: 0,
      colors: [{ kind: 'color' as const, rgb: hover.replace('#', '0x'), alpha: 100, stop: 0 }],
    },
  });
  const record: SlideObjectOf<'droplist'> = {
    kind: 'droplist',
    ...placed(options, extras),
    shuffle,
    colors: [colour('button_hover'), colour('item_hover')],
    data: {
      textdata: text(prompt, 0),
      itemlist: Object.entries(items).map(([itemdata, words], index) => ({
        itemdata,
        textdata: text(words, index + 1),
      })),
    },
  };
  return record;
}
