/*
 * Checks which open layers the keyboard can reach when several are modal, first with all open and
 * then with the upper modal one closing.
 */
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
  const layersOfSlide = slide.slideLayers();
  const inReach = () =>
    layersOfSlide.filter((layer) => !isUnderModalLayer(layer, slide)).map(({ id }) => id);
  // The highest modal layer stands at index 3, so indexes 0 to 2 are covered.
  expect(inReach()).toEqual(['secondModal', 'top']);
  // It fades out.
  Object.assign(layersOfSlide.get('secondModal') as object, { isOpen: false });
  // Still among the active layers but no longer open, it stops covering others; modal at index 1
  // now hides only low.
  expect(inReach()).toEqual(['modal', 'between', 'secondModal', 'top']);
});
