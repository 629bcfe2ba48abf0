// @vitest-environment happy-dom
import { expect, it, onTestFinished } from 'vitest';
import type { FrameRecord } from '../../../../course-data/index.ts';
import { openFramedScreen } from '../../../testing/framedScreen.tsx';

const link = (id: string) => ({ kind: 'slidelink', slideid: `scene.${id}`, displaytext: id });

const frame = {
  controlLayouts: { menu: { outline: { enabled: true } } },
  controlOptions: {
    sidebarOptions: { sidebarEnabled: true, tabs: { sidebar: [{ name: 'outline' }] } },
    menuOptions: { flow: 'free' },
  },
  navData: { outline: { links: [link('deck'), link('sea')] } },
} as unknown as FrameRecord;

it('leads on until a slide holds the learner', () => {
  const layout = { kind: 'set_frame_layout_type', name: 'menu' } as const;
  const slides = [
    { id: 'deck', on: { onbeforeslidein: [layout] } },
    { id: 'sea', slide: { slideLock: true } },
  ];
  // The layout that deck sets before it slides in turns the outline on, so there are entries to
  // click.
  const course = openFramedScreen({ slides, frame });
  onTestFinished(course.close);
  // The first click leads to sea. Its slideLock then ends the second click in onClick before a
  // slide is asked for, so the course stays at sea. Each entry is found by the end of its href.
  const places = ['sea', 'deck'].map((id) => {
    course.page.querySelector<HTMLElement>(`[href$=".${id}"]`)?.click();
    course.frames.next();
    return course.slide().id;
  });
  expect(places).toEqual(['sea', 'sea']);
});
