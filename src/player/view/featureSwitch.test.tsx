// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { featureOverrides } from '../device/featureOverrides.ts';
import { featuresHelper } from '../device/featuresHelper.ts';
import { BaseView } from './BaseView.ts';
import { render } from './view.ts';
import { extendView } from './viewOverride.ts';

class TimerView extends BaseView {
  static {
    extendView(this, { displayName: 'Timer', template: () => <i>small</i> });
  }
}

class LargeTimerView extends TimerView {
  static {
    extendView(this, { template: () => <b>large</b> });
  }
}

// The stubbed globals go first, so that `initialize` then reads a page without them and no later
// test starts with the feature on.
afterEach(() => {
  vi.unstubAllGlobals();
  featuresHelper.initialize();
});

it('draws the views of a feature in place of others, where the page names the feature', () => {
  // The map leads from the view that the markup names to the one drawn in its place.
  featureOverrides.largeTimer = new Map([[TimerView, LargeTimerView]]);
  const page = document.createElement('div');
  // Features are read anew before each drawing, since the page's globals change between the two.
  const draw = () => {
    featuresHelper.initialize();
    render(<TimerView />, page);
    return page.textContent;
  };
  expect(draw()).toBe('small');
  // The unknown name stands first, which also shows that it does not stop the next one from being
  // found.
  vi.stubGlobal('globals', { features: 'unknown,largeTimer' });
  expect(draw()).toBe('large');
});
