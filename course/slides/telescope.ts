/*
 * Moves the view between the whole stage and a close look at the lamp. The timeline zooms in at
 * 1500 for 1500 milliseconds, and the button to step back appears at 3000, just when that ends.
 * From then on the two buttons take turns: each zooms, hides itself and shows the other, so the
 * offered move always starts from the present view.
 */
import { goTo, hide, show } from '../../tools/course/actions.ts';
import { zoom } from '../../tools/course/animations.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, harbourView, margin, stage, text } from '../parts.ts';

const whole = { x: 0, y: 0, ...stage };
/**
 * The button to step back has to lie inside this frame to be seen from close by: it covers 920 to
 * 984 across and 232 to 252 down, within 900 to 1280 and 60 to 274.
 */
const lamp = { x: 900, y: 60, width: 380, height: 214 };

/** The timeline looks closer by itself; the learner steps back with a click. */
export const telescope: Slide = {
  name: 'telescope',
  title: 'Through the telescope',
  background: colours.paper,
  cues: [{ kind: 'ontimelinetick', time: 1500, actions: [zoom(whole, lamp, 1500)] }],
  objects: [
    text({
      name: 'title',
      x: margin,
      y: 56,
      width: 520,
      text: 'Through the telescope',
      style: type.title,
    }),
    harbourView('A lighthouse by the sea'),
    text({
      name: 'story',
      x: margin,
      y: 132,
      width: 500,
      text: 'Who is up there, late in the evening?',
      style: type.lead,
    }),
    button({
      name: 'toChart',
      x: margin,
      y: 608,
      width: 160,
      text: 'All stops',
      quiet: true,
      onRelease: [goTo('chart')],
    }),
    button({
      name: 'back',
      x: 920,
      y: 232,
      width: 64,
      height: 20,
      radius: 10,
      text: 'Step back',
      // It is seen from close by.
      textStyle: { ...type.small, size: 8, colour: colours.white },
      states: { _default_Hover: { fill: colours.deepSea } },
      extras: { appears: 3000 },
      onRelease: [zoom(lamp, whole, 1000), hide('back'), show('closer')],
    }),
    button({
      name: 'closer',
      x: margin,
      y: 232,
      text: 'Look again',
      extras: { appears: 'later' },
      onRelease: [zoom(whole, lamp, 1500), hide('closer'), show('back')],
    }),
  ],
};
