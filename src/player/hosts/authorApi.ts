import type { VariableValue } from '../../course-data/index.ts';
import { resolver } from '../base/resolver.ts';
import { prefixWithPlayer } from '../base/utils.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { automation } from './automation.ts';
import { isVariable, setVariable } from './courseVariables.ts';

declare global {
  /** How an author's own scripts reach the course. */
  var GetPlayer: (() => typeof authorInterface) | undefined;
}

let presentation: Presentation;

/** One object for every call, so what a script puts on it stays. */
const authorInterface = {
  GetVar: (name: string): VariableValue | null => find(name)?.value() ?? null,

  SetVar(name: string, value: VariableValue): void {
    const variable = find(name);
    if (variable) setVariable(presentation, variable, value);
  },
};

/** Lets the author's scripts read and set the variables of the course. */
export const authorApi = {
  initialize(course: Presentation): void {
    presentation = course;
    globalThis.GetPlayer = () => Object.assign(authorInterface, automation.getPlayer?.());
  },
};

/** A scene or quiz may bear the name too; scripts get at variables only. */
function find(name: string): Variable | undefined {
  const found = resolver.resolvePath(prefixWithPlayer(name), presentation);
  return isVariable(found) ? found : undefined;
}
