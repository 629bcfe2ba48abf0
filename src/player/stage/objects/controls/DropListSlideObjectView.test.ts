// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import type { SlideObjectRecord } from '../../../../course-data/index.ts';
import { hide } from '../../../testing/records.ts';
import { openStage } from '../../../testing/stage.ts';
import '../objectViews.ts';

beforeEach(() => {
  document.body.innerHTML =
    '<div id="presentation"></div><div id="app-top-container"></div><div id="app-top-overlay"></div>';
});

const item = (itemdata: string) => ({
  itemdata,
  textdata: { type: 'vartext' as const, vartext: '', altText: itemdata },
});

const openList = (record: Partial<SlideObjectRecord> = {}) => {
  const list = { kind: 'droplist', data: { itemlist: [item('red'), item('green')] }, ...record };
  const stage = openStage({ objects: [{ id: 'list', record: list as SlideObjectRecord }] });
  const top = document.getElementById('app-top-container') as HTMLElement;
  return { ...stage, top, box: () => document.querySelector('.drop-list-top') as Element };
};

const press = (element: Element, ...types: string[]) => {
  for (const type of types) element.dispatchEvent(new MouseEvent(type, { bubbles: true }));
};

it('goes back to the slide when the object is hidden while the list is open', () => {
  const stage = openList();
  press(stage.box(), 'mousedown', 'mouseup');
  expect(stage.top.children).toHaveLength(1);
  stage.object('list').hide(hide('list') as never, { context: stage.object('list') });
  expect(stage.top.children).toHaveLength(0);
  stage.close();
});

it('takes its slide along when that is left', () => {
  const stage = openList();
  press(stage.box(), 'mousedown', 'mouseup');
  stage.close();
  expect(stage.top.children).toHaveLength(0);
  expect(document.getElementById('app-top-overlay')?.style.display).toBe('');
});

it('has written the entry when its number changes', () => {
  const stage = openList();
  const { playerProps } = stage.object('list');
  const seen: unknown[] = [];
  playerProps.on('change:SelectedItemIndex', () => seen.push(playerProps.get('SelectedItemData')));
  press(stage.box(), 'mousedown', 'mouseup');
  press(document.querySelectorAll('.drop-list-item')[1] as Element, 'mousedown', 'mouseup');
  expect(seen).toEqual(['green']);
  stage.close();
});

it('stays closed while it is disabled, and usable without entries', () => {
  const stage = openList({ data: {} });
  stage.object('list').prop('Enabled', false);
  press(stage.box(), 'mousedown', 'mouseup');
  expect(stage.top.children).toHaveLength(0);
  stage.object('list').prop('Enabled', true);
  press(stage.box(), 'mousedown', 'mouseup');
  expect(stage.top.children).toHaveLength(1);
  stage.close();
});
