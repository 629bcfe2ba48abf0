import { events } from '../base/events.ts';
import { anyName, type Observable } from '../base/Observable.ts';
import { resolver } from '../base/resolver.ts';
import { fix } from '../base/utils.ts';
import type { Propertizable } from '../course/variables/propertizable.ts';
import type { Variable } from '../course/variables/Variable.ts';

/** A text that names variables and properties of the course and shows their present values. */
export interface TextTemplate {
  /**
   * The present text. References such as `_this.$Text` are seen from the context. `encode` writes
   * the values for where the text is going, such as markup.
   */
  updateString(context?: unknown, encode?: (value: string) => string): string;
  /** Tells of every change that can alter the text, until the returned function is called. */
  addListeners(context: unknown, callback: () => void): () => void;
  hasVars?: boolean;
}

/** One reference of a text: `%_player.score%`. */
interface Reference {
  read(context: unknown): unknown;
  /** What raises the event when the value changes. */
  source(context: unknown): Observable | undefined;
  changes: string;
}

/** Finds the references of a text once, so that showing it again is quick. */
export function parseTemplate(text?: string, context?: unknown): TextTemplate {
  const references = new Map<string, Reference>();
  const pieces = splitTemplateOnTokens(text).map((piece = '') => {
    if (!TOKENS.test(piece)) return withoutEscapes(piece);
    const reference = references.get(piece) ?? findReference(piece.slice(1, -1), context);
    if (reference) references.set(piece, reference);
    return reference ?? piece;
  });
  if (references.size === 0) {
    const plainText = pieces.join('');
    return { updateString: () => plainText, addListeners: () => () => {} };
  }

  return {
    hasVars: true,

    updateString(from, encode = (value) => value) {
      const texts = pieces.map((piece) =>
        typeof piece === 'string' ? piece : encode(write(piece.read(from))),
      );
      return texts.join('').replace(BLANKS_BEFORE_BREAK, '\n');
    },

    addListeners(from, callback) {
      const onChange = () => callback();
      const sources = [...references.values()].map(
        ({ source, changes }) => [source(from), changes] as const,
      );
      for (const [source, changes] of sources) source?.on(anyName(changes), onChange);
      return () => {
        for (const [source, changes] of sources) source?.off(anyName(changes), onChange);
      };
    },
  };
}

const TOKENS = /(%[^%^\s]+%)/;
const BLANKS_BEFORE_BREAK = /[^\S\n]+\n/g;

/** The references of a text and what stands between them. */
export function splitTemplateOnTokens(text?: string): (string | undefined)[] {
  if (!text || !TOKENS.test(text)) return [text];
  return text.split(TOKENS).filter(Boolean);
}

/** `^%^` is a percent sign and `^^` a caret, in texts that may hold references. */
const withoutEscapes = (text: string): string => text.replaceAll('^%^', '%').replaceAll('^^', '^');

/** Nothing for what only looks like a reference: it stays as it is written. */
function findReference(path: string, context: unknown): Reference | undefined {
  const found = resolver.resolvePath(path, context, { optional: true });
  if (resolver.isPropRef(path)) {
    return found !== undefined || path.includes('.$') ? propertyAt(path) : undefined;
  }
  return isVariable(found) ? referenceTo(found) : undefined;
}

const isVariable = (found: unknown): found is Variable =>
  typeof (found as Variable | undefined)?.value === 'function';

const referenceTo = (variable: Variable): Reference => ({
  read: () => variable.value(),
  source: () => variable,
  changes: `change ${events.variable.REFRESH_VIEW}`,
});

/** Resolved at each reading: another object shows its own property. */
function propertyAt(path: string): Reference {
  const segments = resolver.splitPath(path);
  const name = resolver.normalizePropRef(segments.pop() ?? '');
  return {
    read: (context) => resolver.resolvePath(path, context, { optional: true }),
    source: (context) => {
      const owner = resolver.joinPath(segments);
      return resolver.resolvePath<Propertizable>(owner, context, { optional: true })?.playerProps;
    },
    changes: `change:${name}`,
  };
}

function write(value: unknown): string {
  return String(typeof value === 'number' ? fix(value, 2) : (value ?? ''));
}
