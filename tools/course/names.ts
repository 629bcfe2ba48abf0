/**
 * Turns the names of a course file into the object paths of the published course, and tells when a
 * name leads nowhere.
 */

import type { ObjectPath } from '../../src/course-data/index.ts';
import { CourseFault } from './courseFault.ts';
import { idOf } from './ids.ts';
import type { Slide } from './slide.ts';
import type { StageObject } from './stageObject.ts';

/** Something that a path can lead to and start from. */
export interface Place {
  name: string;
  id: string;
  /** Paths reach it as `_parent`. */
  parent?: Place;
  /** Names of its variables and action groups. */
  members: Set<string>;
}

/** Slides, scenes, variables and whatever else the whole course shares, with their paths. */
export type CourseNames = Map<string, ObjectPath>;

export interface SlideNames {
  slide: Place;
  /** The place of a layer, an object, an audio clip or a question. */
  placeOf(record: object): Place;
  pathBetween(from: Place, target: Place): ObjectPath;
  /** The path from a place to what a reference such as `hint._state` names. */
  path(reference: string, from: Place): ObjectPath;
  /** For what is resolved without a place to start from, such as the variables of a text. */
  absolutePath(reference: string): ObjectPath;
}

export function nameSlide(slide: Slide, slidePath: ObjectPath, course: CourseNames): SlideNames {
  const root: Place = { name: slide.name, id: idOf(slide.name), members: membersOf(slide) };
  const byName = new Map([[slide.name, root]]);
  const byRecord = new Map<object, Place>();

  const add = (name: string, parent: Place, record: object): Place => {
    if (byName.has(name)) throw new CourseFault(`two things are called \`${name}\``);
    checkName(name);
    const place = { name, id: idOf(name, slide.name), parent, members: membersOf(record) };
    byName.set(name, place);
    byRecord.set(record, place);
    return place;
  };
  const addObjects = (objects: StageObject[], parent: Place) => {
    for (const object of objects) {
      const place = add(object.id, parent, object);
      if (!('objects' in object)) continue;
      addObjects(object.objects, place);
      // As authoring tools have it, a state group shares the id of its first child.
      const first = object.objects[0];
      if (object.kind === 'stategroup' && first) place.id = idOf(first.id, slide.name);
    }
  };
  addObjects(slide.objects, root);
  for (const audio of slide.audiolib ?? []) add(audio.id, root, audio);
  for (const question of slide.interactions ?? []) add(question.id, root, question);
  for (const layer of slide.layers ?? []) {
    const place = add(layer.name, root, layer);
    addObjects(layer.objects, place);
    for (const audio of layer.audiolib ?? []) add(audio.id, place, audio);
  }

  /** The first name of a reference, and what follows it. The slide's own members need no name. */
  const find = (reference: string): { target?: Place; rest: string[] } => {
    const [name = '', ...rest] = reference.split('.');
    const target = byName.get(name);
    if (!target && root.members.has(name)) return { target: root, rest: [name, ...rest] };
    if (target && target !== root && course.has(name)) {
      throw new CourseFault(`\`${name}\` stands on the slide and also belongs to the course`);
    }
    if (target && !isMember(target, rest[0])) {
      throw new CourseFault(`\`${name}\` has no \`${rest[0]}\``);
    }
    return { target, rest };
  };

  return {
    slide: root,
    placeOf: (record) => byRecord.get(record) ?? root,
    pathBetween: (from, target) => stepsBetween(from, target).join('.'),
    path(reference, from) {
      const { target, rest } = find(reference);
      if (!target) return coursePath(course, reference);
      return [...stepsBetween(from, target), ...rest].join('.');
    },
    absolutePath(reference) {
      const { target, rest } = find(reference);
      if (!target) return coursePath(course, reference);
      return [slidePath, ...idsBelow(target, root), ...rest].join('.');
    },
  };
}

/** `_player.` in front of a name keeps the things of the slide out of it. */
export function coursePath(course: CourseNames, reference: string): ObjectPath {
  const [name = '', ...rest] = reference.replace(/^_player\./, '').split('.');
  const path = course.get(name);
  if (!path) throw new CourseFault(`nothing is called \`${name}\``);
  return [path, ...rest].join('.');
}

function membersOf(owner: { variables?: { name: string }[]; actionGroups?: object }): Set<string> {
  const variables = owner.variables?.map((variable) => variable.name) ?? [];
  const members = [...variables, ...Object.keys(owner.actionGroups ?? {})];
  members.forEach(checkName);
  return new Set(members);
}

/** References would not find it, and nothing would happen in the course. */
export function checkName(name: string): void {
  if (/^\w+$/.test(name)) return;
  throw new CourseFault(`\`${name}\` is no name: take letters from A to Z, digits and "_"`);
}

const isMember = (place: Place, name: string | undefined) =>
  !name || name.startsWith('$') || place.members.has(name.replace('#', ''));

function stepsBetween(from: Place, target: Place): string[] {
  if (from === target) return ['_this'];
  const steps: string[] = [];
  let common = from;
  while (!contains(common, target)) {
    if (!common.parent) throw new CourseFault(`no path leads to \`${target.name}\``);
    common = common.parent;
    steps.push('_parent');
  }
  return [...steps, ...idsBelow(target, common)];
}

function contains(container: Place, place: Place | undefined): boolean {
  return place !== undefined && (place === container || contains(container, place.parent));
}

function idsBelow(place: Place, container: Place): string[] {
  if (place === container || !place.parent) return [];
  return [...idsBelow(place.parent, container), place.id];
}
