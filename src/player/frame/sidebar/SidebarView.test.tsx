// @vitest-environment happy-dom
import { expect, it, onTestFinished } from 'vitest';
import type { ControlLayout, FrameRecord } from '../../../course-data/index.ts';
import { openFramedScreen } from '../../testing/framedScreen.tsx';

/**
 * The base that the other layouts spread, so each names just what it turns on.
 */
const none = { outline: { enabled: false, search: false }, glossary: false, transcript: false };
const layouts: Record<string, Partial<ControlLayout>> = {
  none,
  menu: { ...none, outline: { enabled: true, search: true } },
  glossary: { ...none, glossary: true },
  // It stands in the top bar.
  resources: { ...none, resources: true },
};

const frame = {
  default_layout: 'none',
  layouts: { none: { controllayout: 'none' } },
  controlLayouts: layouts,
  controlOptions: {
    sidebarOptions: {
      sidebarEnabled: true,
      tabs: { sidebar: [{ name: 'outline' }, { name: 'glossary' }, { name: 'transcript' }] },
    },
  },
} as unknown as FrameRecord;

it('can be opened on each slide whose layout has a panel for it, and only there', () => {
  // Each layout gets a slide of the same name, which sets it just before sliding in.
  const course = openFramedScreen({
    slides: Object.keys(layouts).map((name) => ({
      id: name,
      on: { onbeforeslidein: [{ kind: 'set_frame_layout_type', name }] },
    })),
    frame,
  });
  // Registered before the checks, so the course closes even if one fails.
  onTestFinished(course.close);
  // Slides recur after different neighbours, so that a panel left over from the slide before would
  // show up in the list.
  const offers = ['menu', 'glossary', 'none', 'glossary', 'menu', 'resources', 'menu'].map((id) => {
    course.goTo(id);
    const panel = document.querySelector('.area-secondary .panel.active')?.id;
    // The class decides, since an active panel may still be in the document while the sidebar is
    // hidden.
    return document.body.classList.contains('no-sidebar') ? 'nothing' : panel;
  });
  expect(offers).toEqual([
    'panel-outline',
    'panel-glossary',
    'nothing',
    'panel-glossary',
    'panel-outline',
    'nothing',
    'panel-outline',
  ]);
});
