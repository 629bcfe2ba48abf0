// @vitest-environment happy-dom
import { expect, it, onTestFinished } from 'vitest';
import { openScreen } from '../../testing/screen.tsx';

// Opening counts as a change of currentSlide in didUpdate, which focuses the view's element; its
// label is the slide's title.
it('takes the focus as its slide comes, so that screen readers follow', () => {
  const course = openScreen({ slides: [{ id: 'deck' }, { id: 'map' }], windows: ['LightboxWnd'] });
  onTestFinished(course.close);
  course.goTo('map', 'LightboxWnd');
  expect(document.activeElement?.getAttribute('aria-label')).toBe('map');
});
