import type {
  ActionKind,
  ActionOf,
  ControlLayout,
  ControlOptions,
} from '../../course-data/index.ts';
import type { BaseModel } from '../base/BaseModel.ts';
import type { ActionContext } from './actions/ActionContext.ts';
import type { ControlAction } from './actions/actions.ts';
import type { Animation } from './animations/Animation.ts';
import type { Interaction } from './questions/Interaction.ts';
import type { Quiz } from './questions/Quiz.ts';
import type { Scoring } from './questions/Scoring.ts';
import type { StartRequest } from './resume/startOverlay.ts';
import type { Presentation } from './scenes/Presentation.ts';
import type { SlideDraw } from './scenes/SlideDraw.ts';
import type { Slide } from './slide/Slide.ts';
import type { SlideLayer } from './slide/SlideLayer.ts';
import type { SlideStage } from './slide/SlideVisit.ts';
import type { PlaybackState, Timeline } from './slide/Timeline.ts';
import type { SlideWindow } from './windows/SlideWindow.ts';

/** A path from `_player` on; a slide id without it stands below that. */
type Path = string;

declare module '../base/eventArguments.ts' {
  interface EventArguments
    extends ActionEvents,
      LayerEvents,
      ObjectEvents,
      TimelineEvents,
      TimerEvents {
    'actionlink:event': [linkId: string];
    'actionlink:viewed': [linkId: string];
    'app:complete': [];
    'controllayout:changed': [layout: ControlLayout, windowId?: string];
    'controlOptions:changed': [options: ControlOptions];
    'course:completed': [scoring: Scoring, wasComplete: boolean];
    'course:manuallyCompleted': [isPassed: boolean, scoring: Scoring];
    'course:viewed': [scoring: Scoring];
    'customlink:event': [triggerName: string];
    'data:initialized': [];
    /** The learner goes on from the last slide of the draw. */
    'draw:exit': [];
    /** Other slides are about to take the place of those that it holds. */
    'draw:reset': [draw: SlideDraw];
    'draw:resetcomplete': [draw: SlideDraw];
    'externalWindow:open': [
      action: ActionOf<'open_url'> | (ActionOf<'open_video'> & { windowsize?: 'custom' }),
      context: ActionContext,
      /** What the authoring preview is told in place of the opening. */
      previewNotification?: string,
    ];
    'interaction:answered': [question: Interaction];
    /** A quiz tells it, when a question has told its slide. */
    'interaction:evaluated': [quiz: Quiz, question: Interaction];
    'interaction:judged': [question: Interaction];
    'interaction:viewed': [questionId: string | null, maxPoints?: number];
    'layout:changed': [state: BaseModel, layout: ControlLayout, windowId?: string];
    /** What the learner waits for does not come, or their session with the LMS is over. */
    'loader:gaveUp': [
      missing: 'slide' | 'lms' | 'session' | 'saving',
      tryAgain: () => void,
      /** Where the learner wants to leave: they may do without. */
      leave?: () => void,
    ];
    'loader:hide': [];
    'loader:mute': [];
    'loader:removeTitle': [];
    'loader:show': [/** Milliseconds. */ delay?: number];
    'loader:silence': [];
    'loader:unmute': [];
    'main:prepareAudio': [presentation: Presentation];
    'mainWindow:created': [window: SlideWindow];
    'mainWindow:slideChanged': [slide: Slide | undefined];
    'navcontrols:changed': ControlChange;
    'nextDrawSlide:requesting': [];
    /** Without a path the current slide says what comes next. */
    'nextSlide:requesting': [path?: Path, windowId?: string];
    'player:closing': [];
    'player:initialized': [];
    'player:menuOptions': [options: BaseModel];
    'player:reset': [];
    'presentation:onobjectevent': [triggerName: string];
    'prevHistoryGroup:requesting': [];
    'prevSlide:requesting': [];
    'preview:notify': [notice: string, data?: unknown];
    'quiz:completed': [quiz: Quiz];
    /** The place and the look that the learner left are there again. */
    'resume:applied': [];
    'resume:complete': [];
    'resume:reset': [];
    /** Nothing when the course starts afresh. */
    'resume:setdata': [viewedSlides?: Slide[], viewedLinks?: string[]];
    'scheme:changed': [scheme: string];
    'slide:allTimelinesComplete': [];
    'slide:currentTimeline': [timeline: Timeline];
    'slide:hasChanged': [slideId: string, isChildSlide?: boolean];
    'slide:hasMounted': [view: SlideStage, slide: Slide];
    /** Its sounds and films wait, or go on. */
    'slide:held': [isHeld: boolean];
    /** The learner stays where they are, and may try again. */
    'slide:ontransitionin': [slide: Slide];
    'slide:pauseTimeline': [];
    'slide:playTimeline': [];
    'slide:ready': [];
    'slide:started': [slideId: string];
    'slide:transitionStarted': [
      slideId: string,
      animationId: string,
      /** Milliseconds. */ duration: number,
    ];
    'slide:viewed': [slide: Slide];
    'slide:willChange': [from: Slide, to: Slide];
    'slideWindow:clearHistory': [];
    started: [];
    'start:requesting': [request: StartRequest];
    'status:updated': [];
    'swipe:changed': ControlChange;
    'variable:changed': [variableId: string | null, value: unknown, formerValue: unknown];
    'variable:refreshView': [];
    'volume:changed': [/** 0 to 1. */ volume: number];
    'volume:toggle': [];
    'window:closed': [window: SlideWindow];
    /** Without an id the window on top. */
    'window:closing': [windowId?: string];
    'windowManager:created': [windowManager: object];
    zoompan: [{ action: ActionOf<'zoompan'>; event: ActionContext }];
  }
}

type ControlChange = [action: ControlAction, context?: ActionContext];

/** An action of the course has reached its target. */
type ActionEvents = {
  [Kind in ActionKind as `action:${Kind}`]: [action: ActionOf<Kind>, context: ActionContext];
};

/** A layer names itself; an object does not. */
interface LayerEvents {
  activated: [layer: SlideLayer];
  cancelTransition: [layer: SlideLayer];
  hidden: [layer?: SlideLayer];
  hideOtherLayers: [layer: SlideLayer];
  'layer:pauseTimeline': [];
  'layer:playing': [];
  'layer:resolvedObjectVisibility': [];
  'layer:timelineActivated': [layer: SlideLayer];
  shown: [layer?: SlideLayer];
}

/** What a model of an object asks of its view, and tells of itself. */
interface ObjectEvents {
  addanimationdata: [add: (reached: object | null) => void];
  clearAnimations: [];
  getMousePosition: [action: ActionOf<'get_mouse_position'>];
  hide: [];
  hidecustom: CustomToggle;
  killAnimations: [];
  /** Slide pixels. */
  moveTo: [x: number, y: number];
  resumeReview: [];
  setReview: [isReview: boolean];
  show: [];
  showcustom: CustomToggle;
  'slideobject:focus': [];
  trueVisibilityChanged: [isShown: boolean];
  /** A sound or film has played on while its timeline waited, and does so again. */
  'resume:playing': [];
  /** Its record has brought it back on stage: nothing else shows it. */
  'resume:shown': [];
  'tween:update': [view: object];
  unDrop: [isBeforeResume: boolean];
  unparentForSeek: [];
  updateScrollHeight: [];
  /** Slide pixels. */
  updateScrollPos: [position: number];
}

type CustomToggle = [toggle: unknown, context: unknown, animation: Animation, complete: () => void];

interface TimelineEvents {
  /** Milliseconds. */
  'timeline:afterSeekUpdate': [time: number];
  'timeline:beforeSeekUpdate': [];
  'timeline:changed': [timeline: Timeline];
  'timeline:complete': [];
  'timeline:currentTimeline': [timeline: Timeline];
  'timeline:ended': [];
  /**
   * A layer is about to silence what plays on while the timeline stands still. Each tells how it goes on
   * once that layer has closed, and a sound or film its model.
   */
  'timeline:held': [keep: (goOn: () => void, medium?: object) => void];
  'timeline:paused': [isByLearner?: boolean];
  'timeline:playing': [];
  'timeline:reset': [];
  'timeline:seekEnd': [playbackState?: PlaybackState];
  'timeline:seekStart': [playbackState?: PlaybackState];
  'timeline:tick': [/** 0 to 1. */ progress: number];
}

/** What a timer asks of its view, beside "show" and "hide". */
interface TimerEvents {
  pause: [];
  reset: [];
  start: [];
}
