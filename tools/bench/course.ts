import { course as demonstration } from '../../course/index.ts';
import { colours, type } from '../../course/look.ts';
import { media } from '../../course/media.ts';
import { button, stage } from '../../course/parts.ts';
import { chart } from '../../course/slides/chart.ts';
import { welcome } from '../../course/slides/welcome.ts';
import { goTo } from '../course/actions.ts';
import { animation, comeFrom, evenly, fromTo } from '../course/animations.ts';
import type { Course } from '../course/course.ts';
import { shape } from '../course/shape.ts';
import type { Slide } from '../course/slide.ts';
import type { StageObject } from '../course/stageObject.ts';
import { letter } from './letter.ts';
import { quay } from './quay.ts';

const COLUMNS = 20;
const ROWS = 15;
const TILE = { width: stage.width / COLUMNS, height: (stage.height - 60) / ROWS };

/** Milliseconds between the objects that the timeline brings in. */
const STEP = 100;

/** Pictures, texts and plain shapes by turns. Every third one comes in while the timeline plays. */
function tile(index: number): StageObject {
  const x = (index % COLUMNS) * TILE.width;
  const y = Math.floor(index / COLUMNS) * TILE.height;
  const name = `tile${index}`;
  const box = { x: x + 2, y: y + 2, width: TILE.width - 4, height: TILE.height - 4 };
  if (index % 3 === 0) return shape({ name, ...box, picture: media.asset('compass.png') });
  const area = { name, ...box, radius: 6, fill: colours.mist };
  if (index % 3 === 1) return shape({ ...area, extras: { appears: index * STEP } });
  return shape({
    ...area,
    text: String(index),
    textStyle: type.small,
    textBox: { align: 'center', valign: 'center' },
    states: { _default_Hover: { fill: colours.sun } },
  });
}

const crowd: Slide = {
  name: 'crowd',
  title: 'Three hundred objects',
  background: colours.paper,
  duration: COLUMNS * ROWS * STEP,
  objects: [
    ...Array.from({ length: COLUMNS * ROWS }, (_, index) => tile(index)),
    button({ name: 'back', x: 20, y: 664, text: 'Back', onRelease: [goTo('chart')] }),
  ],
};

/** Where a tile of the swarm comes from, and how long it takes. Pixels and milliseconds. */
const FLIGHT = { x: 300, y: -200, duration: 20_000 };

/** A hundred of three hundred tiles on their way. */
export const swarm: Slide = {
  name: 'swarm',
  title: 'A hundred on their way',
  background: colours.paper,
  duration: FLIGHT.duration,
  objects: [
    ...Array.from({ length: COLUMNS * ROWS }, (_, index) => {
      const { appears, ...still } = tile(index);
      if (index % 3 !== 1) return still;
      const flight = animation('Entrance', FLIGHT.duration, {
        position: { ...comeFrom(FLIGHT.x, FLIGHT.y), ...evenly },
        rotation: { ...fromTo(-90, 0), ...evenly },
      });
      return { ...still, animations: [flight] };
    }),
    button({ name: 'back', x: 20, y: 664, text: 'Back', onRelease: [goTo('chart')] }),
  ],
};

const chartWithDoor: Slide = {
  ...chart,
  duration: 500,
  objects: [
    ...chart.objects,
    button({ name: 'door', x: 1000, y: 640, text: 'To the crowd', onRelease: [goTo('crowd')] }),
  ],
};

/** Slides, and the button on each that leads to the next. The last one leads to the second. */
export type Road = readonly { slide: Slide; button: string }[];

export const swarmRoad = [{ slide: swarm, button: 'back' }] as const satisfies Road;

export const letterRoad = [{ slide: letter, button: 'back' }] as const satisfies Road;

/** The slides that are measured. */
export const road = [
  { slide: welcome, button: 'start' },
  { slide: chartWithDoor, button: 'door' },
  { slide: crowd, button: 'back' },
] as const satisfies Road;

/** The demonstration course with slides more, which hold as much as a slide ever does. */
export const course: Course = {
  ...demonstration,
  scenes: demonstration.scenes.map((scene, index) => ({
    ...scene,
    slides: scene.slides
      .map((slide) => (slide === chart ? chartWithDoor : slide))
      .concat(index === 0 ? [crowd, swarm, letter, quay] : []),
  })),
};
