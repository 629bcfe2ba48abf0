// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SlideObjectRecord } from '../../../../course-data/index.ts';
import { openStage, type Stage } from '../../../testing/stage.ts';
import '../objectViews.ts';

let stage: Stage;

const part = (id: string, kind: 'dragitem' | 'droparea') => ({
  id,
  record: { kind, style: 'matching', connectdata: id } as Partial<SlideObjectRecord>,
});

/** Where each lies on the page. */
const PLACES: Record<string, number> = { ship: 0, bay: 200, cove: 400 };

beforeEach(async () => {
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    if (this.matches('.slide')) return new DOMRect(0, 0, 1280, 720);
    const { modelId = '' } = this.closest<HTMLElement>('[data-model-id]')?.dataset ?? {};
    return new DOMRect(PLACES[modelId], 0, 100, 40);
  });
  const areas = [part('bay', 'droparea'), part('cove', 'droparea')];
  stage = openStage({ objects: [part('ship', 'dragitem'), ...areas] });
  await new Promise(requestAnimationFrame);
});

afterEach(() => {
  stage.close();
  vi.restoreAllMocks();
});

function dragShip(x: number): void {
  const mouse = (place: EventTarget, type: string, pageX: number) =>
    place.dispatchEvent(
      Object.assign(new MouseEvent(type, { bubbles: true }), { pageX, pageY: 0 }),
    );
  mouse(stage.element('ship'), 'mousedown', 0);
  mouse(document, 'mousemove', x);
  mouse(document, 'mouseup', x);
}

it('answers with what lies on it, and with nothing once that lies elsewhere', () => {
  const answers = () => ['bay', 'cove'].map((id) => stage.object(id).prop('DragConnectData'));
  dragShip(200);
  expect(answers()).toEqual(['ship', '']);
  dragShip(400);
  expect(answers()).toEqual(['', 'ship']);
});
