// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { ControlLayout } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { BaseView } from '../view/BaseView.ts';
import { render } from '../view/view.ts';
import { extendView } from '../view/viewOverride.ts';
import { type AppStateable, appStateable } from './appStateable.ts';

/**
 * Collects what the `logo` handler is given. It is emptied in place before each test, since the
 * handler keeps hold of this very array.
 */
const told: unknown[] = [];

interface Follower extends AppStateable {}

class Follower extends BaseView {
  static {
    extendView(this, {
      displayName: 'Follower',
      mixins: [appStateable],
      stateableValues: {
        next: null,
        outline: null,
        'outline.search': null,
        // With a handler the flag goes here and not into the state, so no `stateable_logo` turns
        // up in the drawn text.
        logo: (isOn: boolean) => told.push(isOn),
      },
      template: ({ state }: BaseView) => <i>{JSON.stringify(state)}</i>,
    });
  }
}

let page: HTMLElement;

const publish = (layout: object, windowId?: string) =>
  pubSub.trigger(events.controlLayout.CHANGED, layout as ControlLayout, windowId);
/**
 * The template prints the whole state as JSON; `isVisible` is taken out because it is no flag of
 * the layout.
 */
const flags = (selector = 'i') => {
  const { isVisible: _, ...state } = JSON.parse(page.querySelector(selector)?.textContent ?? '');
  return state;
};

beforeEach(() => {
  page = document.createElement('div');
  told.length = 0;
  // From the frame's data, before there is any view: meant for no window in particular.
  publish({ next: true, outline: { enabled: false, search: true }, logo: {} });
  const frame = <Follower key="frame" />;
  const box = (
    <div key="box" data-window-id="LightboxWnd">
      <Follower />
    </div>
  );
  render([frame, box], page);
});

afterEach(() => render(null, page));

it('starts with the layout in force, and keeps what the next one leaves out', () => {
  // The object for `outline` counts by its `enabled`, so it is off while `search` inside it is on.
  // The empty object for `logo` has no `enabled` and counts as on, once for each of the two views.
  const start = { stateable_next: true, stateable_outline: false, stateable_search: true };
  expect([flags(), flags('[data-window-id] i')]).toEqual([start, start]);
  expect(told).toEqual([true, true]);
  // 0 is a value and turns the flag off. The other flags are left out, so they stay, and the
  // `logo` handler is not called again.
  publish({ next: 0 }, '_frame');
  expect(flags()).toEqual({ ...start, stateable_next: false });
  expect(told).toHaveLength(2);
});

it('follows the layouts of its own window only', () => {
  publish({ next: false }, 'LightboxWnd');
  expect([flags().stateable_next, flags('[data-window-id] i').stateable_next]).toEqual([
    true,
    false,
  ]);
});
