import type { TriggerRecord } from '../../../course-data/index.ts';
import type { Ancestor } from '../../base/ancestral.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import type { Propertizable } from '../../course/variables/propertizable.ts';
import { keys as keyNames } from './keys.ts';

/** What can have triggers for keys. */
export type KeyTarget = SlideObject | SlideLayer | Slide;

type Flag = 'isSlideObject' | 'isSlideLayer' | 'isSlide';

const MODIFIERS = ['CONTROL', 'SHIFT', 'ALT'];
const KEY_PROPS = [
  'LastKeyCode',
  'LastKeyCodeString',
  'LastKeyValue',
  'LastKeyCtrl',
  'LastKeyShift',
  'LastKeyAlt',
];

const lastTargets: KeyTarget[] = [];

/**
 * Runs the key triggers of an object, then of its groups from the inside out, its layer, the open
 * layers below that, and the slide. The base layer has none: the slide stands for it. Tells whether
 * the course has a use for this very key.
 */
export function runKeyTriggers(
  start: KeyTarget,
  event: KeyboardEvent,
  openLayers: readonly SlideLayer[],
): boolean {
  // With Cmd held it is a shortcut of a Mac, and no trigger can ask for that.
  if (event.metaKey) return false;
  let isUsed = false;
  const isForKey = (trigger: TriggerRecord) => {
    const isMeant = isFor(trigger, event);
    isUsed ||= isMeant;
    return isMeant;
  };
  for (const target of targetsFrom(start, openLayers)) {
    lastTargets.push(target);
    if (!MODIFIERS.includes(keyNames[event.keyCode] ?? '')) {
      (target as Propertizable).prop(describe(event));
      target.executePlayerEvent('onanykeypress');
    }
    target.executeFilteredPlayerEvent(isForKey, 'onkeypress');
  }
  return isUsed;
}

/** One of the triggers that it would run is for this very key. */
export const awaitsKey = (
  start: KeyTarget,
  event: KeyboardEvent,
  openLayers: readonly SlideLayer[],
): boolean =>
  [...targetsFrom(start, openLayers)].some((target) =>
    target.getEvents('onkeypress').some((trigger) => isFor(trigger, event)),
  );

/** Whatever wanted to know the last key has asked by now. */
export function forgetLastKey(): void {
  for (const target of lastTargets.splice(0)) {
    const others = Object.keys(target.getPlayerPropsRaw());
    (target as Propertizable).resetPropsExcept(others.filter((name) => !KEY_PROPS.includes(name)));
  }
}

function* targetsFrom(start: KeyTarget, openLayers: readonly SlideLayer[]): Generator<KeyTarget> {
  const slide = closest<Slide>(start, 'isSlide');
  const layer = closest<SlideLayer>(start, 'isSlideLayer');
  for (let object = closest<SlideObject>(start, 'isSlideObject'); object; ) {
    yield object;
    object = object.parent && closest<SlideObject>(object.parent, 'isSlideObject');
  }
  const layers = openLayers.slice(0, openLayers.indexOf(layer as SlideLayer) + 1);
  // A trigger may have closed the next one.
  for (const open of layers.reverse()) if (open.isOpen) yield open;
  if (slide) yield slide;
}

function closest<T>(start: Ancestor, flag: Flag): T | undefined {
  const found = start.getClosestAncestor(
    (model) => (model as { [F in Flag]?: boolean })[flag],
    true,
  );
  return found as T | undefined;
}

function isFor(trigger: TriggerRecord, { keyCode, shiftKey, ctrlKey, altKey }: KeyboardEvent) {
  const { keycode, shift, ctrl, alt } = trigger as Extract<TriggerRecord, { kind: 'onkeypress' }>;
  return keycode === keyCode && shift === shiftKey && ctrl === ctrlKey && alt === altKey;
}

/** The properties by which triggers read the key. */
function describe(event: KeyboardEvent) {
  const { keyCode, ctrlKey, shiftKey, altKey } = event;
  const character = String.fromCharCode(keyCode);
  const isPlain = keyCode >= 48 && keyCode <= 90;
  const name = isPlain ? character : `[${keyNames[keyCode] ?? `#${keyCode}`}]`;
  const held = [ctrlKey && '[CTRL]', shiftKey && '[SHIFT]', altKey && '[ALT]'].filter(Boolean);
  return {
    LastKeyCode: keyCode,
    LastKeyCodeString: [...held, name].join(' + '),
    LastKeyValue: character,
    LastKeyCtrl: ctrlKey,
    LastKeyShift: shiftKey,
    LastKeyAlt: altKey,
  };
}
