/** The pieces that the slides of this course are made of. */
import { goTo, hideLayer } from '../tools/course/actions.ts';
import { type Paint, path } from '../tools/course/drawing.ts';
import { type Look, type Shape, shape } from '../tools/course/shape.ts';
import type { Layer } from '../tools/course/slide.ts';
import type { StageObject } from '../tools/course/stageObject.ts';
import { heightOf, type Text, type TextStyle } from '../tools/course/textLayout.ts';
import { colours, type } from './look.ts';
import { media } from './media.ts';

export const courseId = '6NkTourBoat';

export const stage = { width: 1280, height: 720 };

/** Where the contents of a slide begin and end. */
export const margin = 80;

interface TextOptions extends Partial<Shape> {
  name: string;
  x: number;
  y: number;
  width: number;
  text: Text;
  style?: TextStyle;
  align?: 'left' | 'center' | 'right';
}

/** A text, as high as it needs to be. */
export function text({ style = type.body, align, ...options }: TextOptions): StageObject {
  return shape({
    height: heightOf(options.text, style, options.width),
    textStyle: style,
    textBox: { align },
    ...options,
  });
}

export function heading(title: string, lead: Text): StageObject[] {
  return [
    text({ name: 'title', x: margin, y: 56, width: 680, text: title, style: type.title }),
    text({ name: 'lead', x: margin, y: 114, width: 940, text: lead, style: type.lead }),
  ];
}

/** What every stop of the tour begins with: its heading, and the way back to the chart. */
export function stop(title: string, lead: Text): StageObject[] {
  return [
    ...heading(title, lead),
    button({
      name: 'toChart',
      x: stage.width - margin - 160,
      y: 56,
      width: 160,
      text: 'All stops',
      quiet: true,
      onRelease: [goTo('chart')],
    }),
  ];
}

interface ButtonOptions extends Partial<Shape> {
  name: string;
  x: number;
  y: number;
  text: string;
  width?: number;
  /** Stands back behind the slide's main button. */
  quiet?: boolean;
}

export function button({ quiet = false, ...options }: ButtonOptions): StageObject {
  const label = (colour: string): TextStyle => ({ ...type.label, colour });
  const looks: Record<string, Partial<Look>> = quiet
    ? {
        _default: { fill: colours.white, stroke: colours.sea, textStyle: label(colours.sea) },
        _default_Hover: { fill: colours.mist },
        _default_Disabled: { stroke: colours.line, textStyle: label(colours.slate) },
      }
    : {
        _default: { fill: colours.sea, textStyle: label(colours.white) },
        _default_Hover: { fill: colours.deepSea },
        _default_Disabled: { fill: colours.sand, textStyle: label(colours.slate) },
      };
  const { _default, ...states } = looks;
  return shape({
    width: 200,
    height: 52,
    radius: 26,
    strokeWidth: quiet ? 2 : 0,
    textBox: { align: 'center', valign: 'center' },
    ..._default,
    states,
    ...options,
  });
}

/** The harbour fills the right half of the slide. */
export const harbourView = (label = 'A sailing boat passes a lighthouse at dawn'): StageObject =>
  shape({
    name: 'harbour',
    x: stage.width / 2,
    y: 0,
    width: stage.width / 2,
    height: stage.height,
    picture: media.asset('harbour.jpg'),
    label,
    extras: { accType: 'image' },
  });

/** The ferry on the water, along the foot of the slide. */
export const seascape = (name: string): StageObject =>
  shape({
    name,
    x: 0,
    y: 320,
    width: 1280,
    height: 400,
    picture: media.asset('ferry.png'),
    label: 'The ferry on the water',
    extras: { accType: 'image' },
  });

const wave = (top: number, fill: string) =>
  path(`M 0,${top} q 40,-16 80,0 ${'t 80,0 '.repeat(15)} V 100 H 0 z`, { fill });

/** Nothing but water along the foot of the slide. */
export const openWater = (): StageObject =>
  shape({
    name: 'water',
    x: 0,
    y: stage.height - 100,
    width: stage.width,
    height: 100,
    outline: 'M 0,0',
    details: [wave(20, colours.foam), wave(44, colours.sea), wave(72, colours.deepSea)],
  });

/** What the learner writes on. */
export const paper: Paint = { fill: colours.white, stroke: colours.slate, strokeWidth: 1.5 };

/** A quiet area that holds things together. */
export const panel = (options: Partial<Shape> & Omit<Shape, keyof Look>): StageObject =>
  shape({ fill: colours.white, stroke: colours.line, strokeWidth: 2, radius: 16, ...options });

interface Note {
  name: string;
  title: string;
  words: string;
  /** On the button that closes it. */
  answer: string;
}

/** A few words over the slide, which waits until they are read. */
export const note = ({ name, title, words, answer }: Note): Layer => ({
  name,
  modal: true,
  objects: [
    shape({ name: `${name}Shade`, x: 0, y: 0, ...stage, fill: colours.ink, fillOpacity: 0.6 }),
    panel({ name: `${name}Panel`, x: 376, y: 216, width: 528, height: 272 }),
    text({
      name: `${name}Words`,
      x: 416,
      y: 252,
      width: 448,
      text: [{ text: `${title}\n`, style: type.heading }, words],
    }),
    button({
      name: `${name}Answer`,
      x: 416,
      y: 396,
      text: answer,
      onRelease: [hideLayer(name)],
    }),
  ],
});

export const tick = (size: number, colour: string) =>
  path(
    `M ${size * 0.2},${size * 0.52} L ${size * 0.42},${size * 0.74} L ${size * 0.8},${size * 0.28}`,
    {
      stroke: colour,
      strokeWidth: 4,
    },
  );
