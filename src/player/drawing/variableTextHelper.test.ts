/*
 * Checks how texts with references such as `%_player.score%` are parsed, shown and watched. Three
 * variables are opened anew before each test, and a template is parsed inside the test because
 * parsing looks its references up at once.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Variable } from '../course/variables/Variable.ts';
import { openThings, Thing } from '../testing/Thing.ts';
import { parseTemplate, splitTemplateOnTokens } from './variableTextHelper.ts';

let course: Thing;
const variable = (name: string): Variable => course.variables().get(name) as Variable;

beforeEach(() => {
  course = openThings({
    variables: [
      { name: 'score', type: 'number', value: 12.3456 },
      { name: 'learner', type: 'string', value: 'Ada' },
      { name: 'isDone', type: 'boolean', value: false },
    ],
  });
});

it.each([
  ['%_player.score% points', '12.35 points'],
  ['%_player.learner%, done: %_player.isDone%', 'Ada, done: false'],
  ['%_player.nobody% stays', '%_player.nobody% stays'],
  ['100^%^ of ^^', '100% of ^'],
  ['half % of a reference %', 'half % of a reference %'],
  // Blanks go before a line break, not at the end.
  ['a  \n%_player.learner% \n \nb  ', 'a\nAda\n\nb  '],
  ['as it stands  \nwithout references', 'as it stands  \nwithout references'],
  [undefined, ''],
])('shows %j as %j', (template, text) => {
  // The score of 12.3456 is rounded to two places and shows as 12.35. A text without references
  // skips the clean-up of blanks before a break, and an undefined one gives an empty string.
  expect(parseTemplate(template).updateString()).toBe(text);
});

it('tells once of a change, however often the variable is named, until it is stopped', () => {
  const template = parseTemplate('%_player.score% and again %_player.score%');
  const changed = vi.fn();
  const stop = template.addListeners(undefined, changed);
  variable('score').value(2.5);
  expect(template.updateString()).toBe('2.5 and again 2.5');
  // References are kept by their written text, so both places share one reference and one
  // listener.
  expect(changed).toHaveBeenCalledTimes(1);
  // A reset says nothing of a change, yet texts follow.
  variable('score').resetValue();
  expect(changed).toHaveBeenCalledTimes(2);
  stop();
  variable('score').value(7);
  expect(changed).toHaveBeenCalledTimes(2);
});

it('shows and follows a property of whichever object the text belongs to', () => {
  const template = parseTemplate('%_this.$Text%');
  const [first, second] = ['one', 'two'].map((text) => {
    const thing = new Thing({ id: text });
    thing.prop('Text', text);
    return thing;
  }) as [Thing, Thing];
  // The template was parsed without a context. The `.$` in the path makes it a reference all the
  // same, and each reading resolves it from the thing handed in.
  expect([first, second].map((thing) => template.updateString(thing))).toEqual(['one', 'two']);

  const changed = vi.fn();
  template.addListeners(first, changed);
  second.prop('Text', 'three');
  expect(changed).not.toHaveBeenCalled();
  first.prop('Text', 'four');
  expect(changed).toHaveBeenCalledTimes(1);
});

it('writes values for the place where they go', () => {
  variable('learner').value('<b>');
  const template = parseTemplate('<i>%_player.learner%</i>');
  // The encoder gets the value alone, so the `<i>` of the template stays in lower case.
  expect(template.updateString(undefined, (value) => value.toUpperCase())).toBe('<i><B></i>');
});

it('cuts a text at its references', () => {
  // The split leaves empty strings before `%a%` and between the two references, which are filtered
  // out.
  expect(splitTemplateOnTokens('%a%%b% c')).toEqual(['%a%', '%b%', ' c']);
});
