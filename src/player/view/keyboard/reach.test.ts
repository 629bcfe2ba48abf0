import { expect, it } from 'vitest';
import { openCourse } from '../../testing/openCourse.ts';
import { showLayer } from '../../testing/records.ts';
import { isUnderModalLayer } from './reach.ts';

it('keeps the keyboard out of all that lies below the highest modal layer', () => {
  const names = ['low', 'modal', 'between', 'secondModal', 'top'];
  const layers = names.map((id) => ({ id, record: { modal: id.toLowerCase().endsWith('modal') } }));
  const slide = openCourse({
    slides: [{ id: 'a', layers, on: { onhostevent: names.map(showLayer) } }],
  }).slide();
  slide.executePlayerEvent('onhostevent');
  const inReach = [...slide.slideLayers()].filter((layer) => !isUnderModalLayer(layer, slide));
  expect(inReach.map(({ id }) => id)).toEqual(['secondModal', 'top']);
});
