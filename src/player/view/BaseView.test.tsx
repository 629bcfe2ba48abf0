// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { BaseView } from './BaseView.ts';
import { render } from './view.ts';
import { extendView } from './viewOverride.ts';

afterEach(() => void vi.restoreAllMocks());

const fail = () => {
  throw new Error('too weak');
};
/**
 * A plain function and no `BaseView`: its error arises outside `attempt` and reaches the view
 * through `componentDidCatch`.
 */
const Broken = () => fail();

// A failed `template` draws nothing, while a failed `didMount` is only reported, so 'drawn ' stays
// on the page.
it.each([
  ['its drawing', { template: fail }, ''],
  ['one of its steps', { didMount: fail }, 'drawn '],
  ['a part that is no view itself', { template: () => <Broken /> }, ''],
])('leaves the page around it alone when %s fails', async (_, members, left) => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  class Weak extends BaseView {
    static {
      extendView(this, { displayName: 'Weak', template: () => <i>drawn </i>, ...members });
    }
  }
  const page = document.createElement('div');
  const draw = () => render([<Weak key="weak" />, <b key="next">next</b>], page);
  draw();
  // Pending microtasks run before the page is drawn a second time.
  await null;
  draw();
  expect(page.textContent).toBe(`${left}next`);
  expect(warn).toHaveBeenCalledWith(expect.stringMatching(/^Weak::\w+ - .*too weak/));
});
