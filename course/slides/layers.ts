/*
 * Shows a ferry with three numbered markers, each opening a layer that explains a part, and a
 * button that opens a safety drill. Markers and layers come from the same `places`, matched by
 * name. An explanation hides `hint`, because its panel covers the same spot, and leaves the slide
 * running. The drill is modal and pauses its parent, so gulls that are still to come on the
 * slide's timeline wait until it closes.
 */
import { hideLayer, showLayer } from '../../tools/course/actions.ts';
import { path } from '../../tools/course/drawing.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Layer, Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, panel, stage, stop, text } from '../parts.ts';

/**
 * `name` is also the name of the layer, so the marker, the layer and its Close button find each
 * other by it. `x` and `y` place the marker's top left corner on the stage, so they must be moved
 * along with the ferry picture.
 */
const places = [
  {
    name: 'bridge',
    x: 478,
    y: 404,
    title: 'The bridge',
    words: 'From here the captain sees the harbour, and the harbour sees the captain.',
  },
  {
    name: 'funnel',
    x: 304,
    y: 420,
    title: 'The funnel',
    words: 'It once let out steam. Today it lets in fresh air for a quiet electric engine.',
  },
  {
    name: 'anchor',
    x: 602,
    y: 576,
    title: 'The anchor',
    words: 'It holds the ferry by its own weight, and even more by the length of its chain.',
  },
];

/**
 * Numbers follow the order in `places`, both on the marker and in its spoken label: the funnel, at
 * index 1, reads "2. The funnel". A radius of half the 44 pixel side makes the square a circle.
 */
const marker = ({ name, title, x, y }: (typeof places)[number], index: number): StageObject =>
  shape({
    name: `${name}Marker`,
    x,
    y,
    width: 44,
    height: 44,
    radius: 22,
    fill: colours.sun,
    stroke: colours.white,
    strokeWidth: 4,
    text: String(index + 1),
    textStyle: { ...type.label, colour: colours.ink },
    textBox: { align: 'center', valign: 'center' },
    label: `${index + 1}. ${title}`,
    states: { _default_Hover: { fill: colours.white, stroke: colours.sun } },
    onRelease: [showLayer(name, 'onstart')],
  });

/** A layer that leaves the slide alone: other markers can be pressed while it is open. */
const explanation = ({ name, title, words }: (typeof places)[number]): Layer => ({
  name,
  hideobjectsondisplay: [{ kind: 'objref', type: 'string', value: '@hint' }],
  objects: [
    panel({ name: `${name}Panel`, x: 864, y: 232, width: 336, height: 232 }),
    text({
      name: `${name}Words`,
      x: 892,
      y: 256,
      width: 280,
      text: [{ text: `${title}\n`, style: type.heading }, words],
    }),
    button({
      name: `${name}Close`,
      x: 892,
      y: 400,
      width: 112,
      height: 44,
      text: 'Close',
      quiet: true,
      onRelease: [hideLayer(name)],
    }),
  ],
});

/**
 * The drill shows these one by one, at 0, 700 and 1400 milliseconds, well within its 3000. They
 * stand 44 apart, at 272, 316 and 360. A fourth would fit at 404, but a fifth at 448 would run
 * into the button at 460.
 */
const steps = [
  'Life jackets are under every seat.',
  'Doors close by themselves.',
  'Crew know the way.',
];

/** A layer that everything else waits for: the pointer, the keyboard and the slide's timeline. */
const drill: Layer = {
  name: 'drill',
  modal: true,
  pauseParent: true,
  duration: 3000,
  objects: [
    shape({ name: 'shade', x: 0, y: 0, ...stage, fill: colours.ink, fillOpacity: 0.6 }),
    panel({ name: 'drillPanel', x: 352, y: 152, width: 576, height: 400 }),
    text({
      name: 'drillTitle',
      x: 400,
      y: 192,
      width: 480,
      text: 'Three things to know',
      style: type.title,
    }),
    ...steps.map((step, index) =>
      text({
        name: `step${index + 1}`,
        x: 400,
        y: 272 + index * 44,
        width: 480,
        text: step,
        style: type.lead,
        extras: { appears: index * 700 },
      }),
    ),
    button({
      name: 'drillDone',
      x: 400,
      y: 460,
      text: 'Got it',
      onRelease: [hideLayer('drill')],
    }),
  ],
};

/**
 * Gulls appear at 1000, 2000 and so on to 5000 milliseconds, inside the slide's 8000. The
 * remainder by three staggers their heights: 236, 258, 280, then 236 and 258 again. The fifth ends
 * at x 848, short of the explanation panel at 864; a sixth would reach behind it.
 */
const gull = (index: number): StageObject =>
  shape({
    name: `gull${index + 1}`,
    x: 620 + index * 48,
    y: 236 + (index % 3) * 22,
    width: 36,
    height: 16,
    details: [path('M 2,12 q 8,-12 16,0 q 8,-12 16,0', { stroke: colours.slate, strokeWidth: 3 })],
    extras: { appears: 1000 + index * 1000 },
  });

/** Layers over the slide: some let it go on, one holds its timeline. */
export const layers: Slide = {
  name: 'layers',
  title: 'A look at the ferry',
  background: colours.mist,
  duration: 8000,
  objects: [
    ...stop('A look at the ferry', 'Press a number to learn more. The slide stays where it is.'),
    shape({
      name: 'ferry',
      x: 0,
      y: 320,
      width: 1280,
      height: 400,
      picture: media.asset('ferry.png'),
      label: 'A small ferry with a bridge, a funnel and an anchor',
      extras: { accType: 'image' },
    }),
    ...Array.from({ length: 5 }, (_, index) => gull(index)),
    ...places.map(marker),
    text({
      name: 'hint',
      x: 892,
      y: 256,
      width: 308,
      text: 'A gull joins every second, until the drill calls for silence.',
    }),
    button({
      name: 'openDrill',
      x: stage.width - margin - 200,
      y: 488,
      text: 'Safety drill',
      onRelease: [showLayer('drill')],
    }),
  ],
  layers: [...places.map(explanation), drill],
  notes:
    '<p>Each number opens a layer of its own. The drill opens one that waits for an answer.</p><p></p><p>The gull keeps its own time: it flies on while a layer is open.</p>',
};
