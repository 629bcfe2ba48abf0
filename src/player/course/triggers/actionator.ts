import type { ActionOf, ControlLayout, TypedRef } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { refs } from '../../base/constants.ts';
import { backtick, nameOf, throwError } from '../../base/errorManager.ts';
import type { ArgumentsOf, EventName } from '../../base/eventArguments.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { detection } from '../../device/detection.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import type { Actionable } from '../actions/actionable.ts';
import { answer, type Handlers, hasEffect, type PlayerKind } from '../actions/actions.ts';
import { isLost, reportMissing } from '../actions/actionTarget.ts';
import { resumer } from '../resume/resumer.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Frame } from '../scenes/playerGlobals.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Propertizable } from '../variables/propertizable.ts';
import { stayOn } from '../windows/slideArrival.ts';
import { slidesController } from '../windows/slidesController.ts';
import { windowManager } from '../windows/windowManager.ts';
import { leadsOn } from './departures.ts';
import { presses } from './presses.ts';

declare global {
  /** Runs a script that the author has written for this course. */
  var ExecuteScript: ((scriptId: string) => unknown) | undefined;
}

/** Prints what a learner has achieved. */
interface Printer {
  printQuizResults(action: ActionOf<'printresults'>, data: ActionContext): void;
}

/** The course that shows this one as a web object. */
interface HostCourse {
  triggerHostEvent(eventName: string): void;
}

let frame: Frame;
let presentation: Presentation;
let printer: Printer;
let hostCourse: HostCourse;
let executeScript: typeof globalThis.ExecuteScript;

/** Answers the actions that concern the player as a whole. */
export const actionator = {
  initialize(
    frameModel: Frame,
    course: Presentation,
    resultPrinter: Printer,
    courseAround: HostCourse,
  ): void {
    frame = frameModel;
    presentation = course;
    printer = resultPrinter;
    hostCourse = courseAround;
    executeScript = globalThis.ExecuteScript;
  },

  triggerAction(action: ActionOf<PlayerKind>, data: ActionContext): void {
    if (data.eventType === 'timercomplete') makeWay(action);
    if (hasEffect(action.kind, 'control', 'layout')) {
      actingSlide(data)?.frameControls?.note(action, data);
    }
    answer(handlers, action, data);
  },

  getControlLayout(name: string): ControlLayout | undefined {
    return frame.controlLayouts().get(name);
  },

  mailTo({ address }: Pick<ActionOf<'emailto'>, 'address'>): void {
    const url = `mailto:${address}`;
    if (presentation.isPreview()) notifyPreview('PREVIEW_EMAILTO');
    else if (detection.isMobileAndNotPreview) location.assign(url);
    else openMailProgram(url);
  },
};

const handlers: Handlers<PlayerKind> = {
  // Slides
  gotoplay(action, data) {
    if (isLost(action, data)) reportMissing(action, data, ', the next slide comes instead');
    goTo(data.actionTarget, action.window);
  },
  closewndgotoslide({ closewindowid, objRef }) {
    pubSub.trigger(events.window.CLOSING, closewindowid);
    pubSub.trigger(events.request.NEXT_SLIDE, String(objRef.value));
  },
  history_prev: () => request(events.request.PREV_SLIDE),
  history_prev_group: () => request(events.request.PREV_HISTORY_GROUP),
  playnextdrawslide: () => request(events.request.NEXT_DRAW_SLIDE),
  nextviewedslide(action, data) {
    const quiz = findByRef<Actionable>(action.quizRef, data);
    quiz?.triggerAction(action, data);
  },
  trigger_next_slide: () => request(events.request.NEXT_SLIDE),
  trigger_prev_slide: () => fireOnSlide('onprevslide'),
  trigger_submit_slide: () => fireOnSlide('onsubmitslide'),
  trigger_submitall_slide: () => fireOnSlide('onsubmitallslide'),
  trigger_slide_finish: () => fireOnSlide('onfinishslide'),
  resetslide: () => windowManager.getCurrentWindowSlide()?.reset(),

  // Windows and other pages
  close_window: ({ id }) => pubSub.trigger(events.window.CLOSING, id),
  close_player: () => pubSub.trigger(events.player.CLOSING),
  open_url: (action, data) => pubSub.trigger(events.window.OPEN_EXTERNAL, action, data),
  open_video(action, data) {
    pubSub.trigger(events.window.OPEN_EXTERNAL, { ...action, windowsize: 'custom' }, data);
  },
  emailto: (action) => actionator.mailTo(action),
  exe_javascript({ id }, { context }) {
    if (presentation.isPreview()) notifyPreview('PREVIEW_EXE_JAVASCRIPT');
    else runScript(id, context);
  },
  notify_preview: ({ message, data }) => notifyPreview(message, data),
  printresults: (action, data) => printer.printQuizResults(action, data),
  trigger_host_event: ({ eventName }) => hostCourse.triggerHostEvent(eventName),

  // The frame
  enable_frame_control(action, data) {
    // A window may lie over the slide: what it does there counts when that has closed.
    if (isCovered(actingSlide(data))) pubSub.trigger(controlEvent(action), action, data);
    else pubSub.trigger(controlEvent(action), action);
  },
  enable_window_control: (action, data) => pubSub.trigger(controlEvent(action), action, data),
  set_window_control_visible: (action, data) => pubSub.trigger(controlEvent(action), action, data),
  set_frame_layout: ({ name }) => setLayout(frame.getLayout(name)?.controllayout, refs.FRAME),
  set_frame_layout_type: ({ name }) => setLayout(name, refs.FRAME),
  set_window_control_layout({ name }, { context }) {
    const windowId = (context as Partial<Windowed>).prop?.('WindowId');
    setLayout(name, windowId ?? windowManager.getCurrentWindowId());
  },

  // The learner's place and result
  notifylinkselected: ({ id }) => pubSub.trigger(events.actionlink.VIEWED, id),
  reset_player({ startslideid }, { actionTarget }) {
    windowManager.closeUpperWindows();
    const window = windowManager.getCurrentWindow();
    const present = window?.getCurrentSlide();
    // A drawn slide gives way to a new draw.
    const isPresent =
      !present?.getSlideDraw() && slidesController.getSlide(startslideid, present) === present;
    const visit = isPresent ? undefined : window?.present;
    // Before all else: what the learner leaves behind on it is to go, too.
    visit?.leave();
    pubSub.trigger(events.player.RESET);
    resumer.clearResumeData();
    if (isPresent) present?.reset();
    else goTo(actionTarget);
    // No slide comes: the author holds the learner back here, or the slide does not exist.
    if (visit && !window?.coming && !window?.present) stayOn(present);
    pubSub.trigger(events.slideWindow.CLEAR_HISTORY);
  },
  resume_player({ resume }) {
    pubSub.trigger(events.loader.UNMUTE);
    resumer.applyResumeData(resume);
  },
  save_resume_data({ slideref, slideRefs }, data) {
    findByRef<Propertizable>(slideref ?? slideRefs, data)?.prepareResumeData({ retainState: true });
  },
  set_course_status({ status }) {
    const scoring = presentation.scoring();
    if (!scoring.isAction()) return;
    scoring.prop('Status', scoring.get(status ? 'passStatus' : 'failStatus'));
    pubSub.trigger(events.course.MANUALLY_COMPLETED, status, scoring);
  },

  // The list of actions and its context
  cancel_event(_, data) {
    data.cancel = true;
  },
  get_mouse_position: handToContext,
  /** A click on an object zooms the slide around it. */
  zoompan(action, data) {
    const slide = data.context.getClosestAncestor((ancestor) => 'isSlide' in ancestor, true);
    (slide as Slide | undefined)?.triggerAction(action, data);
  },
};

/** A slide knows the window that it plays in. */
type Windowed = Propertizable<{ WindowId: string | null }>;

const report = throwError('actionator');

/** What asks for a slide while another one loads would skip that, unless the learner wants it so. */
function isHeldBack(): boolean {
  return Boolean(windowManager.getCurrentWindow()?.coming) && !presses.isNewWish();
}

function request<N extends EventName>(event: N, ...args: ArgumentsOf<unknown, N>): void {
  if (!isHeldBack()) pubSub.trigger(event, ...(args as ArgumentsOf<typeof pubSub, N>));
}

/**
 * Time runs out wherever the learner is. What leads on then happens in the main window: a result would
 * take the place of a message and its button.
 */
function makeWay(action: ActionOf<PlayerKind>): void {
  const slide = windowManager.getCurrentWindowSlide();
  if (slide && leadsOn(action, slide)) windowManager.closeUpperWindows();
}

/** The preview holds part of the course only, and says so when a slide isn't there. */
function goTo(target: unknown, windowId?: string): void {
  const path = (target as BaseModel | undefined)?.absoluteId;
  if (path || !presentation.isPreview())
    request(events.request.NEXT_SLIDE, path ?? undefined, windowId);
  else if (!isHeldBack()) notifyPreview('PREVIEW_SLIDE_MISSING');
}

function fireOnSlide(trigger: string): void {
  windowManager.getCurrentWindowSlide()?.executePlayerEvent(trigger);
}

function findByRef<T>(ref: TypedRef | undefined, data: ActionContext): T | undefined {
  return resolver.resolvePath<T>(resolver.getRef(ref, data.context, data), data.context);
}

function handToContext(action: ActionOf<PlayerKind>, data: ActionContext): void {
  (data.context as Partial<Actionable>).triggerAction?.(action, data);
}

function notifyPreview(notice: string, data?: unknown): void {
  pubSub.trigger(events.preview.NOTIFY, notice, data);
}

/** What acts on no slide means the one on top. */
const actingSlide = ({ context }: ActionContext): Partial<Slide> | undefined =>
  (context.getClosestAncestor((each) => 'isSlide' in each, true) as Slide | undefined) ??
  windowManager.getCurrentWindowSlide();

function isCovered(slide?: Partial<Slide>): boolean {
  const window = slide?.visit?.window;
  return window !== undefined && window !== windowManager.getCurrentWindow();
}

/** Swiping is a control like the buttons, and has an event of its own. */
function controlEvent({ name }: { name: string }) {
  return name.includes('swipe') ? events.swipe.CHANGED : events.navcontrols.CHANGED;
}

function setLayout(name: string | undefined, windowId: string | undefined): void {
  const layout = name && actionator.getControlLayout(name);
  if (layout) pubSub.trigger(events.controlLayout.CHANGED, layout, windowId);
}

function runScript(id: string, context: BaseModel): void {
  try {
    if (!executeScript) throw new Error('This course has no function ExecuteScript');
    executeScript(id);
  } catch (error) {
    const { message, stack } = Object(error) as Partial<Error>;
    const words = message || 'Unknown custom script error';
    // Only the places: in some browsers the message stands here, too.
    const lines = stack?.match(/^.+:\d+:\d+\)?$/gm) ?? [];
    const failure = [`script ${backtick(id)} of ${nameOf(context)} failed: ${words}`, ...lines];
    report('runScript', failure.join('\n'));
  }
}

/** A frame that asks for the address opens the program and leaves the course where it is. */
function openMailProgram(url: string): void {
  const opener = document.createElement('iframe');
  Object.assign(opener, { src: url, width: 1, height: 1, frameBorder: '0' });
  document.body.append(opener);
  setTimeout(() => opener.remove(), 200);
}
