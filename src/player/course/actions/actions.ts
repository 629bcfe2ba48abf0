import type { ActionKind, ActionOf } from '../../../course-data/index.ts';
import type { Answers } from '../../base/extend.ts';
import type { ActionContext } from './ActionContext.ts';

/*
 * Every kind of action that an author can use. A new kind is a row in one of these tables, with a word for
 * what it leaves behind, and a method that does it. The compiler asks for all of them.
 */

/**
 * What an action leaves behind. A slide shows itself as it was by running its cues again: when the learner
 * comes back, and with each move along the seek bar. What lasts must not happen twice.
 */
type Effect =
  /** Only what the slide shows at that time. Most kinds do no more, and run again with their cue. */
  | 'repeatable'
  /** Nothing of its own: it holds or names further actions, and each of them has its word. */
  | 'list'
  /** Nothing of its own either: the slide's triggers for Submit or Finish run. */
  | 'submission'
  /** Nothing at all: the rest of its list is skipped. */
  | 'stop'
  /** A page or program beside the course, which does not open again. */
  | 'page'
  /** A result that stands, such as an answer that is judged. It does not count again. */
  | 'verdict'
  /** A quiz that is handed in. That counts once in each attempt, however often it runs. */
  | 'handIn'
  /** A layer that is open or closed. The learner's record tells which are open. */
  | 'layer'
  /** A timeline that goes on, or elsewhere. The learner's record tells how far it was. */
  | 'playback'
  /** A control of the frame that is locked, free, shown or hidden until the next of these. */
  | 'control'
  /** Another layout of the frame, in which every control that was locked is free. */
  | 'layout'
  /** Something else outside the slide, such as a running timer. Each visit does it anew, a drag once. */
  | 'outside'
  /**
   * The slide is gone, or starts afresh, unless another window is meant. When the learner comes back to it,
   * this is still to come.
   */
  | 'departure'
  /** The same, and the rest of its list is skipped, all but a `close_window`. */
  | 'jump';

type Rows = Partial<Record<ActionKind, Effect>>;

/** `actionManager` runs these itself: each holds or names further lists of actions. */
const ofTheManager = {
  debug_error: 'repeatable',
  debug_trace: 'repeatable',
  exe_actiongroup: 'list',
  foreach: 'list',
  if_action: 'list',
} satisfies Rows;

/** `actionator` answers these for the player as a whole, whatever their target. */
const ofThePlayer = {
  // Slides
  closewndgotoslide: 'departure',
  gotoplay: 'jump',
  history_prev: 'jump',
  history_prev_group: 'jump',
  nextviewedslide: 'jump',
  playnextdrawslide: 'jump',
  resetslide: 'departure',
  trigger_next_slide: 'departure',
  trigger_prev_slide: 'departure',
  trigger_slide_finish: 'submission',
  trigger_submitall_slide: 'submission',
  trigger_submit_slide: 'submission',
  // Windows and other pages
  close_player: 'departure',
  close_window: 'departure',
  emailto: 'page',
  exe_javascript: 'outside',
  notify_preview: 'repeatable',
  open_url: 'page',
  open_video: 'page',
  printresults: 'page',
  trigger_host_event: 'outside',
  // The frame
  enable_frame_control: 'control',
  enable_window_control: 'control',
  set_frame_layout: 'layout',
  set_frame_layout_type: 'layout',
  set_window_control_layout: 'layout',
  set_window_control_visible: 'control',
  // The learner's place and result
  notifylinkselected: 'repeatable',
  reset_player: 'departure',
  resume_player: 'repeatable',
  save_resume_data: 'repeatable',
  set_course_status: 'outside',
  // The list of actions and its context
  cancel_event: 'repeatable',
  get_mouse_position: 'repeatable',
  zoompan: 'repeatable',
} satisfies Rows;

/**
 * The model that the action names does these: the class of each group names their methods in its
 * `answers`. Its view hears of them, too: "action:hide".
 */
const ofItsTarget = {
  slideObject: {
    bringtofront: 'repeatable',
    exe_animation: 'repeatable',
    hide: 'repeatable',
    moveto: 'repeatable',
    restore_resume_state: 'repeatable',
    set_enabled: 'repeatable',
    setobjstate: 'repeatable',
    set_review: 'repeatable',
    show: 'repeatable',
    store_resume_data: 'repeatable',
  },
  scrollArea: { updatescrollheight: 'repeatable', updatescrollpos: 'repeatable' },
  slide: { seek_timeline: 'playback' },
  layer: {
    hide_slidelayer: 'layer',
    pause_animations: 'repeatable',
    pause_timeline: 'repeatable',
    resume_timeline: 'playback',
    setactivetimeline: 'repeatable',
    show_slidelayer: 'layer',
  },
  /** What it adds is not added again: `replays.valueFor`. */
  variable: { adjustvar: 'repeatable' },
  question: {
    addchoiceresponse: 'repeatable',
    addpairresponse: 'repeatable',
    eval_interaction: 'verdict',
  },
  quiz: { eval_all_unanswered: 'handIn', resetquiz: 'verdict', setquizcomplete: 'handIn' },
  timer: {
    hidetimer: 'repeatable',
    pausetimer: 'outside',
    resettimer: 'outside',
    showtimer: 'repeatable',
    starttimer: 'outside',
  },
  /** Only views do these, which the compiler doesn't see. */
  view: {
    media_pause: 'repeatable',
    media_play: 'repeatable',
    media_seek: 'repeatable',
    media_toggle: 'repeatable',
    object_action: 'repeatable',
    setfocus: 'repeatable',
    set_volume: 'repeatable',
    trigger_webobject_client_event: 'repeatable',
  },
  /** The player has nothing to do for it. */
  draw: { setdrawreview: 'repeatable' },
} satisfies Record<string, Rows>;

/** These only end their list. */
const ofNobody = {
  history_prev_scene: 'stop',
  nextunansweredslide: 'stop',
  nextunsubmittedslide: 'stop',
} satisfies Rows;

type Answerer = 'manager' | 'player' | 'target';

const kinds = new Map<string, { effect: Effect; answerer?: Answerer }>();

function add(rows: Rows, answerer?: Answerer): void {
  for (const [kind, effect] of Object.entries(rows)) kinds.set(kind, { effect, answerer });
}

add(ofTheManager, 'manager');
add(ofThePlayer, 'player');
for (const rows of Object.values(ofItsTarget)) add(rows, 'target');
add(ofNobody);

/** Whether it leaves one of these behind. */
export const hasEffect = (kind: ActionKind, ...effects: Effect[]): boolean =>
  effects.some((effect) => effect === kinds.get(kind)?.effect);

/** After one of these the rest of its list is skipped, all but a `close_window`. */
export const isJump = (kind: ActionKind): boolean => hasEffect(kind, 'jump', 'stop');

/**
 * Nothing for a kind that the tables lack, as another version's course may bring. An error here
 * names a kind of our own that still needs its row above.
 */
export const answererOf = (kind: ActionKind): Answerer | undefined =>
  kinds.get(kind satisfies ManagerKind | PlayerKind | TargetKind | keyof typeof ofNobody)?.answerer;

export type ManagerKind = keyof typeof ofTheManager;
export type PlayerKind = keyof typeof ofThePlayer;
type Targets = typeof ofItsTarget;
type TargetKind = { [Group in keyof Targets]: keyof Targets[Group] }[keyof Targets];

/** What the class of a group says in its `answers`: a method for each of these actions. */
export type AnswersOf<Group extends keyof Targets, Class> = Answers<Class> & {
  [Kind in keyof Targets[Group]]: keyof Class;
};

type Handler<Kind extends ActionKind> = (action: ActionOf<Kind>, data: ActionContext) => void;

/** One handler for each of the kinds. */
export type Handlers<Kind extends ActionKind> = { [Each in Kind]: Handler<Each> };

/** Runs the handler of the action's kind. */
export function answer<Kind extends ActionKind>(
  handlers: Handlers<Kind>,
  action: ActionOf<Kind>,
  data: ActionContext,
): void {
  const handler = handlers[action.kind as Kind] as Handler<ActionKind>;
  handler(action, data);
}

/** Shows, hides, enables or disables a control of the frame, or of one window. */
export interface ControlAction {
  name: string;
  visible?: boolean;
  enable?: boolean;
}
