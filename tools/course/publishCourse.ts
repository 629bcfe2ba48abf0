/*
 * Turns a course into published slides and the documents for data, frame and paths. Names are
 * registered first, since any slide may refer to any other; then slides and messages are published
 * into one shared drawing library and one shared list of problems. Start times are set before the
 * presentation and frame are built from the records. Problems are reported twice, once after the
 * slides and once after the documents that depend on them.
 */
import type { Course, Scene } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { numberInScene } from './draws.ts';
import { frameOf } from './frame.ts';
import { idOf } from './ids.ts';
import { type CourseNames, checkName, coursePath, nameSlide } from './names.ts';
import { buildPathLibrary } from './pathLibrary.ts';
import {
  courseVariables,
  lengthOf,
  MESSAGE_SCENE,
  type PlacedSlide,
  presentationOf,
} from './presentation.ts';
import { type Publisher, publish } from './publish.ts';
import { publishSlide } from './publishSlide.ts';
import type { Slide } from './slide.ts';

/** Throws, with everything that is wrong with the course, before a file is written. */
export function publishCourse(course: Course) {
  // Shared by each publisher made below, so faults from many slides end up in one message.
  const problems: string[] = [];
  const library = buildPathLibrary();
  const names = nameCourse(course);

  const publishSlides = (scene: Scene, slides: Slide[], drawName?: string): PlacedSlide[] =>
    slides.map((slide, index) => {
      const sceneId = idOf(scene.name);
      // A drawn slide is numbered by its place in the bank, another by its place in the scene,
      // where draws take up numbers too.
      const number = drawName ? index + 1 : numberInScene(slide, scene);
      const drawId = drawName && idOf(drawName);
      const where = `slide \`${slide.name}\``;
      try {
        // `filter(Boolean)` drops the draw's id for an ordinary slide: `_player.scene.slide`
        // against `_player.scene.draw.slide`.
        const owner = ['_player', sceneId, drawId].filter(Boolean).join('.');
        const slidePath = `${owner}.${idOf(slide.name)}`;
        const publisher = {
          names: nameSlide(slide, slidePath, names),
          tabOrder: [],
          library,
          problems,
          where,
          course,
        };
        return { sceneId, drawId, record: publishSlide(slide, number, course, publisher) };
      } catch (error) {
        // Only faults of the course are collected; anything else is an error in the program and
        // goes on up.
        if (!(error instanceof CourseFault)) throw error;
        problems.push(`${where}: ${error.message}`);
        // An empty record keeps the list whole while the remaining slides are looked at. It does
        // not get into a document, because `report` throws first.
        return { sceneId, record: { id: '', title: '', width: 0, height: 0, slideLayers: [] } };
      }
    });

  const slides = withNeighbours(course).flatMap((scene) =>
    scene.slides.flatMap((slide) => [
      ...publishSlides(scene, [slide]),
      ...(scene.draws ?? [])
        .filter(({ after }) => after === slide.name)
        .flatMap(({ name, bank }) => {
          const drawn = bank.map((entry) => inDraw(entry.slide));
          return publishSlides(scene, drawn, name);
        }),
    ]),
  );
  // Runs before the messages are published, so they neither get a start time here nor move the
  // clock.
  setStartTimes(slides);
  const messages = publishSlides(messagesOf(course), course.messages);
  holdClock(messages);

  // Has to come before `presentationOf`, which would otherwise work on the empty records of failed
  // slides.
  report(problems);

  // Course records stand outside any slide, so relative and absolute names resolve the same way.
  const path = (reference: string) => coursePath(names, reference);
  const publisher: Publisher = {
    names: { path, absolutePath: path },
    library,
    problems,
    where: 'course',
    course,
  };
  const root = { name: '_player', id: '_player', members: new Set<string>() };
  const data = publish(presentationOf(course, [...slides, ...messages]), root, publisher);
  const frame = publish(frameOf(course, slides), root, publisher);

  report(problems);

  return { slides, documents: { data, frame, paths: library.libraries } };
}

/** By these the frame's clock runs on from slide to slide. A layer begins where its slide does. */
function setStartTimes(slides: PlacedSlide[]): void {
  let startTime = 0;
  for (const { record } of slides) {
    for (const layer of record.slideLayers) {
      // A start time that the layer brings itself is kept; -1 marks one that is still to be set.
      if (layer.startTime === -1) layer.startTime = startTime;
    }
    startTime += lengthOf(record);
  }
}

/** What learners spend on a message is no part of the course. */
function holdClock(messages: PlacedSlide[]): void {
  for (const layer of messages.flatMap(({ record }) => record.slideLayers)) {
    layer.elapsedTimeMode = 'ignore';
  }
}

function report(problems: string[]): void {
  if (problems.length > 0) throw new CourseFault(problems.join('\n'));
}

/** The frame's next button goes on through what was drawn. */
const inDraw = (slide: Slide): Slide => ({
  ...slide,
  events: [
    { kind: 'onnextslide', actions: [{ kind: 'playnextdrawslide' }] },
    { kind: 'onprevslide', actions: [{ kind: 'history_prev' }] },
    ...(slide.events ?? []),
  ],
});

/** Next and previous lead along the scenes, where a slide does not say otherwise. */
function withNeighbours(course: Course): Course['scenes'] {
  // One list across the scenes, so the last slide of a scene leads to the first of the next.
  // Unlisted slides are stepped over: with `a`, unlisted `b` and `c`, `a` leads to `c`.
  const road = course.scenes.flatMap((scene) => scene.slides).filter((slide) => !slide.unlisted);
  return course.scenes.map((scene) => ({
    ...scene,
    slides: scene.slides.map((slide) => {
      const place = road.indexOf(slide);
      if (place < 0) return slide;
      // The slide is spread last, so that its own `next` or `previous` wins.
      return { next: road[place + 1]?.name, previous: road[place - 1]?.name, ...slide };
    }),
  }));
}

const messagesOf = ({ messages }: Course): Scene => ({
  name: MESSAGE_SCENE,
  title: '',
  slides: messages,
});

/**
 * Scenes, slides, draws, variables, action groups, quizzes and timers share one set of names. A
 * clash throws at once, before a slide is published, since a reference could then mean two things.
 */
function nameCourse(course: Course): CourseNames {
  const names: CourseNames = new Map();
  const add = (name: string, path: string) => {
    if (names.has(name)) throw new CourseFault(`two things of the course are called \`${name}\``);
    checkName(name);
    names.set(name, path);
  };
  for (const { name, slides, draws = [] } of [...course.scenes, messagesOf(course)]) {
    const scenePath = `_player.${idOf(name)}`;
    add(name, scenePath);
    for (const slide of slides) add(slide.name, `${scenePath}.${idOf(slide.name)}`);
    for (const draw of draws) {
      const drawPath = `${scenePath}.${idOf(draw.name)}`;
      add(draw.name, drawPath);
      for (const { slide } of draw.bank) add(slide.name, `${drawPath}.${idOf(slide.name)}`);
    }
  }
  const shared = [
    ...courseVariables(course).map((variable) => variable.name),
    ...Object.keys(course.actionGroups ?? {}),
    ...[...(course.quizzes ?? []), ...(course.timers ?? [])].map((record) => record.id),
  ];
  for (const name of shared) add(name, `_player.${name}`);
  return names;
}
