/*
 * Assembles the record of the whole presentation from the course and its published slides.
 * Ordinary scenes and the slide bank carry stubs, while the message scene carries whole records.
 * Each slide also gets an entry in the slide map, with the assets and links found by walking
 * through its record. Names written here with a leading `@` are not paths yet: the caller passes
 * the result through `publish`, which resolves them.
 */
import type {
  ActionOf,
  PresentationRecord,
  SceneRecord,
  SlideRecord,
  SlideReference,
  SlideStub,
  VariableRecord,
} from '../../src/course-data/index.ts';
import type { Course, Scene } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { drawOf, drawReferences } from './draws.ts';
import { idOf } from './ids.ts';
import { quizOf, scoringOf } from './quizzes.ts';
import type { Slide } from './slide.ts';
import { lastSlideVariable } from './slideTriggers.ts';

/** A published slide and the scene that it stands in. */
export interface PlacedSlide {
  /**
   * Made by `idOf`, so a scene's name has to go through `idOf` too before it is compared with
   * this.
   */
  sceneId: string;
  /** Of a slide that is drawn from the bank. */
  drawId?: string;
  /**
   * Already published: the references inside it are paths, no longer names.
   */
  record: SlideRecord;
}

/**
 * `nameCourse` registers this among the course's names, so a scene or slide that is also called
 * `messages` is refused as a duplicate.
 */
export const MESSAGE_SCENE = 'messages';

/** The course's own variables, and the one in which its slides leave their names. */
export const courseVariables = (course: Course): VariableRecord[] => [
  {
    kind: 'variable',
    name: lastSlideVariable(course),
    type: 'string',
    value: '',
    resume: true,
  },
  ...(course.variables ?? []),
];

/**
 * `slides` mixes slides of scenes, slides from draws and messages; `sceneId` and `drawId` tell
 * them apart. A drawn slide keeps the id of its scene, which is why the scene's own list has to
 * leave out those with a `drawId`. Messages get a place in the slide map but add nothing to
 * `lessonDuration`.
 */
export function presentationOf(course: Course, slides: PlacedSlide[]): PresentationRecord {
  const { scenes, media } = course;
  return {
    id: '_player',
    version: course.version,
    courseId: course.id,
    tincanVersion: '1.0.2',
    entryPoint: `@_player.${course.start}`,
    resume: course.resume,
    display: { ...course.stage, windows: course.windows },
    slideMap: {
      queueSize: 3,
      slideRefs: [...slides.map(referenceOf), ...drawReferences(course)],
    },
    scenes: [
      ...scenes.map((scene, index): SceneRecord => {
        const sceneId = idOf(scene.name);
        return {
          id: sceneId,
          startingSlide: `@_player.${firstOf(scene).name}`,
          isMessageScene: false,
          sceneNumber: index + 1,
          slides: slides.filter((slide) => slide.sceneId === sceneId && !slide.drawId).map(stubOf),
          slidedraws: scene.draws?.map((draw) => drawOf(draw, scene)) ?? [],
        };
      }),
      {
        id: idOf(MESSAGE_SCENE),
        isMessageScene: true,
        sceneNumber: 0,
        slides: slides
          .filter((slide) => slide.sceneId === idOf(MESSAGE_SCENE))
          .map((slide) => slide.record),
        slidedraws: [],
      },
    ],
    slideBank: { slides: slides.filter(({ drawId }) => drawId).map(stubOf) },
    scoring: scoringOf(course),
    variables: courseVariables(course),
    assetLib: media.media.map((medium) => medium.asset),
    globalaudiolib: course.globalaudiolib ?? [],
    quizzes: (course.quizzes ?? []).map((quiz) => quizOf(quiz, course)),
    timers: course.timers ?? [],
    audioplaylists: (course.audioplaylists ?? []).map((list) => ({
      ...list,
      slideids: list.slideids.map((name) => placeIn(slides, name)),
    })),
    events: course.events ?? [],
    actionGroups: course.actionGroups ?? {},
    actionlinks: course.actionlinks ?? [],
    playervars: [{ name: 'displayCaptions', value: false }],
    preview: { enabled: false },
    debugMode: course.debugMode ?? false,
    lessonDuration: slides
      .filter((slide) => slide.sceneId !== idOf(MESSAGE_SCENE))
      .reduce((sum, { record }) => sum + lengthOf(record), 0),
    fontLib: course.fonts.map((face) => ({ name: face.family })),
  };
}

function firstOf({ name, slides: [first] }: Scene): Slide {
  // Without a first slide the scene would have no `startingSlide` to name.
  if (!first) throw new CourseFault(`the scene \`${name}\` has no slides`);
  return first;
}

/** Milliseconds. */
export const lengthOf = ({ slideLayers: [base] }: SlideRecord): number =>
  base?.timeline.duration ?? 0;

/** Scene and slide, without the player in front. */
function placeIn(slides: PlacedSlide[], name: string): string {
  // Searches the published records by id, messages and drawn slides included, and takes the first
  // match.
  const slide = slides.find(({ record }) => record.id === idOf(name));
  if (!slide) throw new CourseFault(`a playlist names a missing slide \`${name}\``);
  return `${slide.sceneId}.${slide.record.id}`;
}

/** What must be known of a slide before its file arrives. */
function stubOf({ record }: PlacedSlide): SlideStub {
  // Fields are picked one by one, so a field that is added to `SlideRecord` does not reach the
  // stub until it is named here.
  return {
    id: record.id,
    html5url: `html5/data/js/${record.id}.js`,
    title: record.title,
    trackViews: record.trackViews,
    viewGroupId: record.viewGroupId,
    includeInSlideCounts: record.includeInSlideCounts,
    slideNumberInScene: record.slideNumberInScene,
    globalAudioId: record.globalAudioId,
    resume: record.resume,
    showMenuResultIcon: record.showMenuResultIcon,
    lmsId: record.lmsId,
    slideLock: record.slideLock,
    width: record.width,
    height: record.height,
    interactions: record.interactions,
  };
}

/** What a slide needs and where it leads, read from its own records. */
function referenceOf({ sceneId, drawId, record }: PlacedSlide): SlideReference {
  // Sets, because a picture or a target can turn up many times in one record and should be listed
  // once.
  const assetIds = new Set<number>();
  const links = new Set<string>();
  visit(record, (value) => {
    if ('assetId' in value) assetIds.add(value.assetId as number);
    if ('posterAssetId' in value) assetIds.add(value.posterAssetId as number);
    // The target was made a path when the slide was published, so it is taken over as it stands.
    if ('kind' in value && value.kind === 'gotoplay') {
      links.add((value as ActionOf<'gotoplay'>).objRef.value as string);
    }
    // Of a slide frame.
    if ('startingslide' in value) links.add(value.startingslide as string);
  });
  // A drawn slide goes by its bare id, another by scene and slide, as in `scene.slide`. The drawn
  // one also links to `playnextdrawslide`, since what follows it is settled by the draw.
  return {
    id: drawId ? record.id : `${sceneId}.${record.id}`,
    type: 'slide',
    assetIds: [...assetIds],
    linksTo: [
      ...(drawId ? [{ type: 'action' as const, id: 'playnextdrawslide' }] : []),
      ...[...links].map((id) => ({ type: 'slide' as const, id })),
    ],
  };
}

/**
 * Calls `see` for a record before those inside it, and for arrays too. Strings, numbers and null
 * end the walk, which also keeps the `in` checks of the caller from throwing. The value must not
 * contain itself, or the walk would not end.
 */
function visit(value: unknown, see: (record: object) => void): void {
  if (typeof value !== 'object' || value === null) return;
  see(value);
  for (const inner of Object.values(value)) visit(inner, see);
}
