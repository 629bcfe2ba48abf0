/*
 * Makes one slide for each entry in a table of transitions, all with the same layout. Each slide
 * carries the animation it arrives with and a row of buttons made from the whole table, so a new
 * entry becomes both a slide and a button on all the others.
 */
import type { AnimationRecord } from '../../src/course-data/index.ts';
import { goTo } from '../../tools/course/actions.ts';
import { animation, evenly, fromTo, mask } from '../../tools/course/animations.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours } from '../look.ts';
import { button, margin, seascape, stage, stop } from '../parts.ts';

interface Arrival {
  name: string;
  title: string;
  lead: string;
  background: string;
  transition: AnimationRecord;
}

/**
 * Begins one full stage width to the right and ends in place, so the slide starts just out of
 * sight.
 */
const fromTheRight = {
  path: [{ anchora: { x: stage.width, y: 0 }, anchorb: { x: 0, y: 0 } }],
};

const arrivals: Arrival[] = [
  {
    name: 'mist',
    title: 'Out of the mist',
    lead: 'This slide fades in over the one before.',
    background: colours.mist,
    transition: animation('transition', 800, { alpha: { ...fromTo(0, 100), ...evenly } }),
  },
  {
    name: 'alongside',
    title: 'Alongside',
    lead: 'This one pushes the slide before out of its place.',
    background: colours.paper,
    transition: animation('transition', 700, { position: fromTheRight }, { pushdirection: 'left' }),
  },
  {
    name: 'curtain',
    title: 'Curtain up',
    lead: 'Here the slide before goes away, and this one was behind it all the time.',
    background: colours.dusk,
    transition: animation(
      'transition',
      900,
      { mask: { ...mask('circle', 'out', true), ...evenly } },
      { wipeTrans: true },
    ),
  },
];

/**
 * The transition is listed among the animations and also named by its id, and both must come from
 * the same record. Buttons stand 224 apart, and the one for the slide itself is the quiet one.
 */
const arrival = ({ name, title, lead, background, transition }: Arrival): Slide => ({
  name,
  title,
  background,
  showAnimationId: transition.id,
  animations: [transition],
  objects: [
    ...stop(title, lead),
    seascape('ferry'),
    ...arrivals.map((other, index) =>
      button({
        name: `to${other.name}`,
        x: margin + index * 224,
        y: 200,
        text: other.title,
        quiet: other.name === name,
        onRelease: [goTo(other.name)],
      }),
    ),
  ],
});

/** Three ways for a slide to arrive. */
export const arrivingSlides: Slide[] = arrivals.map(arrival);
