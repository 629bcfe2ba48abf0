import type { BuiltCourse, Course } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { frameOf } from './frame.ts';
import { idOf } from './ids.ts';
import { type CourseNames, coursePath, nameSlide } from './names.ts';
import { buildPathLibrary } from './pathLibrary.ts';
import {
  courseVariables,
  MESSAGE_SCENE,
  type PlacedSlide,
  presentationOf,
} from './presentation.ts';
import { type Publisher, publish } from './publish.ts';
import { publishSlide } from './publishSlide.ts';
import type { Slide } from './slide.ts';

/** Throws, with everything that is wrong with the course, before a file is written. */
export function publishCourse(course: Course) {
  const problems: string[] = [];
  const library = buildPathLibrary();
  const names = nameCourse(course);

  const publishScene = (sceneName: string, slides: Slide[]): PlacedSlide[] =>
    slides.map((slide, index) => {
      const sceneId = idOf(sceneName);
      const where = `slide \`${slide.name}\``;
      try {
        const slidePath = `_player.${sceneId}.${idOf(slide.name)}`;
        const publisher = {
          names: nameSlide(slide, slidePath, names),
          tabOrder: [],
          library,
          problems,
          where,
          course,
        };
        return { sceneId, record: publishSlide(slide, index + 1, course, publisher) };
      } catch (error) {
        if (!(error instanceof CourseFault)) throw error;
        problems.push(`${where}: ${error.message}`);
        return { sceneId, record: { id: '', title: '', width: 0, height: 0, slideLayers: [] } };
      }
    });

  const slides = withNeighbours(course).flatMap((scene) => publishScene(scene.name, scene.slides));
  const messages = publishScene(MESSAGE_SCENE, course.messages);

  report(problems);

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

  const lengthOf = (type: string) =>
    course.media.media
      .filter(({ asset }) => asset.type === type)
      .reduce((sum, { asset }) => sum + (asset.duration ?? 0), 0);
  const built: BuiltCourse = {
    presentation: data,
    frame,
    slideCount: slides.length,
    totalAudio: lengthOf('audio'),
    totalVideo: lengthOf('video'),
  };
  return { slides, documents: { data, frame, paths: library.libraries }, built };
}

function report(problems: string[]): void {
  if (problems.length > 0) throw new CourseFault(problems.join('\n'));
}

/** Next and previous lead along the scenes, where a slide does not say otherwise. */
function withNeighbours(course: Course): Course['scenes'] {
  const road = course.scenes.flatMap((scene) => scene.slides).filter((slide) => !slide.unlisted);
  return course.scenes.map((scene) => ({
    ...scene,
    slides: scene.slides.map((slide) => {
      const place = road.indexOf(slide);
      if (place < 0) return slide;
      return { next: road[place + 1]?.name, previous: road[place - 1]?.name, ...slide };
    }),
  }));
}

function nameCourse(course: Course): CourseNames {
  const names: CourseNames = new Map();
  const add = (name: string, path: string) => {
    if (names.has(name)) throw new CourseFault(`two things of the course are called \`${name}\``);
    names.set(name, path);
  };
  const scenes = [...course.scenes, { name: MESSAGE_SCENE, slides: course.messages }];
  for (const { name, slides } of scenes) {
    add(name, `_player.${idOf(name)}`);
    for (const slide of slides) add(slide.name, `_player.${idOf(name)}.${idOf(slide.name)}`);
  }
  const shared = [
    ...courseVariables(course).map((variable) => variable.name),
    ...Object.keys(course.actionGroups ?? {}),
    ...[...(course.quizzes ?? []), ...(course.timers ?? [])].map((record) => record.id),
  ];
  for (const name of shared) add(name, `_player.${name}`);
  return names;
}
