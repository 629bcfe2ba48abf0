// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ControlLayout, FrameRecord } from '../../../course-data/index.ts';
import { appState } from '../../course/appState.ts';
import type { Player } from '../../course/frame/Player.ts';
import type { Presentation } from '../../course/Presentation.ts';
import { playerGlobals } from '../../course/windows/playerGlobals.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { render } from '../../view/view.ts';
import { AppView } from '../AppView.tsx';

afterEach(() => render(null, document.body));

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
  const course = openCourse({
    slides: Object.keys(layouts).map((name) => ({
      id: name,
      on: { onbeforeslidein: [{ kind: 'set_frame_layout_type', name }] },
    })),
    frame,
    openMainWindow: () =>
      render(
        <AppView
          presentation={playerGlobals.presentation as Presentation}
          player={playerGlobals.player as Player}
          state={appState}
          needsOverlay={false}
        />,
        document.body,
      ),
  });
  const offers = ['menu', 'glossary', 'none', 'glossary', 'menu', 'resources', 'menu'].map((id) => {
    course.goTo(id);
    const panel = document.querySelector('.area-secondary .panel.active')?.id;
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
