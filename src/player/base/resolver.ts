/*
 * Turns the dotted paths and typed references of the course data into the objects and values they
 * stand for. A path is split into segments, and each segment is looked up in whatever the one
 * before it reached; heads such as `_player` or `_parent` jump elsewhere, and a list splits the
 * search over its entries. Typed references build on this: some hold their value, some hold a
 * path, and some lead to another reference in the running action. `initialize` has to come first,
 * since the absolute heads start from the presentation kept here.
 */
import type { TypedRef } from '../../course-data/index.ts';
import { PATH_DELIMITER, refs } from './constants.ts';
import { backtick, nameOf, throwError } from './errorManager.ts';

/** The record that travels along an action list, as far as references read it. */
export interface RefContext {
  /**
   * A `param` reference picks from this record by key, and a `valueref` searches the list below by
   * name. Both find a further reference, which is resolved in turn; an `actparam` reads a field of
   * the action as it is.
   */
  params?: Record<string, TypedRef>;
  iterables?: (TypedRef & { name: string })[];
  [field: string]: unknown;
}

interface Options {
  /** A segment that reaches nothing is not reported. */
  optional?: boolean;
}

/** Whatever a path can pass through: a model, a collection, a list, a plain record. */
interface Context {
  id?: unknown;
  absoluteId?: unknown;
  isModel?: boolean;
  isCollection?: boolean;
  get?(name: unknown): unknown;
  prop?(name: string): unknown;
  hasOwnPlayerProp?(name: string): boolean;
  getVariableProp?(name: string): { value(): unknown } | undefined;
  variables?(): Context | undefined;
  getClosestParentRef?(): unknown;
  getClosestThisRef?(): unknown;
  getChildren?(): unknown;
  resolveables?: readonly string[];
  resolvers?: Record<string, (segment: string, value: unknown) => unknown>;
  [field: string]: unknown;
}

interface Presentation extends Context {
  playerVars(): unknown;
  scenes(): Iterable<{ slidedraws(): Iterable<{ slides(): { get(id: string): unknown } }> }>;
}

/**
 * Given the module's name alone, this waits for the method and the words. It returns undefined
 * once it has reported, so callers can return its result as their own.
 */
const report = throwError('resolver');
const VARIABLE = '#';
const PROPERTY = '$';

/**
 * Shared by every lookup. Until it is set, `_player` and `_playerVars` reach nothing.
 */
let presentation: Presentation | undefined;

/** Finds what the object paths and the typed references of the course data mean. */
export const resolver = {
  initialize(course: unknown): void {
    presentation = course as Presentation;
  },

  /**
   * What the path reaches, seen from the context, or nothing. Ids are looked up segment by
   * segment; `_this`, `_parent` and the other heads may stand anywhere.
   */
  resolvePath<T = unknown>(path: string, context?: unknown, options?: Options): T | undefined {
    if (!path) return report('resolvePath', 'Must provide a path to resolve') as undefined;
    // With two arguments, a plain record counts as options, as in `resolvePath(path, { optional:
    // true })`. To search from a plain record, pass options as the third argument as well.
    const isOptionsOnly = !options && isPlainRecord(context);
    return follow(
      segmentsOf(path),
      0,
      isOptionsOnly ? undefined : (context as Context),
      isOptionsOnly ? (context as Options) : (options ?? {}),
    ) as T | undefined;
  },

  // Takes the segments as they stand: a marker in front is not moved to the end, and the second
  // argument is the context even when it is a plain record.
  resolvePathArray(segments: readonly string[], context?: unknown, options: Options = {}): unknown {
    return follow(segments, 0, context as Context, options);
  },

  findReference(segment: string, context: unknown): unknown {
    if (!segment) return report('findReference', 'Cannot find a reference with no ID');
    if (!context) return report('findReference', 'Context must be defined.');
    return lookUp(segment, context as Context);
  },

  /** The value of a typed reference. */
  getRef<T = unknown>(ref: TypedRef | undefined, context?: unknown, action?: RefContext): T {
    return refValue(ref, context, action) as T;
  },

  /** A slide of a question bank by its bare id. */
  getSlideBankSlideInstance(slideId: string): unknown {
    for (const scene of presentation?.scenes() ?? []) {
      for (const draw of scene.slidedraws()) {
        const slide = draw.slides().get(slideId);
        if (slide) return slide;
      }
    }
    return null;
  },

  isRelativePath: (path: string): boolean => !path.startsWith(refs.PLAYER),
  isPropRef: (text: string): boolean => text.includes(PROPERTY),
  normalizePropRef: (text: string): string => text.replace(PROPERTY, ''),
  splitPath: (path: string): string[] => String(path).split(PATH_DELIMITER),
  joinPath: (segments: readonly string[]): string => segments.join(PATH_DELIMITER),
  /** `RAND|1|6`: the variable that receives it draws a number. */
  isRandomToken: (value: unknown): boolean => String(value).startsWith('RAND'),
};

/**
 * The arrays are handed out again for the same path, so changing one would change every later
 * lookup of that path.
 */
const knownSegments = new Map<string, readonly string[]>();

/** Kept, because the actions of a course name the same few paths again and again. */
function segmentsOf(path: string): readonly string[] {
  let segments = knownSegments.get(path);
  if (!segments) {
    segments = resolver.splitPath(withMarkerAtEnd(path));
    knownSegments.set(path, segments);
  }
  return segments;
}

/** `#_player.score` means `_player.#score`. */
function withMarkerAtEnd(path: string): string {
  const marker = path[0];
  if ((marker !== VARIABLE && marker !== PROPERTY) || !path.includes(PATH_DELIMITER)) return path;
  const segments = resolver.splitPath(path.replaceAll(marker, ''));
  // The pop runs before the push, so the last segment is replaced by its marked form: `_player`,
  // `score` becomes `_player`, `#score`.
  segments.push(marker + segments.pop());
  return resolver.joinPath(segments);
}

function follow(
  segments: readonly string[],
  from: number,
  context: Context | undefined,
  options: Options,
): unknown {
  let place = context as unknown;
  for (let next = from; next < segments.length; next += 1) {
    const segment = segments[next] as string;
    const found = step(segment, place as Context);
    // Null and undefined alone end the search; false, 0 and an empty text are proper finds, as
    // with `a.$OnStage`.
    if (found == null) {
      if (!options.optional) reportPath(segment, segments, context);
      return undefined;
    }
    // A list at the end of the path is returned whole. Earlier in the path, each entry follows the
    // remaining segments by itself, without reports, since some entries may well lack the name.
    // Entries that give nothing are dropped, and so are falsy values such as false or 0.
    if (Array.isArray(found) && next + 1 < segments.length) {
      return found
        .map((each) => follow(segments, next + 1, each, { optional: true }))
        .filter(Boolean);
    }
    place = found;
  }
  return place;
}

function reportPath(segment: string, segments: readonly string[], context?: Context): void {
  const path = backtick(resolver.joinPath(segments));
  report('resolvePath', `Path did not resolve at: ${segment} in ${path}${seenFrom(context)}`);
}

const seenFrom = (context: unknown): string =>
  (context as Context | undefined)?.absoluteId ? `, seen from ${nameOf(context as Context)}` : '';

function step(segment: string, context: Context | undefined): unknown {
  switch (segment) {
    case refs.PLAYER:
      return presentation;
    case refs.PLAYER_VARS:
      return presentation?.playerVars();
    case refs.PARENT:
      return context?.getClosestParentRef?.();
    case refs.CHILDREN:
      return context?.getChildren?.();
    case refs.SELF:
      return context?.getClosestThisRef?.();
    case refs.CURRENT_SLIDE:
      // The id is followed as a path of its own from the presentation: when it is `slide`,
      // `_currentSlide.a` goes on as `_player.slide.a` would.
      return resolver.resolvePath(presentation?.prop?.('CurrentSlideId') as string, presentation);
    default:
      return resolver.findReference(segment, context);
  }
}

function lookUp(segment: string, context: Context): unknown {
  const member = context.isCollection ? context.get?.(segment) : undefined;
  if (member) return member;
  // A marked property is settled here: when it is missing, attributes and ids of that name are not
  // tried.
  if (segment.includes(PROPERTY)) return context.prop?.(resolver.normalizePropRef(segment));
  if (segment.includes(VARIABLE)) {
    const name = segment.replace(VARIABLE, '');
    const own = context.getVariableProp?.(name);
    // The first way gives the value itself, the second the variable object. `variableValue`
    // accepts both.
    return own ? own.value() : context.variables?.()?.get?.(name);
  }
  // Models are left out because their fields include methods: `objects` would give the accessor
  // function and not the objects.
  if (!context.isModel && context[segment] != null) return context[segment];
  // What the place holds comes first, then the place itself, then its properties. The middle step
  // lets a path begin with the id of its own context: from the slide, `slide.a` stays on the slide
  // and then finds `a`.
  return (
    searchAttributes(segment, context) ??
    (context.id === segment ? context : undefined) ??
    (context.hasOwnPlayerProp?.(segment) ? context.prop?.(segment) : undefined)
  );
}

/** The first attribute that holds the segment wins, so a layer comes before a variable of its name. */
function searchAttributes(segment: string, context: Context): unknown {
  for (const name of context.resolveables ?? []) {
    const value = context.get?.(name) as Context | null | undefined;
    if (value == null) continue;
    const found =
      memberOf(value, segment) ?? context.resolvers?.[name]?.call(context, segment, value);
    // A falsy find does not end the search; the next attribute gets its turn.
    if (found) return found;
  }
  return undefined;
}

function memberOf(value: Context, segment: string): unknown {
  if (value.isCollection) return value.get?.(segment);
  // A single model answers to its own id, and a plain record such as `groups` gives the entry of
  // that name.
  return value.id === segment ? value : value[segment];
}

function refValue(ref: TypedRef | undefined, context: unknown, action?: RefContext): unknown {
  if (!ref) return report('getRef', `No reference passed in${seenFrom(context)}`);
  const { type, value } = ref as { type: string; value: never };
  if (!type) {
    return report('getRef', `Type is undefined for the provided reference${seenFrom(context)}`);
  }
  switch (type) {
    case 'string':
    case 'object':
    case 'boolean':
      return value;
    case 'num':
    case 'number':
      // Reads the leading number, so `3px` gives 3, and text without one gives NaN. A random token
      // has to stay text for the variable that draws from it.
      return resolver.isRandomToken(value) ? value : Number.parseFloat(value);
    case 'var':
    case 'variable':
      return variableValue(resolver.resolvePath(value, context, { optional: true }));
    case 'property':
    case 'drawid':
      return resolver.resolvePath(value, context, { optional: true });
    case 'param':
      // The parameter is itself a typed reference, resolved with the same context and action. A
      // name that is not there arrives as undefined and is reported as a missing reference.
      return refValue(action?.params?.[value], context, action);
    case 'valueref':
      return refValue(
        action?.iterables?.find(({ name }) => name === value),
        context,
        action,
      );
    case 'actparam':
      return action?.[value];
    default:
      return refValue(value, context);
  }
}

function variableValue(found: unknown): unknown {
  const variable = found as { type?(): string; value?(): unknown } | undefined;
  // The path of an object's own variable gives its value straight away.
  if (typeof variable?.value !== 'function') return found;
  const value = variable.value();
  // A number variable may hold text, so `7` becomes 7 here; other types keep their value as
  // stored.
  return variable.type?.() === 'number' ? Number.parseFloat(String(value)) : value;
}

function isPlainRecord(value: unknown): boolean {
  // Class instances and arrays have another prototype, so models and collections are taken as
  // contexts and not as options.
  return value != null && Object.getPrototypeOf(value) === Object.prototype;
}
