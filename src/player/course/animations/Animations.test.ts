/*
 * Checks that asking a base layer for an animation it lacks warns with the slide's name,
 * `scene.pier`.
 */
import { expect, it, vi } from 'vitest';
import { openCourse } from '../../testing/openCourse.ts';

it('names the slide whose animation is missing', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const course = openCourse({ slides: [{ id: 'pier' }] });
  course.slide().getBaseLayer().animations().named('Curtain');
  expect(String(warn.mock.calls)).toContain('no animation `Curtain` on `scene.pier`');
});
