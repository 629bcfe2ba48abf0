import type { ActionKind, ActionOf } from '../../../course-data/index.ts';
import type { Answers } from '../../base/extend.ts';
import type { ActionContext } from './ActionContext.ts';

/*
 * Every kind of action that an author can use. A new kind is a row in one of these lists and a method
 * that does it. The compiler asks for both.
 */

/** `actionManager` runs these itself: each holds or names further lists of actions. */
const ofTheManager = [
  'debug_error',
  'debug_trace',
  'exe_actiongroup',
  'foreach',
  'if_action',
] as const satisfies ActionKind[];

/** `actionator` answers these for the player as a whole, whatever their target. */
const ofThePlayer = [
  // Slides
  'closewndgotoslide',
  'gotoplay',
  'history_prev',
  'history_prev_group',
  'nextviewedslide',
  'playnextdrawslide',
  'resetslide',
  'trigger_next_slide',
  'trigger_prev_slide',
  'trigger_slide_finish',
  'trigger_submitall_slide',
  'trigger_submit_slide',
  // Windows and other pages
  'close_player',
  'close_window',
  'emailto',
  'exe_javascript',
  'notify_preview',
  'open_url',
  'open_video',
  'printresults',
  'trigger_host_event',
  // The frame
  'enable_frame_control',
  'enable_window_control',
  'set_frame_layout',
  'set_frame_layout_type',
  'set_window_control_layout',
  'set_window_control_visible',
  // The learner's place and result
  'notifylinkselected',
  'reset_player',
  'resume_player',
  'save_resume_data',
  'set_course_status',
  // The list of actions and its context
  'cancel_event',
  'get_mouse_position',
  'zoompan',
] as const satisfies ActionKind[];

/**
 * The model that the action names does these: the class of each group names their methods in its
 * `answers`. Its view hears of them, too: "action:hide".
 */
const ofItsTarget = {
  slideObject: [
    'bringtofront',
    'exe_animation',
    'hide',
    'moveto',
    'restore_resume_state',
    'set_enabled',
    'setobjstate',
    'set_review',
    'show',
    'store_resume_data',
  ],
  scrollArea: ['updatescrollheight', 'updatescrollpos'],
  slide: ['seek_timeline'],
  layer: [
    'hide_slidelayer',
    'pause_animations',
    'pause_timeline',
    'resume_timeline',
    'setactivetimeline',
    'show_slidelayer',
  ],
  variable: ['adjustvar'],
  question: ['addchoiceresponse', 'addpairresponse', 'eval_interaction'],
  quiz: ['eval_all_unanswered', 'resetquiz', 'setquizcomplete'],
  timer: ['hidetimer', 'pausetimer', 'resettimer', 'showtimer', 'starttimer'],
  /** Only views do these, which the compiler doesn't see. */
  view: [
    'media_pause',
    'media_play',
    'media_seek',
    'media_toggle',
    'object_action',
    'setfocus',
    'set_volume',
    'trigger_webobject_client_event',
  ],
  /** The player has nothing to do for it. */
  draw: ['setdrawreview'],
} as const satisfies Record<string, ActionKind[]>;

/** After one of these the rest of its list is skipped, all but a `close_window`. */
const jumps = new Set<ActionKind>([
  'gotoplay',
  'history_prev',
  'history_prev_group',
  'nextviewedslide',
  'playnextdrawslide',
  // Nobody answers these: they only end their list.
  'history_prev_scene',
  'nextunansweredslide',
  'nextunsubmittedslide',
]);

export const isJump = (kind: ActionKind): boolean => jumps.has(kind);

type Answerer = 'manager' | 'player' | 'target';

const answerers = new Map<string, Answerer>();
for (const kind of ofTheManager) answerers.set(kind, 'manager');
for (const kind of ofThePlayer) answerers.set(kind, 'player');
for (const kind of Object.values(ofItsTarget).flat()) answerers.set(kind, 'target');

/** These only end their list. */
type KindOfNobody = 'history_prev_scene' | 'nextunansweredslide' | 'nextunsubmittedslide';

/**
 * Nothing for a kind that the lists lack, as another version's course may bring. An error here
 * names a kind of our own that still needs its row above.
 */
export const answererOf = (kind: ActionKind): Answerer | undefined =>
  answerers.get(kind satisfies ManagerKind | PlayerKind | TargetKind | KindOfNobody);

export type ManagerKind = (typeof ofTheManager)[number];
export type PlayerKind = (typeof ofThePlayer)[number];
type Targets = typeof ofItsTarget;
type TargetKind = Targets[keyof Targets][number];

/** What the class of a group says in its `answers`: a method for each of these actions. */
export type AnswersOf<Group extends keyof Targets, Class> = Answers<Class> & {
  [Kind in Targets[Group][number]]: keyof Class;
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
