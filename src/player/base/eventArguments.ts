import type { ControlLayout } from '../../course-data/index.ts';
import type { ActionContext } from '../course/actions/actionManager.ts';
import type { Presentation } from '../course/Presentation.ts';
import type { Interaction } from '../course/questions/Interaction.ts';
import type { Quiz } from '../course/questions/Quiz.ts';
import type { StartRequest } from '../course/resume/startOverlay.ts';
import type { Scoring } from '../course/Scoring.ts';
import type { Slide } from '../course/Slide.ts';
import type { SlideLayer } from '../course/SlideLayer.ts';
import type { Timeline } from '../course/Timeline.ts';
import type { SlideWindow } from '../course/windows/slideWindow.ts';
import type { OpeningAction } from '../hosts/windowOpen.ts';
import type { BaseView } from '../view/BaseView.ts';
import type { BaseModel } from './BaseModel.ts';

/** A path from `_player` on; a slide id without it stands below that. */
type Path = string;

/**
 * What the events of the bus bring, named once: the compiler holds publishers and listeners to
 * it. Whoever publishes a further event enters it here.
 */
export interface Arguments {
  'actionlink:event': [linkId: string];
  'actionlink:viewed': [linkId: string];
  'app:brandingColor': [colour: string];
  'app:complete': [];
  'controllayout:changed': [layout: ControlLayout, windowId?: string];
  'course:completed': [scoring: Scoring, wasComplete: boolean];
  'course:manuallyCompleted': [isPassed: boolean, scoring: Scoring];
  'course:viewed': [scoring: Scoring];
  'customlink:event': [triggerName: string];
  'data:initialized': [];
  'detection:orientationChange': [{ orientation: 'portrait' | 'landscape' }];
  'detection:visibilityhidden': [];
  'detection:visibilityshown': [];
  'externalWindow:open': [action: OpeningAction, context: ActionContext];
  'interaction:evaluated': [quiz: Quiz, question: Interaction];
  'keyManager:frameControlKey': [heldKeys: Record<string, unknown>];
  'layer:playing': [];
  'layer:resolvedObjectVisibility': [];
  'layer:timelineActivated': [layer: SlideLayer];
  'loader:hide': [];
  'loader:mute': [];
  'loader:removeTitle': [];
  'loader:show': [/** Milliseconds. */ delay?: number];
  'loader:silence': [];
  'loader:unmute': [];
  'main:prepareAudio': [presentation: Presentation];
  'mainWindow:created': [window: SlideWindow];
  'mainWindow:slideChanged': [slide: Slide | undefined];
  'nextDrawSlide:requesting': [];
  /** Without a path the current slide says what comes next. */
  'nextSlide:requesting': [path?: Path, windowId?: string];
  'player:closing': [];
  'player:enableKeyboardShortcuts': [isEnabled: boolean];
  'player:error': [];
  'player:initialized': [];
  'player:menuOptions': [options: BaseModel];
  'player:reset': [];
  'presentation:onobjectevent': [triggerName: string];
  'prevHistoryGroup:requesting': [];
  'prevSlide:requesting': [];
  'preview:notify': [notice: string, data?: unknown];
  'quiz:completed': [quiz: Quiz];
  /** Nothing when the course starts afresh. */
  'resume:setdata': [viewedSlides?: Slide[], viewedLinks?: string[]];
  'scheme:changed': [scheme: string];
  'slide:hasChanged': [slideId: string, isChildSlide?: boolean];
  'slide:hasMounted': [view: BaseView | null | undefined];
  'slide:ontransitionin': [slide: Slide];
  'slide:pauseTimeline': [];
  'slide:playTimeline': [];
  'slide:ready': [];
  'slide:started': [slideId: string];
  'slide:viewed': [slide: Slide];
  'slide:willChange': [from: Slide, to: Slide, isOpeningOver: boolean];
  'slideContainer:positioned': [];
  'slideWindow:clearHistory': [];
  'start:requesting': [request: StartRequest];
  'status:updated': [];
  'strings:updateStrings': [];
  'timeline:currentTimeline': [timeline: Timeline];
  'variable:changed': [variableId: string | null, value: unknown, formerValue: unknown];
  'volume:changed': [/** 0 to 1. */ volume: number];
  'volume:toggle': [];
  'window:afterScale': [];
  'window:closed': [window: SlideWindow];
  /** Without an id the window on top. */
  'window:closing': [windowId?: string];
  'window:created': [view: { props: { model?: { id?: string } } }];
  'window:scale': [];
}

// biome-ignore lint/suspicious/noExplicitAny: an event of a subject that is not built yet
export type EventArguments<N extends string> = N extends keyof Arguments ? Arguments[N] : any[];
