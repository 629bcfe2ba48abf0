/*
 * Puts four dots on a picture of the harbour, each with a label that unfolds beside it. Each entry
 * in `sights` says where its dot sits and where the label lies from there. `sight` builds both in
 * one group, whose triggers command the label by name. `edgeTowards` finds the point of the dot
 * that the label's tip should touch.
 */
import type { TriggerRecord } from '../../src/course-data/index.ts';
import { ellipse } from '../../tools/course/drawing.ts';
import { expandingLabel, labelAction } from '../../tools/course/expandingLabel.ts';
import { stateGroup } from '../../tools/course/groups.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { margin, stop, text } from '../parts.ts';

/**
 * Side of the dot's square box. The label offsets and the tip are worked out from it, so they
 * follow when it changes.
 */
const MARKER = 36;
/**
 * The unfolded label. Its line of text is 248 wide with 14 free on either side, so a new width
 * needs that number changed too.
 */
const bubble = { width: 276, height: 140 };

/** A place on the harbour, and where its label lies from there, in pixels. */
interface Sight {
  /**
   * Prefix for the dot, the label and its text, so it has to be unique on the slide.
   */
  name: string;
  title: string;
  line: string;
  /**
   * Top left corner of the dot, measured on the slide and not within the picture.
   */
  at: [x: number, y: number];
  /**
   * From the dot's top left corner to the label's: negative x is to the left, negative y is above.
   */
  label: [x: number, y: number];
}

/**
 * Centres a label above or below its dot: (36 - 276) / 2 = -120, so it runs from -120 to 156
 * around the dot's middle at 18.
 */
const half = (MARKER - bubble.width) / 2;
/**
 * The same for a label at the side: (36 - 140) / 2 = -52.
 */
const beside = (MARKER - bubble.height) / 2;

/**
 * The 28 is the gap between dot and label. With these offsets the four labels stay within the
 * picture, which spans 200 to 640 in height.
 */
const sights: Sight[] = [
  {
    name: 'sun',
    title: 'The sun',
    line: 'It sets behind the last island.',
    at: [312, 410],
    label: [half, -bubble.height - 28],
  },
  {
    name: 'boat',
    title: 'The “Leila”',
    line: 'Take her out for an hour or for a day.',
    at: [580, 530],
    label: [MARKER + 28, beside],
  },
  {
    name: 'lighthouse',
    title: 'The lighthouse',
    line: 'It can be seen from thirty miles.',
    at: [958, 396],
    label: [-bubble.width - 28, beside],
  },
  {
    name: 'gull',
    title: 'The gulls',
    line: 'They know when the fishers return.',
    at: [632, 290],
    label: [half, MARKER + 28],
  },
];

/** The point of the marker that is next to its label: the rest of it stays in reach. */
const edgeTowards = ([x, y]: Sight['label']): [number, number] => {
  // The label is wholly to the right or wholly to the left, so the tip goes to the middle of that
  // side. A centred label, with x -120, ends at 156 and passes neither test.
  if (x > 0 || x + bubble.width < 0) return [x > 0 ? MARKER : 0, MARKER / 2];
  // What is left lies below or above: the bottom middle or the top middle of the dot.
  return [MARKER / 2, y > 0 ? MARKER : 0];
};

/**
 * The pointer over the dot shows the title, a press opens or closes the content, and leaving or
 * clicking elsewhere hides the whole label.
 */
const triggers = (label: string): TriggerRecord[] => [
  { kind: 'onrollover', actions: [labelAction(label, 'showtitle')] },
  { kind: 'onrelease', actions: [labelAction(label, 'togglecontent')] },
  { kind: 'onrollout', actions: [labelAction(label, 'hidecomplete')] },
  { kind: 'onclickoutside', actions: [labelAction(label, 'hidecomplete')] },
];

/**
 * The tip is wanted in the label's own coordinates, so the label's offset is taken off the point
 * on the dot. For the sun, 18, 0 less -120, -168 gives 138, 168: 28 below the label's lower edge.
 * Inside that `map`, `at` is a single coordinate and hides the sight's own `at`.
 */
const sight = ({ name, title, line, at, label }: Sight): StageObject =>
  stateGroup({
    name,
    x: at[0],
    y: at[1],
    width: MARKER,
    height: MARKER,
    states: [],
    extras: { events: triggers(`${name}Label`) },
    children: [
      shape({
        name: `${name}Marker`,
        x: 0,
        y: 0,
        width: MARKER,
        height: MARKER,
        outline: ellipse(MARKER, MARKER),
        fill: colours.sun,
        stroke: colours.white,
        strokeWidth: 4,
        label: `${title}: ${line}`,
        extras: { accType: 'button', markerType: 'none' },
      }),
      expandingLabel({
        name: `${name}Label`,
        x: label[0],
        y: label[1],
        ...bubble,
        tip: edgeTowards(label).map((at, axis) => at - (label[axis] ?? 0)) as [number, number],
        fill: colours.white,
        stroke: colours.sea,
        title: {
          height: 44,
          text: title,
          textStyle: type.heading,
          textBox: { padding: [8, 0], valign: 'center' },
        },
        children: [
          text({ name: `${name}Line`, x: 14, y: 56, width: 248, text: line, style: type.body }),
        ],
      }),
    ],
  });

/** Labels that unfold from the places that they explain. */
export const labels: Slide = {
  name: 'labels',
  title: 'What is what',
  background: colours.paper,
  objects: [
    ...stop('What is what', 'Press a dot, and it tells you what it is.'),
    shape({
      name: 'harbour',
      x: margin,
      y: 200,
      width: 1120,
      height: 440,
      picture: media.asset('harbourWide.jpg'),
      label: 'The harbour in the evening',
      extras: { accType: 'image' },
    }),
    ...sights.map(sight),
  ],
};
