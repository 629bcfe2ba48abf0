// @vitest-environment happy-dom

import { beforeEach, expect, it, vi } from 'vitest';
import type { PathLibrary } from '../../course-data/index.ts';
import { TextLib } from '../course/TextLib.ts';
import { dataVersioner } from '../device/dataVersioner.ts';
import { Assets } from '../media/Assets.ts';
import { assetManager } from '../media/assetManager.ts';
import { Component, h, render } from '../view/view.ts';
import type { NodeConfig } from './nodeConfig.ts';
import { svgManager } from './svgManager.ts';

const bounds = { fullX: 0, fullY: 0, fullWidth: 30, fullHeight: 40, strokewidth: 0 };
const imagelib = (...names: string[]) =>
  names.map((assetId, place) => ({ kind: 'imagedata', id: `0${place + 1}`, assetId })) as never;

class Text extends Component {
  override render() {
    return null;
  }
}

interface Additions {
  imagelib?: never;
  textLib?: TextLib;
  commandsetId?: number;
}

/** Puts a drawing on the page; gives the view's references and the box around the drawing. */
function draw(children: NodeConfig['children'], additions: Additions = {}) {
  svgManager.set('Lib', { 'commandset-0': { nodeType: 'g', children } } as PathLibrary);
  const refs: Record<string, unknown> = {};
  const nodeViews = { vectorText: Text, variableText: Text };
  const view = { props: { winScale: 1 }, refs, nodeViews };
  const page = document.createElement('div');
  const drawing = { libId: 'Lib', commandsetId: 0, bounds, ...additions };
  const redraw = () => render(h('div', null, svgManager.getSvgNode(drawing, view)), page);
  redraw();
  const find = (selector: string) => page.querySelector(selector) as Element;
  return { find, refs: view.refs, redraw, box: page.firstElementChild?.firstElementChild };
}

const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});

beforeEach(() => {
  warned.mockClear();
  const asset = (id: string, url: string, more = {}) => ({ id, url, width: 8, height: 6, ...more });
  assetManager.initialize(
    new Assets([
      asset('photo', 'photo.png', { mobiledx: 2 }),
      asset('wave', 'wave.gif', { imageType: 'animatedgif' }),
      asset('film', 'film.swf'),
    ]),
  );
});

it.each([
  ['', 'paths.js'],
  ['?svgfilename=paths-2.b', 'paths-2.b.js'],
  ['?svgfilename=../../elsewhere', 'paths.js'],
  ['?svgfilename=paths..b', 'paths.js'],
])('reads the library of the page at "%s" from %s', (query, file) => {
  history.replaceState(null, '', `/course/${query}`);
  expect((svgManager.url as () => string)()).toBe(`/html5/data/js/${file}`);
});

it('gives each copy of a drawing references of its own, by whole ids', () => {
  const shapes = () => [
    { nodeType: 'linearGradient', id: 'path-2' },
    { nodeType: 'linearGradient', id: 'path-20' },
    { nodeType: 'path', fill: 'url(#path-20)', style: { stroke: 'url(#path-2)' } },
    { nodeType: 'use', 'xlink:href': '#path-2', 'data-original-image': 'path-2' },
  ];
  const { find } = draw(shapes());
  const [short, long] = ['linearGradient', 'linearGradient + linearGradient'].map(
    (at) => find(at).id,
  );
  expect(
    new Set([short, long, 'path-2', 'path-20', draw(shapes()).find('linearGradient').id]).size,
  ).toBe(5);
  expect(find('path').getAttribute('fill')).toBe(`url(#${long})`);
  expect(find('path').getAttribute('style')).toContain(`url(#${short})`);
  expect(find('use').getAttribute('href')).toBe(`#${short}`);
  expect(find('use').getAttribute('data-original-image')).toBe('path-2');
});

it.each([
  [0, '1', 'translate(0.5, 0.5) scale(2, 2)'],
  [1, '1', 'translate(0.5, 0.5) scale(2, 2)'],
  [1.5, '1.5', 'translate(0.5, 0.5) scale(2, 2)'],
  [2, '2', 'scale(2, 2)'],
])('draws a stroke of %j crisply', (width, drawnWidth, transform) => {
  const scaled = [{ type: 'scale', args: [2, 2] }];
  const path = draw([{ nodeType: 'path', 'stroke-width': width, transform: scaled }]).find('path');
  expect([path.getAttribute('stroke-width'), path.getAttribute('transform')]).toEqual([
    drawnWidth,
    transform,
  ]);
});

it('puts the object’s pictures in their places', () => {
  dataVersioner.setDataVersion('3.20');
  const pictures = ['01', '02', '03', '04'].map((id) => ({
    nodeType: 'image',
    'data-original-image': id,
    x: 1,
  }));
  const { find, redraw } = draw(pictures, { imagelib: imagelib('photo', 'wave', 'film') });
  const [photo, wave, ...others] = find('g').children;
  expect(photo?.getAttribute('href')).toMatch(/\/photo\.png$/);
  expect(
    ['x', 'width', 'height', 'preserveAspectRatio'].map((name) => photo?.getAttribute(name)),
  ).toEqual(['3', '8', '6', 'none']);
  // No browser plays the third, and the fourth is not in the library.
  expect(others).toEqual([]);
  expect(warned.mock.calls).toEqual([
    ['imageHelper::findImage - No image lib item with id of `04`'],
  ]);

  const address = wave?.getAttribute('href');
  redraw();
  expect(wave?.getAttribute('href')).not.toBe(address);
});

it('lays a picture in tiles, some of them mirrored', () => {
  const tile = (...args: number[]) => ({ nodeType: 'use', transform: [{ type: 'scale', args }] });
  const image: NodeConfig = { nodeType: 'image', 'data-original-image': '01', patternImage: true };
  const pattern = (): NodeConfig => ({
    nodeType: 'pattern',
    'data-type': 'image',
    children: [
      { nodeType: 'defs', children: [image] },
      tile(0.5, 0.5),
      tile(-0.5, 0.5),
      tile(0.5, -0.5),
      tile(-0.5, -0.5),
    ],
  });
  const { find } = draw([pattern()], { imagelib: imagelib('photo') });
  expect(find('pattern').getAttribute('width')).toBe('8');
  const tiles = [...find('pattern').querySelectorAll('use')];
  expect(tiles.map((use) => use.getAttribute('transform')?.split(' scale')[0])).toEqual([
    'translate(0, 0)',
    'translate(8, 0)',
    'translate(0, 6)',
    'translate(8, 6)',
  ]);

  image.preserveAspectRatio = 'none';
  expect(
    draw([pattern()], { imagelib: imagelib('photo') })
      .find('pattern')
      .getAttribute('width'),
  ).toBe('50');
});

it('puts live text beside the drawing, laid-out text into it, and nothing for a missing one', () => {
  const place = (id: string) => ({
    nodeType: 'use',
    'data-reference-type': 'text',
    'data-reference-id': id,
  });
  const textLib = new TextLib([
    { id: 'live', type: 'vartext' },
    { id: 'glyphs', type: 'vectortext' },
  ]);
  const { box, find, refs } = draw([place('live'), place('glyphs'), place('lost')], { textLib });
  expect(box?.className).toBe('textlib-wrapper');
  expect(box?.lastElementChild?.className).toBe('slideobject-maskable');
  expect(refs.vtext).toBeInstanceOf(Text);
  expect(Object.values(refs).filter((ref) => ref instanceof Text)).toHaveLength(2);
  expect(find('use')).toBeNull();
  expect(warned.mock.calls).toEqual([
    ['textHelper::renderText - No text lib item with id of `lost`'],
  ]);
});

it('names what is missing and goes on with an empty drawing', () => {
  expect(draw([], { commandsetId: 7 }).find('svg > g').children).toHaveLength(0);
  expect(svgManager.getDrawing('Gone', 'commandset-0')).toEqual({ nodeType: 'g' });
  expect(warned.mock.calls.flat()).toEqual([
    'SvgManager::get - tried calling for an undefined path id `commandset-7`',
    'SvgManager::get - tried calling for an undefined library `Gone`',
  ]);
});

it('writes attributes under their SVG names', () => {
  const blur = {
    nodeType: 'feGaussianBlur',
    stdDeviation: 2,
    floodColor: 'red',
    xChannelSelector: 'R',
    xHeight: 3,
    imageRendering: 'auto',
  };
  expect(draw([blur]).find('feGaussianBlur').getAttributeNames()).toEqual([
    'stdDeviation',
    'flood-color',
    'xChannelSelector',
    'x-height',
    'image-rendering',
  ]);
});

it('keeps no references to elements of earlier drawings', () => {
  const { refs, redraw } = draw([{ nodeType: 'path', 'data-adornment-type': 'reflection' }]);
  const names = Object.keys(refs);
  redraw();
  expect(Object.keys(refs)).toHaveLength(2);
  expect(Object.keys(refs)).not.toEqual(names);
  expect(Object.values(refs)).not.toContain(null);
});
