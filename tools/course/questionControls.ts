/** The controls that questions are answered with by dragging, and the box that scrolls them. */
import type { Fill, NamedFill, SlideObjectOf, VectorText } from '../../src/course-data/index.ts';
import { drawn, group, type Paint, path, rectangle } from './drawing.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';
import { layOut, type TextBox, type TextStyle } from './textLayout.ts';

interface DragMatch extends Place {
  kind: 'dragitem' | 'droparea';
  style: 'wordbank' | 'matching';
  text?: string;
  textStyle: TextStyle;
  /** What a screen reader says; the text, when there is one. */
  label?: string;
  /** "#RRGGBB", under the pointer. */
  hover: string;
  /** Of an item: what its area passes on as the answer. */
  connectdata?: string;
  /** Of a word: it is right. Of a pair: what both sides share. */
  reviewdata?: string;
  extras?: Extras;
}

/** An item to drag, or the place that takes one. */
export function dragMatch(options: DragMatch): StageObject {
  const { kind, style, text = '', textStyle, label = text, hover, extras, ...rest } = options;
  const { connectdata, reviewdata, ...place } = rest;
  const isPill = style === 'wordbank';
  const textdata = laidOut(text, textStyle, {
    width: place.width,
    height: place.height,
    align: isPill ? 'center' : 'left',
    valign: 'center',
    padding: [isPill ? 8 : 24, 0],
  });
  return {
    kind,
    ...placed(place, { resume: true, ...extras }),
    accType: 'text',
    altText: label,
    style,
    connectdata,
    reviewdata,
    colors: hoverColour(hover),
    data: { hotlinkId: '', accState: 0, ...(text && { textdata }) },
  };
}

interface Sequence extends Place {
  /** In their right order. */
  items: { itemdata: string; text: string }[];
  textStyle: TextStyle;
  hover: string;
  label: string;
  extras?: Extras;
}

const ITEM = { height: 48, inset: 20 };

/** A list to bring into order. */
export function sequence({ items, textStyle, hover, label, extras, ...place }: Sequence) {
  const width = place.width - 80;
  const record: SlideObjectOf<'sequencectrl'> = {
    kind: 'sequencectrl',
    ...placed(place, { resume: true, ...extras }),
    accType: 'text',
    altText: label,
    colors: hoverColour(hover),
    data: {
      hotlinkId: '',
      accState: 0,
      itemlist: items.map(({ itemdata, text }) => ({
        itemdata,
        textdata: {
          ...laidOut(text, textStyle, { width, height: ITEM.height, valign: 'center' }),
          xPos: ITEM.inset,
          yPos: 0,
          width,
          height: ITEM.height,
        },
      })),
    },
  };
  return record as StageObject;
}

interface ScrollArea extends Place, Paint {
  /** Pixels of all that it holds. */
  contentheight: number;
  radius?: number;
  children: StageObject[];
  label: string;
  extras?: Extras;
}

/** A box that holds more than it shows. The places of its objects count from its corner. */
export function scrollArea(options: ScrollArea): StageObject {
  const { width, height, radius, contentheight, children, label, extras } = options;
  const vectorData = {
    left: 0,
    top: 0,
    right: width,
    bottom: height,
    altText: label,
    pngfb: false,
    pr: drawn(group([path(rectangle(width, height, radius), options)])),
  };
  return {
    kind: 'scrollarea',
    ...placed(options, extras),
    accType: 'text',
    objects: children,
    contentheight,
    contentwidth: width,
    background: { type: 'vector', vectorData },
    data: { hotlinkId: '', accState: 0, vectorData },
  };
}

function laidOut(text: string, style: TextStyle, box: TextBox): VectorText {
  const { width, height } = box;
  return {
    kind: 'textdata',
    type: 'vectortext',
    altText: text,
    vectortext: {
      left: 0,
      top: 0,
      right: width,
      bottom: height,
      pngfb: false,
      pr: drawn(layOut(text, style, box).drawing),
    },
  };
}

function hoverColour(colour: string): NamedFill[] {
  const fill: Fill = {
    type: 'linear',
    rotation: 90,
    colors: [{ kind: 'color', rgb: colour.replace('#', '0x'), alpha: 100, stop: 0 }],
  };
  return [{ name: 'hover', fill }];
}
