import { TRIGGER_KINDS, type TriggerRecord } from '../../../course-data/index.ts';
import { backtick, nameOf, warn } from '../../base/errorManager.ts';
import type { Interaction } from '../questions/Interaction.ts';
import type { Slide } from './Slide.ts';

const report = warn('Slide')('load');

/** The score is reckoned from what the course knows of its slides before their files are there. */
export function tellLateQuestions(slide: Slide, known: Set<Interaction>): void {
  for (const question of slide.interactions()) {
    if (known.has(question)) continue;
    report(
      `the question ${nameOf(question)} stands only in the file of its slide and not in data.js, no quiz counts it`,
    );
  }
}

/** What an author has mistyped or left out, and would look for in vain: nothing else fails by it. */
export function tellFaults(slide: Slide): void {
  try {
    check(slide);
  } catch (error) {
    report(`${nameOf(slide)} holds what can't be checked, and plays as it can:`, error);
  }
}

function check(slide: Slide): void {
  for (const layer of slide.slideLayers()) {
    const owner = layer.isBaseLayer() ? `the base layer of ${nameOf(slide)}` : nameOf(layer);
    if (!layer.timeline().events()) {
      report(`no timeline on ${owner}, nothing that cues would show appears`);
    }
    for (const model of [layer, ...layer.objDecendants]) tellUnknownTriggers(model);
  }
  tellUnknownTriggers(slide);
}

function tellUnknownTriggers(model: Owner): void {
  for (const { kind, eventName, eventname } of model.events() ?? []) {
    // The author's own events have names of their own.
    if (TRIGGER_KINDS.has(kind) || eventName || eventname) continue;
    report(
      `nothing fires the trigger ${backtick(kind)} of ${nameOf(model)}, its actions never run`,
    );
  }
}

interface Owner {
  absoluteId?: string | null;
  events(): TriggerRecord[] | undefined;
}
