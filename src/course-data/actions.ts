import type { Condition } from './conditions.ts';
import type { OfKind } from './ofKind.ts';
import type { ObjectPath, TypedRef } from './references.ts';

/**
 * The fields that may name the model an action is addressed to. The first that is not empty does,
 * in this order.
 */
export const ACTION_TARGET_FIELDS = [
  'param',
  'objRef',
  'varRef',
  'quizRef',
  'variable',
  'id',
  'drawid',
  'interactionId',
  'value',
  'startslideid',
  'scrollref',
] as const;

/** Run by the action runner itself. */
type RunnerAction =
  | {
      kind: 'exe_actiongroup';
      /** A group's name, behind the path of its owner; `_children.` runs it on every child. */
      id: ObjectPath;
      /** The context of the group's actions: a path, or "_owner". */
      scopeRef?: TypedRef;
      params?: Record<string, TypedRef>;
    }
  | {
      kind: 'if_action';
      condition: Condition;
      thenActions?: ActionRecord[];
      elseActions?: ActionRecord[];
    }
  | { kind: 'foreach'; iterables: ForeachRound[]; actions: ActionRecord[] }
  /** Written to the console in debug mode. */
  | { kind: 'debug_trace' | 'debug_error'; message: string };

/** One round of a `foreach`: the named references that its actions find as `valueref`. */
interface ForeachRound {
  valueref: ({ name: string } & TypedRef)[];
}

/** Answered by the player, whatever the target. */
type SlideRequestAction =
  | {
      kind: 'gotoplay';
      /** A slide, scene or question-bank draw. */
      objRef: TypedRef;
      /** A window's id; "_current" and nothing mean the window on top, "_frame" the main one. */
      window?: string;
      wndtype?: string;
    }
  | {
      kind:
        | 'trigger_next_slide'
        | 'trigger_prev_slide'
        | 'trigger_submit_slide'
        | 'trigger_submitall_slide'
        | 'trigger_slide_finish'
        | 'history_prev'
        | 'history_prev_group'
        | 'playnextdrawslide'
        | 'resetslide';
    }
  /** These end their list of actions and do nothing else. */
  | { kind: 'history_prev_scene' | 'nextunansweredslide' | 'nextunsubmittedslide' }
  | { kind: 'closewndgotoslide'; closewindowid: string; objRef: TypedRef }
  | {
      kind: 'nextviewedslide';
      quizRef: TypedRef;
      /** A question status; empty takes every viewed question. */
      status_filter?: string;
      /** The slide after the last question. */
      completed_slide_ref?: TypedRef;
    }
  | { kind: 'reset_player'; startslideid: ObjectPath };

/** What a browser window opened by the course looks like. */
interface BrowserWindow {
  /** The browser window's name; "_blank" when absent. */
  window?: string;
  /** Pixels. */
  width?: number;
  /** Pixels. */
  height?: number;
  usedefaultcontrols?: boolean;
  status?: boolean;
  toolbar?: boolean;
  location?: boolean;
  menubar?: boolean;
  scrollbars?: boolean;
  resizable?: boolean;
}

type WindowAction =
  | { kind: 'close_window' /** A window's id; "_current" means the one on top. */; id?: string }
  | { kind: 'close_player' }
  | ({
      kind: 'open_url';
      url: string;
      windowsize?: 'fullscreen' | 'custom' | 'default';
    } & BrowserWindow)
  | ({ kind: 'open_video' /** A file of `vesk_content/`. */; url: string } & BrowserWindow)
  | { kind: 'emailto'; address: string }
  | { kind: 'exe_javascript' /** A script of the author's script file. */; id: string }
  | { kind: 'trigger_host_event'; eventName: string }
  | { kind: 'notify_preview'; message: string; data?: unknown }
  | {
      kind: 'printresults';
      quizid: TypedRef['value'];
      quizidtype: TypedRef['type'];
      /** The variable that holds the learner's name. */
      usernamevar?: ObjectPath;
      showuserscore?: boolean;
      showpassingscore?: boolean;
      showpassfail?: boolean;
      showquizreview?: boolean;
    };

type FrameAction =
  /** The frame takes the control layout of this frame layout. */
  | { kind: 'set_frame_layout'; name: string }
  /** `name` is a control layout, for the main window or for the window of the context. */
  | { kind: 'set_frame_layout_type' | 'set_window_control_layout'; name: string }
  | { kind: 'set_window_control_visible'; name: string; visible: boolean }
  | { kind: 'enable_window_control' | 'enable_frame_control'; name: string; enable: boolean };

type CourseStateAction =
  | { kind: 'save_resume_data'; slideref?: TypedRef; slideRefs?: TypedRef }
  | {
      kind: 'resume_player' /** True resumes the saved state, false starts afresh. */;
      resume: boolean;
    }
  | { kind: 'set_course_status' /** True passes. */; status: boolean }
  | { kind: 'notifylinkselected' /** An action link. */; id: string }
  /** Stops the slide change that an `onbeforeslidejump` trigger announces. */
  | { kind: 'cancel_event' }
  /** The variables that take the pointer's slide coordinates. */
  | { kind: 'get_mouse_position'; xvar: TypedRef; yvar: TypedRef }
  | {
      kind: 'zoompan';
      /** Milliseconds. */
      duration: number;
      /** The new view rectangle, in slide pixels. */
      width: number;
      height: number;
      xPos: number;
      yPos: number;
      /** The rectangle that the slide shows before. */
      lastwidth: number;
      lastx: number;
      lasty: number;
      staticimageassetid?: number;
    };

type VariableAction = {
  kind: 'adjustvar';
  variable: ObjectPath;
} & (
  | { operator: 'set' | 'add' | 'sub' | 'mult' | 'div'; value: TypedRef }
  | { operator: 'toggle'; value?: TypedRef }
);

/** An animation of the target by its id, or none. */
interface Transition {
  transition?: 'appear' | 'custom';
  /** With "custom". */
  animationId?: string;
  reverse?: boolean;
}

/** Answered by the slide object that `objRef` names. */
type ObjectAction = { objRef: TypedRef } & (
  | ({ kind: 'show' | 'hide' } & Transition)
  | { kind: 'setobjstate'; stateRef: TypedRef }
  | {
      kind: 'moveto';
      /** Slide pixels; the offsets are added when their flag is true and subtracted otherwise. */
      xPos: TypedRef;
      yPos: TypedRef;
      xOffset?: TypedRef;
      yOffset?: TypedRef;
      addoffsetx?: boolean;
      addoffsety?: boolean;
    }
  | { kind: 'bringtofront' }
  /** `value` of the reference is read as it stands. */
  | { kind: 'set_enabled' | 'set_review'; enabled: { type: 'boolean'; value: boolean } }
  /** The variable that keeps the object's resume record. */
  | { kind: 'store_resume_data'; varref: ObjectPath }
  | { kind: 'restore_resume_state'; varref: ObjectPath; limited?: boolean }
  | { kind: 'setfocus' /** False hides the focus box. */; showrect?: boolean }
  | { kind: 'exe_animation' /** An animation of the object. */; id: string; reverse?: TypedRef }
  | {
      kind: 'object_action';
      command: 'showcomplete' | 'hidecomplete' | 'showtitle' | 'hidetitle' | 'togglecontent';
    }
  | { kind: 'trigger_webobject_client_event'; eventName: string }
);

/** Answered by the layer that `objRef` names; a slide hands them to its base layer. */
type LayerAction = { objRef: TypedRef } & (
  | ({
      kind: 'show_slidelayer';
      /** When the other open layers close: as this one starts to open, when it is open, never. */
      hideOthers?: 'never' | 'onstart' | 'oncomplete';
    } & Transition)
  | ({ kind: 'hide_slidelayer' } & Transition)
  | { kind: 'setactivetimeline' }
  /** Pauses the layer's videos. */
  | { kind: 'pause_timeline' }
  /** Pauses the layer's timeline. */
  | { kind: 'pause_animations' }
  | { kind: 'resume_timeline' }
  /** Answered by a slide: its current timeline jumps. */
  | { kind: 'seek_timeline' /** Milliseconds. */; position: number }
);

/** Answered by the audio clip or video that `objRef` names. */
type MediaAction = { objRef: TypedRef } & (
  | { kind: 'media_play' | 'media_pause' | 'media_toggle' }
  | { kind: 'media_seek' /** Milliseconds. */; position: number }
  | { kind: 'set_volume' /** Percent, 0 to 100. */; volume: number }
);

/** Answered by the question at `interactionId`. */
type QuestionAction = { interactionId?: ObjectPath } & (
  | { kind: 'eval_interaction' }
  /** "string" adds the value, "var" a variable's value, anything else the model at that path. */
  | { kind: 'addchoiceresponse'; type: string; value: string }
  | {
      kind: 'addpairresponse';
      /** A statement. */
      valuea: string;
      /** A choice; left as written when it begins with "choices". */
      valueb: ObjectPath;
    }
);

type QuizAction = {
  kind: 'eval_all_unanswered' | 'setquizcomplete' | 'resetquiz';
  quizRef: TypedRef;
};

export type TimerAction = {
  kind: 'showtimer' | 'hidetimer' | 'starttimer' | 'pausetimer' | 'resettimer';
  objRef: TypedRef;
};

type DrawAction = { kind: 'setdrawreview'; drawid: ObjectPath; review: boolean };

type ScrollAreaAction = { scrollref: TypedRef | ObjectPath } & (
  | { kind: 'updatescrollpos' /** Pixels from the top. */; pos: TypedRef }
  | { kind: 'updatescrollheight' /** Pixels. */; height: TypedRef }
);

/** One action. Once `kind` is checked, the compiler knows the fields. */
export type ActionRecord =
  | RunnerAction
  | SlideRequestAction
  | WindowAction
  | FrameAction
  | CourseStateAction
  | VariableAction
  | ObjectAction
  | LayerAction
  | MediaAction
  | QuestionAction
  | QuizAction
  | TimerAction
  | DrawAction
  | ScrollAreaAction;

export type ActionKind = ActionRecord['kind'];

/** The records of one kind, or of a few. */
export type ActionOf<Kind extends ActionKind> = OfKind<ActionRecord, Kind>;

/** A list of actions that triggers run by its name. */
export interface ActionGroup {
  kind: 'actiongroup';
  actions: ActionRecord[];
}

export type ActionGroups = Record<string, ActionGroup>;
