/*
 * Checks how a course's triggers are found, ordered, handed data and stopped, on a small course
 * built from plain records. The actions append letters to one string variable, so its final text
 * shows which triggers ran and in what order. Triggers on variables and properties hear nothing
 * until `setVarAndPropListeners` has run, so those tests call it before they change anything. A
 * property trigger also waits for a display frame, which the tests advance by hand.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { anyName } from '../../base/Observable.ts';
import { manualFrames } from '../../testing/manualFrames.ts';
import { addTo } from '../../testing/records.ts';
import { openThings, type Thing, type ThingData } from '../../testing/Thing.ts';
import type { EventData } from './eventable.ts';

/** Writes a letter into the course's story. */
const tell = (words: string) => [addTo('_player.story', words)];

function open(data: ThingData): { course: Thing; story(): unknown } {
  const course = openThings({
    ...data,
    variables: [
      { name: 'story', type: 'string', value: '' },
      { name: 'score', type: 'number', value: 0 },
    ],
  });
  // The story is read anew at each call, so one test can look at it before and after a step.
  return { course, story: () => course.variables().get('story')?.value() };
}

const frames = manualFrames();
beforeEach(() => {
  // Silent, but the calls are still recorded, and some tests below inspect them.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => void vi.restoreAllMocks());

describe('a trigger', () => {
  it('is found by its kind and by either event name, and runs once', () => {
    const { course, story } = open({
      events: [
        { kind: 'onhostevent', eventname: 'win', actions: tell('c') },
        { kind: 'onhostevent', eventName: 'win', actions: tell('b') },
        { kind: 'win', eventName: 'win', actions: tell('a') },
        { kind: 'win' },
        { kind: 'lose', actions: tell('x') },
      ],
    });
    expect(course.hasEvent('lose')).toBe(true);
    expect(course.hasEvent('draw')).toBe(false);
    course.executePlayerEvent('win');
    // The letters come in the reverse of the list's order. The record for `a` matches by its kind
    // and by its event name; running once for each would write a second `a`.
    expect(story()).toBe('abc');
  });

  it('leaves in the data of its caller what its actions say', () => {
    const { course } = open({
      events: [{ kind: 'onbeforeslidejump', actions: [{ kind: 'cancel_event' }] }],
    });
    const data: EventData = {};
    course.executePlayerEvent('onbeforeslidejump', data);
    expect(data).toMatchObject({ cancel: true, context: course, eventType: 'onbeforeslidejump' });
  });

  it('does not run with data that are no record', () => {
    const { course, story } = open({ events: [{ kind: 'win', actions: tell('a') }] });
    course.executePlayerEvent('win', 'now' as never);
    expect(story()).toBe('');
    expect(console.warn).toHaveBeenCalledWith(
      expect.stringContaining('data supplied must be an object'),
    );
  });
});

describe('a trigger on a variable', () => {
  const onScore = (value: string, priority?: number) => ({
    kind: 'onvarchanged',
    varname: '_player.score',
    priority,
    actions: tell(value),
  });

  it('runs by priority, and equal ones from the last to the first', () => {
    const { course, story } = open({
      events: [onScore('a', 1), onScore('b', 5), onScore('c', 5), onScore('d')],
    });
    course.setVarAndPropListeners();
    course.variables().get('score')?.changeValue(1);
    // Ascending by priority gives d (none counts as 0), a (1), b (5), c (5). Reversing that puts c
    // before b and d at the end.
    expect(story()).toBe('cbad');
  });

  it('ends when it is removed, also beside one whose variable is missing', () => {
    const missing = { ...onScore('x'), varname: '_player.nowhere' };
    const { course, story } = open({ events: [onScore('a', 2), onScore('b', 1), missing] });
    // The removals come in the order of priority: a (2), b (1), then the missing one, which counts
    // as 0 and has no `watched`.
    const [first, , last] = course.setVarAndPropListeners();
    for (const removal of [first, last]) {
      removal?.model.stopListening(removal.watched, anyName(removal.event), removal.callback);
    }
    course.variables().get('score')?.changeValue(1);
    // Removing the listener without a `watched` must not take b's along; each has a callback of
    // its own.
    expect(story()).toBe('b');
  });

  it('that changes its own variable without end is stopped', () => {
    const count = addTo('_player.score', 1);
    const { course, story } = open({
      events: [
        { ...onScore(''), actions: [count] },
        { kind: 'win', actions: [count, ...tell('on')] },
      ],
    });
    course.setVarAndPropListeners();
    course.executePlayerEvent('win');
    // The loop is cut off inside the first action, and the actions after it in `win` still run.
    expect(story()).toBe('on');
    expect(console.warn).toHaveBeenCalledOnce();
  });
});

it('a trigger on a property hears what has changed by the next frame', () => {
  const { course, story } = open({
    objects: [{ id: 'lamp' }],
    events: [
      { kind: 'onpropchanged', objRef: 'nowhere', propname: 'OnStage', actions: tell('x') },
      { kind: 'onpropchanged', objRef: 'lamp', propname: 'OnStage', actions: tell('!') },
    ],
  });
  course.setVarAndPropListeners();
  const lamp = course.find('lamp');
  // Both changes fall before the frame. By then the value equals the one last seen, so nothing
  // fires.
  lamp.prop('OnStage', true).prop('OnStage', false);
  frames.next();
  expect(story()).toBe('');
  lamp.prop('OnStage', true);
  expect(story()).toBe('');
  frames.next();
  expect(story()).toBe('!');
});
