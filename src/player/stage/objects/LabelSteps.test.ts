/*
 * Drives LabelSteps without a view, with frames played by hand and a label that is just a few
 * variables. Each test sends commands, lets time pass and compares the progress, the expanded flag
 * and the events heard. A step lasts 300 milliseconds, so a pass of 350 ends one and a pass of 700
 * ends two.
 */
import { beforeEach, expect, it } from 'vitest';
import { type ManualFrames, manualFrames } from '../../testing/manualFrames.ts';
import { LabelSteps } from './LabelSteps.ts';

let frames: ManualFrames;
let heard: string[];
let isExpanded: boolean;
let steps: LabelSteps;

function open(isTouched = false): void {
  frames = manualFrames();
  heard = [];
  isExpanded = false;
  steps = new LabelSteps({
    isTouched: () => isTouched,
    isExpanded: () => isExpanded,
    setExpanded(value) {
      isExpanded = value;
    },
    draw() {},
    tell: (event) => heard.push(event),
  });
  // Commands wait for this, as they do for the first showing of a real label.
  steps.prepared.resolve();
}

/** Time for one step, unless it is given. */
const pass = (milliseconds = 350) => frames.play(milliseconds);

const out = () => [steps.progress.title, steps.progress.content];

beforeEach(() => open());

it('brings out its title and then its content, and takes them back the other way round', () => {
  steps.command('showcomplete');
  pass();
  // The 50 milliseconds left over may already have moved the content, so its exact value is left
  // open.
  expect([out(), isExpanded]).toEqual([[1, expect.any(Number)], false]);
  pass();
  expect([out(), isExpanded]).toEqual([[1, 1], true]);
  steps.command('hidecomplete');
  // Without a finger the flag falls as soon as the content starts to go back.
  expect(isExpanded).toBe(false);
  pass();
  expect(out()[1]).toBe(0);
  pass();
  expect(out()).toEqual([0, 0]);
  expect(heard).toEqual(['contentin', 'contentincomplete', 'contentout', 'contentoutcomplete']);
});

it('hears what a restless pointer says once, but toggles every time', () => {
  steps.command('showtitle');
  steps.command('showtitle');
  pass();
  expect(out()).toEqual([1, 0]);
  // A repeated showtitle is dropped, but togglecontent is exempt from that check.
  for (const content of [1, 0, 1]) {
    steps.command('togglecontent');
    pass();
    expect(out()).toEqual([1, content]);
  }
});

it('goes back before its content has come, when it is told so', () => {
  steps.command('showcomplete');
  pass(100);
  // Does nothing, since the content is already due after the title.
  steps.command('togglecontent');
  steps.command('hidecomplete');
  pass(700);
  // The content never started, so there are no events to hear.
  expect([out(), heard]).toEqual([[0, 0], []]);
});

it('goes back when the learner is elsewhere, and comes again when it is asked again', () => {
  steps.command('showcomplete');
  pass(700);
  // As a seek leaves it.
  isExpanded = false;
  // The content is still fully out although the flag is false, so it must go back before the
  // title. The last command is forgotten too, or the second showcomplete would be dropped as a
  // repeat.
  steps.hideComplete();
  pass(700);
  expect(out()).toEqual([0, 0]);
  steps.command('showcomplete');
  pass(700);
  expect([out(), isExpanded]).toEqual([[1, 1], true]);
});

it('stays open under a finger that leaves the marker', () => {
  open(true);
  steps.command('togglecontent', 'onrelease');
  // Ignored, because the last command was the finger's own toggle.
  steps.command('hidecomplete', 'onrollout');
  pass(700);
  expect(isExpanded).toBe(true);
  steps.command('togglecontent', 'onrelease');
  // Under a finger the flag stays true until the content has gone back completely.
  expect(isExpanded).toBe(true);
  pass(700);
  expect([out(), isExpanded]).toEqual([[0, 0], false]);
});
