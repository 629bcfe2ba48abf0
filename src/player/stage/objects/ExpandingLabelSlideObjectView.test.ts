// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { ActionRecord, SlideObjectRecord } from '../../../course-data/index.ts';
import { hideLayer, show, showLayer } from '../../testing/records.ts';
import { openScreen } from '../../testing/screen.tsx';
import { openStage, tell } from '../../testing/stage.ts';
import { waysBack } from '../../testing/waysBack.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { BaseView } from '../../view/BaseView.ts';

// The course state kept in localStorage and the stubbed animation frames would otherwise carry
// over into the next test.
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

// The first visit shows both labels without expanding them. After the return each must still obey
// showcomplete, which waits until its view has been shown.
it.each(waysBack)('opens as on the first visit when the learner comes back %s', (_, comeBack) => {
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => displayFrames.request(draw));
  const open = () => openScreen({ slides, record });
  const first = open();
  first.run(show('found'), showLayer('legend'));
  first.frames.play(100);
  // The layer is hidden before the learner leaves, so the label in it has to be shown anew
  // afterwards.
  first.run(hideLayer('legend'));
  const course = comeBack(first, open);
  course.run(showLayer('legend'));
  course.frames.play(100);
  for (const id of ['found', 'legend.sign']) {
    const objRef = { type: 'string', value: id } as const;
    course.run({ kind: 'object_action', command: 'showcomplete', objRef } as ActionRecord);
    // Two steps of 0.3 seconds take 600 milliseconds, so 900 outlasts them both.
    course.frames.play(900);
    expect(course.object(id).prop('Expanded')).toBe(true);
  }
  course.close();
});

it('comes out by a key on its marker, which does all else that a press does there', () => {
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => displayFrames.request(draw));
  const objRef = { type: 'string', value: 'label' } as const;
  const toggle = { kind: 'object_action', command: 'togglecontent', objRef } as ActionRecord;
  const events = [{ kind: 'onrelease', actions: tell('button') }];
  const objects = [
    { kind: 'button', id: 'marker' },
    { ...label, id: 'label', objects: [{ kind: 'button', id: 'button', events }] },
  ];
  // The toggle is what a pointer's press needs. A key has toggled the label by itself before these
  // actions run, so the label must ignore it here and only the telling may count.
  const on = { onrelease: [toggle, ...tell('marker')] };
  const record = { kind: 'stategroup', objects } as unknown as SlideObjectRecord;
  const stage = openStage({ objects: [{ id: 'place', on, record }] });
  const [marker, bubble, button] = ['place.marker', 'place.label', 'place.label.button'];
  stage.run(show(marker), show(bubble), show(button));
  stage.frames.play(100);
  // Gives all that has been heard since the stage opened, not just the last press, along with the
  // state of the label.
  const press = (id: string) => {
    const view = stage.object(id).currView as BaseView;
    expect(view.onActionKey(view, true)).toBe(true);
    stage.frames.play(900);
    return [stage.heard(), stage.object(bubble).prop('Expanded')];
  };
  expect(press(marker)).toEqual(['marker', true]);
  // A key on the bubble itself is taken but changes nothing.
  expect(press(bubble)).toEqual(['marker', true]);
  expect(press(button)).toEqual(['marker button', true]);
  // The second press on the marker takes the label back, and its other action still runs once.
  expect(press(marker)).toEqual(['marker button marker', false]);
  // In a disabled group the key is still taken, but it neither toggles nor tells.
  stage.object('place').prop('Enabled', false);
  expect(press(marker)).toEqual(['marker button marker', false]);
  stage.close();
});
