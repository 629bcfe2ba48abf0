// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { ActionRecord, SlideObjectRecord } from '../../../course-data/index.ts';
import { hideLayer, show, showLayer } from '../../testing/records.ts';
import { openScreen } from '../../testing/screen.tsx';
import { waysBack } from '../../testing/waysBack.ts';
import { displayFrames } from '../../time/displayFrames.ts';

afterEach(() => {
  localStorage.clear();
  vi.unstubAllGlobals();
});

const kept = { resume: true };
const label = { kind: 'expandinglabel', ...kept } as Partial<SlideObjectRecord>;
const slides = [
  {
    ...{ id: 'map', slide: kept, record: kept },
    objects: [{ id: 'found', isShown: false, record: label }],
    layers: [{ id: 'legend', record: kept, objects: [{ id: 'sign', record: label }] }],
  },
  { id: 'end' },
];
const record = { resume: { id: 'course', flashresume: true } as never };

it.each(waysBack)('opens as on the first visit when the learner comes back %s', (_, comeBack) => {
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => displayFrames.request(draw));
  const open = () => openScreen({ slides, record });
  const first = open();
  first.run(show('found'), showLayer('legend'));
  first.frames.play(100);
  first.run(hideLayer('legend'));
  const course = comeBack(first, open);
  course.run(showLayer('legend'));
  course.frames.play(100);
  for (const id of ['found', 'legend.sign']) {
    const objRef = { type: 'string', value: id } as const;
    course.run({ kind: 'object_action', command: 'showcomplete', objRef } as ActionRecord);
    course.frames.play(900);
    expect(course.object(id).prop('Expanded')).toBe(true);
  }
  course.close();
});
