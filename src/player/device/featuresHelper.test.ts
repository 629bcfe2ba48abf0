import { afterEach, expect, it, vi } from 'vitest';
import { setViewMap, viewClass } from '../view/registry.ts';
import { featureOverrides } from './featureOverrides.ts';
import { featuresHelper } from './featuresHelper.ts';

afterEach(() => vi.unstubAllGlobals());

it('puts the views of a feature in place of others, where the page names the feature', () => {
  const [plain, large] = [class {}, class {}];
  setViewMap({ 'views/player/Timer': plain, 'views/player/Icon': large } as never);
  featureOverrides.largeTimer = { 'views/player/Timer': 'views/player/Icon' };

  // The page has no `globals` yet, so the list of features ends up empty.
  featuresHelper.initialize();
  expect(viewClass('views/player/Timer')).toBe(plain);

  // Split and reversed, this puts `largeTimer` first: the feature named last is asked first.
  vi.stubGlobal('globals', { features: 'unknown,largeTimer' });
  featuresHelper.initialize();
  expect(viewClass('views/player/Timer')).toBe(large);
});
