import type { ActionKind, ActionOf } from '../../../course-data/index.ts';
import type { ActionContext } from './actionManager.ts';

/*
 * Every kind of action that an author can use: its name in code, and the event that tells of it.
 * A new kind is a row in one of these tables and a method that does it. The compiler asks for the
 * kind's record, and for the handlers of the first two tables; a model names its method in the
 * `answers` of its class.
 */

type Rows = Record<string, `action:${ActionKind}`>;

/** `actionManager` runs these itself: each holds or names further lists of actions. */
const ofTheManager = {
  DEBUG_ERROR: 'action:debug_error',
  DEBUG_TRACE: 'action:debug_trace',
  EXE_ACTIONGROUP: 'action:exe_actiongroup',
  FOREACH: 'action:foreach',
  IF_ACTION: 'action:if_action',
} as const satisfies Rows;

/** `actionator` answers these for the player as a whole, whatever their target. */
const ofThePlayer = {
  // Slides
  CLOSEWNDGOTOSLIDE: 'action:closewndgotoslide',
  GOTOPLAY: 'action:gotoplay',
  HISTORY_PREV: 'action:history_prev',
  HISTORY_PREV_GROUP: 'action:history_prev_group',
  NEXTVIEWEDSLIDE: 'action:nextviewedslide',
  NEXT_VIEWED_SLIDE: 'action:nextviewedslide',
  PLAYNEXTDRAWSLIDE: 'action:playnextdrawslide',
  RESET_SLIDE: 'action:resetslide',
  TRIGGER_NEXT_SLIDE: 'action:trigger_next_slide',
  TRIGGER_PREV_SLIDE: 'action:trigger_prev_slide',
  TRIGGER_SLIDE_FINISH: 'action:trigger_slide_finish',
  TRIGGER_SUBMITALL_SLIDE: 'action:trigger_submitall_slide',
  TRIGGER_SUBMIT_SLIDE: 'action:trigger_submit_slide',
  // Windows and other pages
  CLOSE_PLAYER: 'action:close_player',
  CLOSE_WINDOW: 'action:close_window',
  EMAILTO: 'action:emailto',
  EXE_JAVASCRIPT: 'action:exe_javascript',
  NOTIFY_PREVIEW: 'action:notify_preview',
  OPEN_URL: 'action:open_url',
  OPEN_VIDEO: 'action:open_video',
  PRINTRESULTS: 'action:printresults',
  TRIGGER_HOST_EVENT: 'action:trigger_host_event',
  // The frame
  ENABLE_FRAME_CONTROL: 'action:enable_frame_control',
  ENABLE_WINDOW_CONTROL: 'action:enable_window_control',
  SET_FRAME_LAYOUT: 'action:set_frame_layout',
  SET_FRAME_LAYOUT_TYPE: 'action:set_frame_layout_type',
  SET_WINDOW_CONTROL_LAYOUT: 'action:set_window_control_layout',
  SET_WINDOW_CONTROL_VISIBLE: 'action:set_window_control_visible',
  // The learner's place and result
  NOTIFYLINKSELECTED: 'action:notifylinkselected',
  RESET_PLAYER: 'action:reset_player',
  RESUME_PLAYER: 'action:resume_player',
  SAVE_RESUME_DATA: 'action:save_resume_data',
  SET_COURSE_STATUS: 'action:set_course_status',
  // The list of actions and its context
  CANCEL_EVENT: 'action:cancel_event',
  GET_MOUSE_POSITION: 'action:get_mouse_position',
  ZOOMPAN: 'action:zoompan',
} as const satisfies Rows;

/** The model that the action names does these, or its view, which hears the event. */
const ofItsTarget = {
  // Slide objects
  BRING_TO_FRONT: 'action:bringtofront',
  EXE_ANIMATION: 'action:exe_animation',
  HIDE: 'action:hide',
  MOVE_TO: 'action:moveto',
  OBJECT_ACTION: 'action:object_action',
  RESTORE_RESUME_STATE: 'action:restore_resume_state',
  SET_ENABLED: 'action:set_enabled',
  SET_FOCUS: 'action:setfocus',
  SET_OBJ_STATE: 'action:setobjstate',
  SET_REVIEW: 'action:set_review',
  SHOW: 'action:show',
  STORE_RESUME_DATA: 'action:store_resume_data',
  TRIGGER_WEBOBJECT_CLIENT_EVENT: 'action:trigger_webobject_client_event',
  UPDATE_SCROLL_HEIGHT: 'action:updatescrollheight',
  UPDATE_SCROLL_POS: 'action:updatescrollpos',
  // Slides and layers
  HIDE_SLIDELAYER: 'action:hide_slidelayer',
  PAUSE_ANIMATIONS: 'action:pause_animations',
  PAUSE_TIMELINE: 'action:pause_timeline',
  RESUME_TIMELINE: 'action:resume_timeline',
  SEEK_TIMELINE: 'action:seek_timeline',
  SET_ACTIVE_TIMELINE: 'action:setactivetimeline',
  SHOW_SLIDELAYER: 'action:show_slidelayer',
  // Sound and video
  MEDIA_PAUSE: 'action:media_pause',
  MEDIA_PLAY: 'action:media_play',
  MEDIA_SEEK: 'action:media_seek',
  MEDIA_TOGGLE: 'action:media_toggle',
  SET_VOLUME: 'action:set_volume',
  // Variables
  ADJUST_VAR: 'action:adjustvar',
  // Questions, quizzes, timers and question banks
  ADD_CHOICE_RESPONSE: 'action:addchoiceresponse',
  ADD_PAIR_RESPONSE: 'action:addpairresponse',
  EVAL_ALL_UNANSWERED: 'action:eval_all_unanswered',
  EVAL_INTERACTION: 'action:eval_interaction',
  HIDE_TIMER: 'action:hidetimer',
  PAUSE_TIMER: 'action:pausetimer',
  RESET_QUIZ: 'action:resetquiz',
  RESET_TIMER: 'action:resettimer',
  SET_DRAW_REVIEW: 'action:setdrawreview',
  SET_QUIZ_COMPLETE: 'action:setquizcomplete',
  SHOW_TIMER: 'action:showtimer',
  START_TIMER: 'action:starttimer',
} as const satisfies Rows;

export const actions = { ...ofTheManager, ...ofThePlayer, ...ofItsTarget };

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
for (const event of Object.values(ofTheManager)) answerers.set(kindOf(event), 'manager');
for (const event of Object.values(ofThePlayer)) answerers.set(kindOf(event), 'player');
for (const event of Object.values(ofItsTarget)) answerers.set(kindOf(event), 'target');

function kindOf(event: string): string {
  return event.slice('action:'.length);
}

type KindIn<Table extends Rows> = Table[keyof Table] extends `action:${infer Kind}` ? Kind : never;
/** These only end their list. */
type KindOfNobody = 'history_prev_scene' | 'nextunansweredslide' | 'nextunsubmittedslide';

/**
 * Nothing for a kind that the tables lack, as another version's course may bring. An error here
 * names a kind of our own that still needs its row above.
 */
export const answererOf = (kind: ActionKind): Answerer | undefined =>
  answerers.get(kind satisfies KindIn<typeof actions> | KindOfNobody);

export type ManagerKind = KindIn<typeof ofTheManager>;
export type PlayerKind = KindIn<typeof ofThePlayer>;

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
