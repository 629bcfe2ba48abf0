/*
 * Checks that a prepared text can be filled again and again as a variable changes. The helpers
 * build a one-span paragraph with runs given by hand and print each filled run with an arrow for
 * its direction. Each test prepares the text once, sets the variable and fills again, so both the
 * first result and later ones are covered.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { FlowDirection, RichTextTemplate } from '../../../course-data/index.ts';
import type { Variable } from '../../course/variables/Variable.ts';
import { openThings, type Thing } from '../../testing/Thing.ts';
import { prepareTemplate } from './richTextTemplate.ts';

let course: Thing;
const setName = (name: string) => (course.variables().get('name') as Variable).value(name);

// A fresh course for each test, so that a name set in one does not reach the next.
beforeEach(() => {
  course = openThings({ variables: [{ name: 'name', type: 'string', value: 'Ada' }] });
});

const run = (idx: number, len: number, flowDirection: FlowDirection = 'leftToRight') => ({
  idx,
  len,
  flowDirection,
});

/**
 * The second paragraph has no runs and must be dropped, which is why stretches expects a single
 * block.
 */
const template = (text: string, ...runs: ReturnType<typeof run>[]): RichTextTemplate => ({
  direction: 'horizontal',
  defaultBlockStyle: { baseSpanStyle: {} },
  blocks: [
    { spans: [{ text }], runs },
    { spans: [{ text: 'without runs' }], runs: [] },
  ],
});

/** The stretches of the only paragraph: "> Ada" runs to the right. */
function stretches(text: ReturnType<typeof prepareTemplate>): string[] {
  const { blocks } = text.fill();
  expect(blocks).toHaveLength(1);
  const whole = blocks[0]?.spans.map((span) => span.text).join('') ?? '';
  return (blocks[0]?.runs ?? []).map(
    ({ idx, len, flowDirection }) =>
      `${flowDirection === 'leftToRight' ? '>' : '<'} ${whole.slice(idx, idx + len)}`,
  );
}

it('finds out which way a value runs, and moves all that follows it', () => {
  // Runs are counted in the written text, with references and escapes: 3 + 14 + 9 characters make
  // the 26 of the first.
  const written = 'Hi %_player.name%, 100^%^ שלום';
  const text = prepareTemplate(template(written, run(0, 26), run(26, 4, 'rightToLeft')), course);
  expect(stretches(text)).toEqual(['> Hi ', '> Ada', '> , 100% ', '< שלום']);
  // The eight characters of this name move the following run from index 6 to 11.
  setName('דוד המלך');
  expect(stretches(text)).toEqual(['> Hi ', '< דוד המלך', '> , 100% ', '< שלום']);
  // An empty value leaves no run of length 0 behind.
  setName('');
  expect(stretches(text)).toEqual(['> Hi ', '> , 100% ', '< שלום']);
});

it('tells of changes, and gives what has not changed as it was', () => {
  const text = prepareTemplate(template('Hi %_player.name%! %_player.name%', run(0, 33)), course);
  const changed = vi.fn();
  const stop = text.addListeners(changed);
  const before = text.fill().blocks[0]?.spans;
  setName('<b>Eve</b>');
  // One call although the name stands twice, because both places share one followed value.
  expect(changed).toHaveBeenCalledTimes(1);
  const after = text.fill().blocks[0]?.spans;
  expect(after?.map(({ text, style }) => [text, style?.fontIsBold])).toEqual([
    ['Hi ', undefined],
    ['Eve', true],
    ['! ', undefined],
    ['Eve', true],
  ]);
  expect([after?.[0], after?.[2]]).toEqual([before?.[0], before?.[2]]);
  stop();
  setName('Ada');
  expect(changed).toHaveBeenCalledTimes(1);
});
