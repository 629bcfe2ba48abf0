// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { ActionRecord, SlideObjectRecord } from '../../../../course-data/index.ts';
import type { Variable } from '../../../course/variables/Variable.ts';
import { detection } from '../../../device/detection.ts';
import { openQuiz, questionSlide } from '../../../testing/quizCourse.ts';
import { openScreen } from '../../../testing/screen.tsx';
import { openStage, type Stage, tell } from '../../../testing/stage.ts';
import '../objectViews.ts';

let stage: Stage;

afterEach(() => {
  stage?.close();
  vi.restoreAllMocks();
});

const openField = (record: object, on = {}) => {
  const field = { kind: 'textinput', ...record } as Partial<SlideObjectRecord>;
  stage = openStage({ objects: [{ id: 'field', record: field, on }] });
  return stage.element('field').querySelector('input, textarea') as HTMLInputElement;
};

const write = (field: HTMLInputElement, text: string, isComposing = false) => {
  field.dispatchEvent(new Event('beforeinput', { bubbles: true }));
  field.value = text;
  field.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing }));
};

it('follows its variable, also when that is reset without a word', () => {
  const field = openField({ bindto: '_player.story' });
  const story = stage.presentation.resolvePath('#story') as { resetValue(): void };
  write(field, 'Once');
  expect(stage.object('field').prop('Text')).toBe('Once');
  expect(stage.variable('story')).toBe('');
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(stage.variable('story')).toBe('Once');
  story.resetValue();
  expect(field.value).toBe('');
});

it('shows its own text again when the object is reset', () => {
  const field = openField({});
  write(field, 'Once');
  stage.object('field').resetResume();
  expect(field.value).toBe('');
});

it('keeps the last number and the caret when the next key makes none of it', () => {
  const field = openField({ numeric: true, multiline: true });
  write(field, '-1.5');
  field.setSelectionRange(1, 2);
  write(field, '-x.5');
  expect([field.value, field.selectionStart, field.selectionEnd]).toEqual(['-1.5', 1, 2]);
  expect(field.type).toBe('text');
});

it.each([
  ['1,5', '1.5'],
  ['1.5', ''],
])('where the browser writes %s, "1,5" becomes "%s"', (habit, text) => {
  vi.spyOn(Number.prototype, 'toLocaleString').mockReturnValue(habit);
  const field = openField({ numeric: true });
  write(field, '1,5');
  expect([field.value, stage.object('field').prop('Text') ?? '']).toEqual([text, text]);
});

it.each([
  ['１２', '12'],
  ['じゅう', '5'],
])('leaves %s to the input method until the learner leaves the field', (composed, text) => {
  const field = openField({ numeric: true, bindto: '_player.story' });
  field.focus();
  write(field, '5');
  write(field, composed, true);
  const enter = { key: 'Enter', keyCode: 229, bubbles: true };
  field.dispatchEvent(new KeyboardEvent('keydown', enter));
  // It is drawn anew.
  for (const isEnabled of [false, true]) stage.object('field').prop('Enabled', isEnabled);
  expect([field.value, stage.variable('story')]).toEqual([composed, '']);
  field.blur();
  expect([field.value, stage.object('field').prop('Text')]).toEqual([text, text]);
});

it('takes the focus that was asked for before it was there', async () => {
  const field = openField({}, { onlosefocus: tell('left') });
  stage.object('field').trigger('slideobject:focus');
  await vi.waitFor(() => expect(document.activeElement === field).toBe(true));
  field.blur();
  expect(stage.heard()).toBe('left');
});

it.each([
  [false, 'One line'],
  [true, 'One\nline'],
])('takes a pasted soft line break for a plain one, with many lines: %s', (multiline, text) => {
  const field = openField({ multiline });
  write(field, 'One\vline');
  expect([field.value, stage.object('field').prop('Text')]).toEqual([text, text]);
});

it.each([false, true])('tells the course of the latest text as the page goes', (multiline) => {
  const field = openField({ multiline }, { onlosefocus: tell('left') });
  field.focus();
  dispatchEvent(new Event('pagehide'));
  expect(stage.heard()).toBe('left');
});

it.each([
  ['a phone', false, 'left'],
  ['a desktop, which gives the focus back', true, ''],
])('when the page is hidden on %s', (_, isDesktop, heard) => {
  openField({}, { onlosefocus: tell('left') }).focus();
  vi.spyOn(detection, 'isDesktop', 'get').mockReturnValue(isDesktop);
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  expect(stage.heard()).toBe(heard);
});

it('enters what the learner was writing when the course broke off', async () => {
  const value = { type: 'property', value: '_this.$Text' } as const;
  const enter: ActionRecord = {
    kind: 'adjustvar',
    operator: 'set',
    variable: '_player.story',
    value,
  };
  const field = openField({ bindto: '_player.story' }, { onlosefocus: [enter] });
  write(field, 'Once');
  expect(stage.presentation.resolvePath<Variable>('#story')?.draft).toBe('Once');
  expect(stage.variable('story')).toBe('');
  // The next launch finds the draft as it draws the field.
  await new Promise(requestAnimationFrame);
  expect([field.value, stage.variable('story')]).toEqual(['Once', 'Once']);
});

it('counts as an answer what the learner is writing when the time is up', () => {
  const quizRef = { type: 'string', value: '_player.quiz' } as const;
  const handIn: ActionRecord = { kind: 'eval_all_unanswered', quizRef };
  const events = [{ kind: 'timercomplete', actions: [handIn] }];
  const asked = questionSlide('ask', 1, { type: 'fillin' });
  const record = {
    kind: 'textinput',
    bindto: '_player.scene.ask.choice',
  } as Partial<SlideObjectRecord>;
  const slides = [{ ...asked, objects: [{ id: 'field', record }] }];
  const timers = [{ id: 'limit', duration: 9000, events }];
  const course = openQuiz({ slides, record: { timers } as never }, openScreen);
  write(course.page.querySelector('input') as HTMLInputElement, 'right');
  course.presentation.timers().first()?.executePlayerEvent('timercomplete');
  expect(course.quiz().prop('Score')).toBe(1);
  course.close();
});

it('reports a variable that is not there, and takes text all the same', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const field = openField({ bindto: '_player.nothing' });
  write(field, 'Once');
  expect(stage.object('field').prop('Text')).toBe('Once');
  expect(String(warn.mock.calls)).toContain('finds no variable `_player.nothing`');
});
