import type {
  ActionRecord,
  FrameRecord,
  PresentationRecord,
  SceneRecord,
  VariableRecord,
} from '../../course-data/index.ts';
import { globalProvideData, scripts } from '../base/dataSync.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { resolver } from '../base/resolver.ts';
import { isResolved } from '../base/vow.ts';
import { appState } from '../course/appState.ts';
import { Player } from '../course/frame/Player.ts';
import type { SlideObject } from '../course/objects/SlideObject.ts';
import { Presentation } from '../course/scenes/Presentation.ts';
import { slideNumberManager } from '../course/scenes/slideNumberManager.ts';
import { session } from '../course/session/session.ts';
import type { Slide } from '../course/slide/Slide.ts';
import { actionator } from '../course/triggers/actionator.ts';
import { actionManager } from '../course/triggers/actionManager.ts';
import { presses } from '../course/triggers/presses.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { slideRequests } from '../course/windows/slideRequests.ts';
import { slidesController } from '../course/windows/slidesController.ts';
import { type WindowHost, windowManager } from '../course/windows/windowManager.ts';
import { printer } from '../hosts/printer.ts';
import { webObjectHelper } from '../hosts/webObjectHelper.ts';
import { windowOpen } from '../hosts/windowOpen.ts';
import { assetManager } from '../media/assetManager.ts';
import { audioManager } from '../media/audioManager.ts';
import { music } from '../media/music.ts';
import { tinCan, zel } from '../reporting/lateChannels.ts';
import { lms } from '../reporting/lms.ts';
import { blankPage, openBlankWindow } from './blankWindow.ts';
import { type ManualFrames, manualFrames } from './manualFrames.ts';
import { type SlideSketch, slideRecord } from './records.ts';

export interface CourseSketch {
  slides: SlideSketch[];
  variables?: VariableRecord[];
  /** Slides whose files are missing. */
  missing?: string[];
  /** Slides whose files are on their way until the test calls `arrive`. */
  slow?: string[];
  /** Windows beside the main one. */
  windows?: string[];
  /** Of the scene that holds the slides. */
  scene?: Partial<SceneRecord>;
  record?: Partial<PresentationRecord>;
  frame?: Partial<FrameRecord>;
  /** Makes the main window, which announces itself. One that draws nothing, unless given. */
  openMainWindow?(): void;
  /** Where the other windows appear. They draw nothing either, unless given. */
  windowHost?: WindowHost;
}

/** A small course that has started, without a page. Its clock moves by `frames`. */
export interface OpenCourse {
  presentation: Presentation;
  frames: ManualFrames;
  /** The slide in the window on top. */
  slide(): Slide;
  /** From 1, in the order of the test's list; 0 as long as there is no slide. */
  slideNumber(): number;
  object(id: string): SlideObject;
  /** The learner presses an object, and may let go of it. */
  press(id: string): { release(): void };
  /** As one of the slide's triggers. */
  run(...actions: ActionRecord[]): void;
  variable(name: string): unknown;
  goTo(slideId: string, window?: string): void;
  /** The file of a slow slide is there. */
  arrive(slideId: string): void;
}

/**
 * Opens a course as the start-up does, with windows that have no views. One course at a time: the
 * next one takes the place of the last.
 */
export function openCourse({
  slides,
  missing = [],
  frame = {},
  slow = [],
  windows = [],
  openMainWindow = () => pubSub.trigger(events.window.MAIN_CREATED, openBlankWindow()),
  windowHost = blankPage,
  ...course
}: CourseSketch): OpenCourse {
  const frames = manualFrames();
  pubSub.off();
  appState.addSubscriptions();
  const files = new Map(slides.map((sketch) => [sketch.id, slideRecord(sketch)]));
  const onTheirWay = new Map<string, () => void>();
  scripts.run = (url, whenOver) => {
    const file = files.get(url);
    const run = () => {
      if (file && !missing.includes(url)) globalProvideData('slide', JSON.stringify(file));
      whenOver();
    };
    if (slow.includes(url)) onTheirWay.set(url, run);
    else run();
  };

  const presentation = new Presentation();
  const player = new Player();
  player.set({ ...frame });
  const record = {
    id: '_player',
    entryPoint: `_player.scene.${slides[0]?.id}`,
    display: {
      width: 1280,
      height: 720,
      windows: windows.map((id) => ({ id, width: 800, height: 600 })),
    },
    slideMap: { queueSize: 0, slideRefs: slides.map(({ id }) => ({ id: `scene.${id}` })) },
    scenes: [{ id: 'scene', slides: slides.map(stubOf), ...course.scene }],
    variables: course.variables ?? [],
    ...course.record,
  };
  globalProvideData('data', JSON.stringify(record));
  presentation.fetch();
  resolver.initialize(presentation);
  slidesController.initialize(presentation);
  audioManager.prepare({ assets: presentation.assetLib(), firstSlideAssets: () => [] });
  const resumeQuestion = session.initialize(presentation, false, {
    tinCan,
    zel,
    lms,
    webObject: webObjectHelper,
  });
  windowManager.initialize(presentation.display(), windowHost);
  slideRequests.initialize();
  windowOpen.initialize(presentation);
  assetManager.initialize(presentation.assetLib());
  music.initialize(presentation, appState, windowManager);
  actionator.initialize(player, presentation, printer, webObjectHelper);
  webObjectHelper.initialize(presentation);
  pubSub.trigger(events.data.INITIALIZED);
  slideNumberManager.initialize(windowManager, presentation, player);
  openMainWindow();
  pubSub.trigger(events.app.COMPLETE);
  // In a browser, the first slide takes longer than that.
  resumeQuestion.always(() => session.courseStarted(isResolved(resumeQuestion)));
  resumeQuestion.fail(() => pubSub.trigger(events.request.NEXT_SLIDE));
  frames.next();

  const slide = () => windowManager.getCurrentWindowSlide() as Slide;
  const object = (id: string) => slide().resolvePath<SlideObject>(id) as SlideObject;
  return {
    presentation,
    frames,
    slide,
    slideNumber: () => slides.findIndex(({ id }) => id === slide()?.id) + 1,
    object,
    press(id) {
      presses.begin();
      object(id).executePlayerEvent('onpress');
      const release = () => {
        object(id).executePlayerEvent('onrelease');
        frames.next();
      };
      return { release };
    },
    run: (...actions) => actionManager.executeActions(actions, { context: slide() }),
    variable: (name) => presentation.resolvePath<Variable>(`#${name}`)?.value(),
    goTo(slideId, window) {
      pubSub.trigger(events.request.NEXT_SLIDE, `_player.scene.${slideId}`, window);
      frames.next();
    },
    arrive(slideId) {
      onTheirWay.get(slideId)?.();
      frames.next();
    },
  };
}

/** What the course knows of a slide before its file has arrived. */
function stubOf(sketch: SlideSketch) {
  const { historyGroupId: _, ...slide } = sketch.slide ?? {};
  const baseLayer = {
    kind: 'slidelayer',
    isBaseLayer: true,
    timeline: { duration: 0, events: [] },
  };
  return {
    ...slide,
    id: sketch.id,
    title: sketch.id,
    html5url: sketch.id,
    slideLayers: [baseLayer],
  };
}
