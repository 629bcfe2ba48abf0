import { debug } from './debug.ts';
import { stripPlayer } from './utils.ts';

type Words = [unknown, ...unknown[]];

type MethodReporter = (...words: Words) => void;

interface ModuleReporter {
  (method: string): MethodReporter;
  (method: string, ...words: Words): void;
}

/** Takes a module's name, a method's name and the words of the report, over one call or several. */
interface Reporter {
  (module: string): ModuleReporter;
  (module: string, method: string): MethodReporter;
  (module: string, method: string, ...words: Words): void;
}

function reporter(report: (text: string) => void): Reporter {
  const collect =
    (given: unknown[]) =>
    (...more: unknown[]) => {
      const all = [...given, ...more];
      const [module, method, ...words] = all;
      if (words.length === 0) return collect(all);
      return report(`${module}::${method} - ${words.map((word) => word ?? '').join(' ')}`);
    };
  return collect([]) as Reporter;
}

/** For what could not be done: the course goes on without it. */
export const throwError = reporter((text) => {
  if (debug.debugMode) console.error(text);
  else console.warn(text);
  debug.throwError();
});

/** For what only an author wants to know. */
export const throwErrorSoft = reporter((text) => {
  if (debug.debugMode) console.warn(text);
});

export const warn = reporter((text) => console.warn(text));

/** Sets off an id, a name or a path inside a report. */
export const backtick = (value: unknown): string => `\`${value}\``;

/** Where an author finds the model: `scene.slide.object`. */
export function nameOf(model: { absoluteId?: unknown } | undefined): string {
  const path = String(model?.absoluteId ?? '');
  return backtick(stripPlayer(path) || path);
}
