import type { AccessibilityType } from '../../../course-data/index.ts';
import { getPath } from '../../base/utils.ts';
import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { isLocked, pressTargetOf } from './keyRelease.ts';

/** Kinds that read out otherwise in every state. The others have one text for all. */
const STATE_TEXTS: Record<string, string> = {
  vectorshape: 'vectorData.altText',
  scrollarea: 'vectorData.altText',
  expandinglabel: 'vectorData.altText',
  video: 'videodata.altText',
  droplist: 'textdata.altText',
  button: 'textdata.altText',
};

/** What a screen reader says of the object, with references to variables still in it. */
export function accessibleTemplateOf(model: SlideObject): string | undefined {
  const path = STATE_TEXTS[model.get('kind')];
  return path ? getPath(model.getCurrentStateData(), path) : model.get('altText');
}

type Role = 'img' | 'radio' | 'checkbox' | 'button' | 'slider';

const ROLES: Partial<Record<AccessibilityType, Role>> = {
  image: 'img',
  radio: 'radio',
  checkbox: 'checkbox',
  button: 'button',
  slider: 'slider',
  dial: 'slider',
};

export function roleOf(model: SlideObject): Role | undefined {
  // The range input behind it is the slider.
  if (model.isSlideable() || model.isRotatable()) return undefined;
  const role = ROLES[model.get('accType') ?? 'text'];
  return role ?? (model.get('kind') === 'button' ? 'button' : undefined);
}

// Flags of a state.
const DISABLED = 1;
const CHECKED = 16;

/** Nothing for an object that can't be checked. */
export function isChecked(model: SlideObject): boolean | undefined {
  const role = roleOf(model);
  return role === 'radio' || role === 'checkbox' ? hasFlag(model, CHECKED) : undefined;
}

/** Nothing for an object that can't be pressed or moved. */
export function isDisabled(model: SlideObject): boolean | undefined {
  // A word in its gap is disabled, too, but not by the author.
  if ([model, pressTargetOf(model)].some(isLocked) && !model.isKind('dragitem')) return true;
  const role = roleOf(model);
  return role && role !== 'img' ? hasFlag(model, DISABLED) : undefined;
}

/** Nothing where the present state has no data. */
function hasFlag(model: SlideObject, flag: number): boolean | undefined {
  const data = model.getCurrentStateData();
  return data && Boolean((data.accState ?? 0) & flag);
}
