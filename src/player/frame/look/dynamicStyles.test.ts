// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { scaler } from '../../view/scaler.ts';
import { updateStyles } from './dynamicStyles.ts';

/**
 * updateStyles appends its sheet straight to the body, so direct children are enough to find it.
 */
const sheets = () => [...document.querySelectorAll('body > style')].map((each) => each.textContent);

it('gives the frame the sizes of a scale, and only of the last one', () => {
  const isShowAll = vi.spyOn(scaler, 'isShowAll').mockReturnValue(true);
  updateStyles(1);
  // 11.5 becomes 12, because top is among the properties kept to whole pixels.
  expect(sheets()[0]).toContain('.circle-progress { top: 12px }');
  updateStyles(0.4);
  // -1 times 0.4 rounds to negative zero, which a template string writes as a plain 0.
  expect(sheets()[0]).toContain('.topmenu-item { margin-right: 0px }');
  updateStyles(0.5);
  const [text, ...others] = sheets();
  expect(others).toEqual([]);
  for (const rule of [
    '.offscreen { max-width: 500px; top: 0px; left: -4999px }',
    'body { font-size: 0.65rem }',
    '.is-desktop .btn { height: 15px; line-height: 14px; min-width: 15px;',
    'border-radius: 3.5px }',
    '.is-desktop .outline-list li li li a { padding-left: 23px }',
    '{ .slider-bar input[type="range"] { bottom: 11.5px !important; height: 11px } }',
  ]) {
    expect(text).toContain(rule);
  }
  // Now the call returns before it removes anything, so the sheet of scale 0.5 stays.
  isShowAll.mockReturnValue(false);
  updateStyles(1);
  expect(sheets()).toEqual([text]);
});
