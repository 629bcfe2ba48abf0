/*
 * Lays out two sliders and a dial that each write to a number variable through `bindto`, while a
 * live text shows the same variable. The control and its reading are linked only by that
 * variable's name, so both must change together. The speed also feeds a question: `harbour`
 * supplies the question for `interactions` and its objects for the end of the object list, and the
 * slide needs both. The channel labels are placed by calculation to agree with the dial's range
 * and rotation.
 */
import { compare, literal, setEnabled } from '../../tools/course/actions.ts';
import { liveText } from '../../tools/course/liveText.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { dial, slider } from '../../tools/course/slider.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { handIn } from '../handIn.ts';
import { colours, type } from '../look.ts';
import { margin, panel, stop, text } from '../parts.ts';

/**
 * Shared by the speed slider and the dial. The chain slider spreads it and then replaces `knob`
 * and `hovered`, so a change to `mark` or `track` reaches all three controls.
 */
const knobs = {
  knob: colours.sea,
  hovered: colours.deepSea,
  mark: colours.white,
  track: colours.mist,
};

/** A panel with what it is about, and what the variable behind it says. */
const instrument = (name: string, y: number, title: string, reading: string): StageObject[] => [
  panel({ name: `${name}Panel`, x: margin, y, width: 704, height: 168 }),
  text({ name: `${name}Title`, x: 120, y: y + 28, width: 320, text: title, style: type.heading }),
  liveText({
    name: `${name}Reading`,
    x: 440,
    y: y + 28,
    width: 304,
    height: 32,
    text: reading,
    style: type.lead,
    align: 'right',
  }),
];

const harbour = handIn({
  name: 'harbourSpeed',
  question: 'How fast may you sail in the harbour?',
  type: 'numeric',
  collect: [
    { kind: 'addchoiceresponse', interactionId: '@question', type: 'var', value: '@speed' },
  ],
  right: [
    { statement: compare({ type: 'property', value: '@question.$Value' }, 'lte', literal(6)) },
  ],
  onRight: [setEnabled('@speedSlider', false)],
  y: 608,
  button: 'Into the harbour',
  praise: 'Slow enough. The swans thank you.',
  advice: 'Too fast. The sign says 6.',
});

/**
 * Must list the dial's stops in order: from its `startvalue` 6 to its `endvalue` 16 in steps of 2.
 * Otherwise the labels no longer stand where the mark points.
 */
const CHANNELS = [6, 8, 10, 12, 14, 16];

/** Around the dial, where its mark points for each. */
const channelMark = (channel: number, index: number): StageObject => {
  // Six labels leave five gaps, so 270 degrees divide into steps of 54, here in radians. The first
  // label lies at 0 and the last at 270, like the dial's own rotation. At least two channels are
  // needed, since one would make the divisor zero.
  const angle = (index * 270 * Math.PI) / 180 / (CHANNELS.length - 1);
  // The point (1012, 424) is the centre of the dial, and 124 puts the labels 24 pixels outside its
  // radius of 100. Sine for x and minus cosine for y make the angle start at the top and run
  // clockwise. Subtracting 20 centres the 40-pixel box. Channel 6 thus gets x 992 and y 288, and
  // channel 16, at 270 degrees, gets x 868 and y 412.
  return text({
    name: `channel${channel}`,
    x: 1012 + 124 * Math.sin(angle) - 20,
    y: 424 - 124 * Math.cos(angle) - 12,
    width: 40,
    text: String(channel),
    style: type.label,
    align: 'center',
    extras: { tabEnabled: false },
  });
};

/** Sliders and a dial, each with a number variable behind it. */
export const wheelhouse: Slide = {
  name: 'wheelhouse',
  title: 'In the wheelhouse',
  background: colours.paper,
  resume: true,
  interactions: [harbour.question],
  objects: [
    ...stop(
      'In the wheelhouse',
      'Slide and turn until it suits you. In the harbour, six knots are allowed.',
    ),
    ...instrument('speed', 208, 'Speed', '%@speed% knots'),
    slider({
      name: 'speedSlider',
      x: 120,
      y: 296,
      width: 624,
      height: 48,
      label: 'Speed',
      colours: knobs,
      dragpath: {
        bindto: '@speed',
        startvalue: 2,
        endvalue: 10,
        increment: 2,
        snap: true,
        liveupdating: true,
      },
      extras: { resume: true },
    }),
    ...instrument('chain', 400, 'Anchor chain', '%@chain% m still out'),
    slider({
      name: 'chainSlider',
      x: 120,
      y: 488,
      width: 624,
      height: 48,
      label: 'Metres of chain that are out',
      colours: { ...knobs, knob: colours.sun, hovered: colours.ink },
      dragpath: { bindto: '@chain', startvalue: 50, endvalue: 0, increment: 1, liveupdating: true },
    }),
    panel({ name: 'radioPanel', x: 824, y: 208, width: 376, height: 360 }),
    text({ name: 'radioTitle', x: 864, y: 236, width: 160, text: 'Radio', style: type.heading }),
    liveText({
      name: 'channelReading',
      x: 1000,
      y: 236,
      width: 160,
      height: 32,
      text: 'Channel %@channel%',
      style: type.lead,
      align: 'right',
    }),
    ...CHANNELS.map(channelMark),
    dial({
      name: 'channelDial',
      x: 912,
      y: 324,
      width: 200,
      height: 200,
      label: 'Radio channel',
      colours: knobs,
      dragrotation: {
        bindto: '@channel',
        startvalue: 6,
        endvalue: 16,
        startrotation: 0,
        endrotation: 270,
        increment: 2,
        snap: true,
        liveupdating: true,
      },
    }),
    ...harbour.objects,
  ],
};
