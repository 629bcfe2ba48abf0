/*
 * Puts a plain list of faces in place of the browser's and checks that loading settles although
 * one face fails and another is missing. Warnings are caught to be compared.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Model } from '../base/Model.ts';
import { fontManager } from './fontManager.ts';

afterEach(() => vi.unstubAllGlobals());

it('waits for every face of the course and goes on without those that fail', async () => {
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const face = (family: string, load: Promise<unknown>) => ({ family, load: () => load });
  const fonts = [
    face('"Open Sans"', Promise.resolve()),
    face('Broken', Promise.reject('is broken')),
  ];
  vi.stubGlobal('document', { fonts });

  const course = new Model({ fontLib: ['Open Sans', 'Broken', 'Lost'].map((name) => ({ name })) });
  const settled = fontManager.loadFonts(course);
  expect(settled.state()).toBe('pending');
  await vi.waitFor(() => expect(settled.state()).toBe('resolved'));
  // "Lost" has no face and is rejected at once, while "Broken" fails only when its promise
  // settles, so its warning comes second.
  expect(warned.mock.calls.flat()).toEqual([
    'fontHelper::loadFonts - Could not resolve font "Lost"',
    'fontHelper::loadFonts - is broken',
  ]);
  expect(fontManager.loadFonts(new Model()).state()).toBe('resolved');
});
