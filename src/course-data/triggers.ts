import type { ActionRecord } from './actions.ts';
import type { OfKind } from './ofKind.ts';
import type { ObjectPath } from './references.ts';

/** What happens to a slide or to a layer over it. */
const ofSlides = [
  'onbeforeslidein',
  'ontransitionin',
  'ontransitionincomplete',
  'onslidestart',
  'ontransitionout',
  'ontimelinecomplete',
  'onallopentimelinescomplete',
  'onbeforeslidejump',
  'onnextslide',
  'onprevslide',
  'onsubmitslide',
  'onsubmitallslide',
  'onfinishslide',
  'ontopmostlayer',
  'endtopmostlayer',
] as const;

const ofThePointer = [
  'onrelease',
  'onpress',
  'ondoubleclick',
  'onrollover',
  'onrollout',
  'onclickoutside',
  'onreleaseoutside',
  'onrightrelease',
  'onrightpress',
] as const;

const ofObjects = [
  'ontransitionoutcomplete',
  'onmediacomplete',
  'ondragstart',
  'ondragend',
  'ondragover',
  'ondragout',
  'ondragconnect',
  'ondragdisconnect',
  'ononscreen',
  'onoffscreen',
  'onlosefocus',
  'onzoomopened',
  'onzoomclosed',
  'onanykeypress',
] as const;

/** Fired by a timer, or by the frame's Home and End keys. */
const ofTheCourse = ['timercomplete', 'first_slide_triggered', 'last_slide_triggered'] as const;

type PlainTriggerKind =
  | (typeof ofSlides | typeof ofThePointer | typeof ofObjects | typeof ofTheCourse)[number]
  /** Of a link of the author's own, which names it. */
  | `customlink_${string}`;

/** Triggers that run only when their own fields fit what happened. */
type FilteredTrigger =
  | { kind: 'onanimationcomplete' /** The animation's id. */; id: string; reverse: boolean }
  | { kind: 'onkeypress'; keycode: number; shift: boolean; ctrl: boolean; alt: boolean }
  | {
      kind: 'onlinkrelease' | 'onlinkrollover' | 'onlinkrollout';
      /** The id of the text link under the pointer. */
      triggerid: string;
    }
  | { kind: 'onclickoutsideobjects'; objects: { value: ObjectPath }[] }
  | { kind: 'oncollisionstart' | 'oncollisionend'; targets: ObjectPath[] }
  | { kind: 'onvarchanged'; varname: ObjectPath /** Higher runs first. */; priority?: number }
  | {
      kind: 'onpropchanged';
      /** A path, not a typed reference. */
      objRef: ObjectPath;
      /** Without the "$". */
      propname: string;
      priority?: number;
    }
  /** Named by `eventName`. */
  | { kind: 'onhostevent' | 'onclientevent' | 'onobjectevent' };

const filtered: Record<FilteredTrigger['kind'], true> = {
  onanimationcomplete: true,
  onkeypress: true,
  onlinkrelease: true,
  onlinkrollover: true,
  onlinkrollout: true,
  onclickoutsideobjects: true,
  oncollisionstart: true,
  oncollisionend: true,
  onvarchanged: true,
  onpropchanged: true,
  onhostevent: true,
  onclientevent: true,
  onobjectevent: true,
};

/** Every kind that something fires. */
export const TRIGGER_KINDS: ReadonlySet<string> = new Set([
  ...ofSlides,
  ...ofThePointer,
  ...ofObjects,
  ...ofTheCourse,
  ...Object.keys(filtered),
]);

/** The names under which the frame's controls look for a trigger of the course. */
export type FrameEventName =
  | 'next_pressed'
  | 'prev_pressed'
  | 'submit_pressed'
  | 'submitall_pressed'
  | 'finish_pressed'
  | 'nav_restricted_mode';

/** Actions that run when something happens. It is found by `kind` and by either event name. */
export type TriggerRecord = {
  eventName?: string;
  eventname?: string;
  actions?: ActionRecord[];
} & ({ kind: PlainTriggerKind } | FilteredTrigger);

export type TriggerKind = TriggerRecord['kind'];

/** The records of one kind, or of a few. */
export type TriggerOf<Kind extends TriggerKind> = OfKind<TriggerRecord, Kind>;

/** Actions at a point of a layer's timeline. */
export interface TimelineCue {
  kind?: 'ontimelinetick';
  /** Milliseconds from the timeline's start. */
  time: number;
  actions: ActionRecord[];
}
