// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { TextLibItem } from '../../course/variables/TextLibItem.ts';
import type { Variable } from '../../course/variables/Variable.ts';
import { openThings } from '../../testing/Thing.ts';
import { drawRichVariableText } from './richVariableText.ts';
import { ruler } from './ruler.ts';

const onLink = vi.fn();

/** Two lines with one link over both, and a number that changes in the first. */
function drawText(): Element {
  // The number's reference and the space after it take 16 characters and the link 7, which makes
  // the run's 23.
  const spans = [
    { text: '%_player.miles% ' },
    { text: 'one two', style: { linkId: 'sea', backgroundColor: '#eee' } },
  ];
  const item = new TextLibItem({
    type: 'richvartext',
    width: 60,
    height: 100,
    linkdata: [{ id: 'sea', fill: { colors: [{ rgb: '0xFFE9B8' }] } }],
    vartext: {
      direction: 'horizontal',
      defaultBlockStyle: { baseSpanStyle: { fontSize: 10, ascent: 8, descent: 2 } },
      blocks: [{ spans, runs: [{ idx: 0, len: 23, flowDirection: 'leftToRight' }] }],
    },
  } as never);
  const place = { originX: 0, originY: 0, rotDeg: 0, hasShadow: false };
  // The endings list must exist, because drawing adds the function that stops listening to it.
  return drawRichVariableText(item, place, { onLink, endings: [] } as never);
}

beforeEach(() => {
  // Every character is 10 wide, so a width of 60 holds "1 one " and pushes "two" to the second
  // line.
  vi.spyOn(ruler, 'measure').mockImplementation(
    (text, _style, start = 0, end = text.length) => (end - start) * 10,
  );
});

it('keeps a link under the finger, and lit, while the words beside it change', () => {
  // The variable has to be there first, because drawing fills in the text at once.
  const course = openThings({ variables: [{ name: 'miles', type: 'number', value: 1 }] });
  const text = drawText();
  const [first, second] = text.querySelectorAll('.link-hit-area');
  const lines = () => [...(text.firstElementChild?.children ?? [])];
  const [, last] = lines();
  const opacities = () =>
    [...text.querySelectorAll('.link-highlight-area')].map((area) => area.getAttribute('opacity'));
  // The event must bubble, since the listener sits on the group around all areas. Pointing at one
  // part lights both.
  second?.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
  expect(opacities()).toEqual(['1', '1']);

  (course.variables().get('miles') as Variable).value(2);
  expect(lines().map((line) => line.textContent)).toEqual(['2 one ', 'two']);
  // Compared by identity: the second line must be the same element, not an equal one drawn anew.
  expect(lines()[1]).toBe(last);
  expect([...text.querySelectorAll('.link-hit-area')]).toEqual([first, second]);
  // The new first line starts with its highlight at opacity 0, so this shows that the link was lit
  // again.
  expect(opacities()).toEqual(['1', '1']);

  // Without cancelable, preventDefault would have no effect and defaultPrevented would stay false.
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  first?.dispatchEvent(click);
  expect([onLink.mock.calls, click.defaultPrevented]).toEqual([[['textHit', 'sea']], true]);
});
