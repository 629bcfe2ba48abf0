/*
 * Builds a small course of one slide with two objects, a layer, variables and a group, and
 * resolves paths and typed references against it. The course is handed to the resolver once,
 * before all tests, because the resolver keeps it as module state for the `_player` heads. The
 * tests then cover three things: what a path reaches, what is reported when it reaches nothing,
 * and what value each type of reference gives.
 */
import { afterEach, beforeAll, expect, it, vi } from 'vitest';
import type { TypedRef } from '../../course-data/index.ts';
import type { Abilities } from './ancestral.ts';
import { BaseCollection } from './BaseCollection.ts';
import { BaseModel } from './BaseModel.ts';
import { type Accessor, extend } from './extend.ts';
import type { Attributes } from './Model.ts';
import { resolver } from './resolver.ts';

/**
 * With every ability on, an object is its own `_this`, and the nearest place above it is its
 * `_parent`.
 */
const OPEN: Abilities = { resolveAsThis: true, resolveAsParent: true, beEventTarget: true };

interface Variable {
  type: Accessor<string>;
  value: Accessor<unknown>;
}
class Variable extends BaseModel {
  static {
    extend(this, { idAttribute: 'name', shorthand: ['type', 'value'] });
  }
}
class Variables extends BaseCollection<Variable> {
  static {
    extend(this, { model: Variable });
  }
}

interface PlaceRecord {
  id?: string;
  props?: Attributes;
  groups?: Attributes;
  slides?: unknown[];
  objects?: Places;
  layers?: Places;
}

interface Place {
  variables: Accessor<Variables>;
}
/** A place of the course: it has layers, objects, variables and properties. */
class Place extends BaseModel<PlaceRecord> {
  static {
    extend(this, {
      abilities: OPEN,
      associations: { variables: Variables },
      resolveables: ['layers', 'objects', 'variables', 'groups'],
    });
  }
  prop(name: string): unknown {
    return this.get('props')?.[name];
  }
  hasOwnPlayerProp(name: string): boolean {
    // Asks for the key and not for its value, so that `OnStage: false` still counts as a property
    // and `a.OnStage` gives false.
    return name in (this.get('props') ?? {});
  }
  playerVars(): unknown {
    return this.variables();
  }
}
class Places extends BaseCollection<Place> {
  static {
    extend(this, { model: Place });
  }
}
class Slide extends Place {
  static {
    extend(this, { associations: { objects: Places, layers: Places } });
  }
}
class Course extends Place {
  static {
    extend(this, { associations: { objects: BaseCollection } });
  }
}

let course: Course;
let slide: Slide;

beforeAll(() => {
  course = new Course({
    id: '_player',
    props: { CurrentSlideId: 'slide' },
    variables: [{ name: 'score', type: 'number', value: '7' }],
  });
  slide = new Slide(
    {
      id: 'slide',
      layers: [{ id: 'shared' }],
      objects: [
        {
          id: 'a',
          props: { OnStage: false },
          variables: [{ name: 'n', type: 'string', value: '1' }],
        },
        { id: 'b', props: {} },
      ],
      variables: [{ name: 'shared', value: 1 }],
      groups: { hints: { kind: 'actiongroup' } },
    },
    { parent: course },
  );
  course.set('slides', [slide]);
  course.attributes.slide = slide;
  // The course now searches this one attribute for plain names. Its value is a model whose id is
  // `slide`, so `_player.slide` matches it by id, and `_currentSlide` gets there the same way
  // through `CurrentSlideId`. Marked names such as `#score` do not need the list, as they go
  // straight to the variables.
  course.resolveables = ['slide'];
  resolver.initialize(course);
});

afterEach(() => vi.restoreAllMocks());

// A marker in front moves to the last segment, so `$a.OnStage` is read as `a.$OnStage`.
// `_children.#n` is followed for both `a` and `b`; `b` has no variable `n` and drops out, which
// leaves a list of one.
it.each<[string, () => unknown]>([
  ['_player', () => course],
  ['_player.slide.a', () => slide.get('objects')?.get('a')],
  ['_currentSlide.a', () => slide.get('objects')?.get('a')],
  ['a._parent', () => slide],
  // A layer comes before a variable of the same name.
  ['shared', () => slide.get('layers')?.get('shared')],
  ['hints', () => slide.get('groups')?.hints],
  ['a.$OnStage', () => false],
  ['$a.OnStage', () => false],
  ['a.OnStage', () => false],
  ['_player.#score', () => resolver.resolvePath('_playerVars.score')],
  ['#_player.score', () => resolver.resolvePath('_playerVars.score')],
  ['_children.#n', () => [slide.resolvePath('a.#n')]],
])('%s is found from the slide', (path, expected) => {
  const warning = vi.spyOn(console, 'warn');
  expect(resolver.resolvePath(path, slide)).toEqual(expected());
  expect(warning).not.toHaveBeenCalled();
});

it('reports where a path ends, unless that is no matter', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The search stops at `lost`, so `b` is never tried and there is one report. It names the slide,
  // where the path began, and not `a`, where it ended.
  expect(slide.resolvePath('a.lost.b')).toBeUndefined();
  const words = 'Path did not resolve at: lost in `a.lost.b`, seen from `slide`';
  expect(warning.mock.calls).toEqual([[`resolver::resolvePath - ${words}`]]);
  // A plain record as the second of two arguments is read as options. No context is needed here,
  // since `_player` leads to the course from anywhere.
  expect(resolver.resolvePath('_player.lost', { optional: true })).toBeUndefined();
  expect(warning).toHaveBeenCalledOnce();
});

// The variable `score` holds the text `7` and comes out as a number because its type says so,
// while `n` is a string and stays `1`. The random token is passed on unparsed, and `keycode` is
// read from the action as it is. The slide has no properties, so `$OnStage` gives undefined.
it.each<[TypedRef, unknown]>([
  [{ type: 'var', value: '_player.#score' }, 7],
  [{ type: 'variable', value: 'a.#n' }, '1'],
  [{ type: 'num', value: '3px' }, 3],
  [{ type: 'number', value: 'RAND|1|6' }, 'RAND|1|6'],
  [{ type: 'string', value: '3' }, '3'],
  [{ type: 'property', value: '$OnStage' }, undefined],
  [{ type: 'param', value: 'p' }, 'given'],
  [{ type: 'valueref', value: 'each' }, 'this one'],
  [{ type: 'actparam', value: 'keycode' }, 65],
  [{ type: 'ref', value: { type: 'string', value: 'inner' } }, 'inner'],
])('%o means its value', (ref, value) => {
  const action = {
    params: { p: { type: 'string', value: 'given' } as const },
    iterables: [{ name: 'each', type: 'string', value: 'this one' } as const],
    keycode: 65,
  };
  expect(resolver.getRef(ref, slide, action)).toBe(value);
});
