// @vitest-environment happy-dom

import { beforeEach, expect, it, vi } from 'vitest';
import { TextLib } from '../course/variables/TextLib.ts';
import { dataVersioner } from '../device/dataVersioner.ts';
import { Assets } from '../media/Assets.ts';
import { assetManager } from '../media/assetManager.ts';
import type { DrawnObject } from './draw.ts';
import type { NodeConfig } from './nodeConfig.ts';
import { svgManager } from './svgManager.ts';

const bounds = { fullX: 0, fullY: 0, fullWidth: 30, fullHeight: 40, strokewidth: 0 };
/**
 * The ids count from "01" in the order of the names, and a node asks for its picture by that id in
 * `data-original-image`.
 */
const imagelib = (...names: string[]) =>
  names.map((assetId, place) => ({ kind: 'imagedata', id: `0${place + 1}`, assetId })) as never;

interface Additions extends Pick<DrawnObject, 'slideBehind'> {
  imagelib?: never;
  textLib?: TextLib;
  commandsetId?: number;
}

/** Puts a drawing on the page, and gives the element that it is drawn into. */
function draw(children: NodeConfig['children'], additions: Additions = {}) {
  // The library has only commandset 0, so a test that asks for another number finds no drawing.
  svgManager.set('Lib', { 'commandset-0': { nodeType: 'g', children } } as never);
  const box = document.createElement('div');
  const drawing = { libId: 'Lib', commandsetId: 0, bounds, winScale: 1, ...additions };
  // `getSvgNode` returns the function that ends this drawing. `redraw` calls it before it draws
  // into the same box again.
  let end = svgManager.getSvgNode(drawing, box);
  const redraw = () => {
    end();
    end = svgManager.getSvgNode(drawing, box);
  };
  // The cast hides a `null`, so a selector that finds nothing fails at its first use.
  const find = (selector: string) => box.querySelector(selector) as Element;
  return { find, redraw, box };
}

/**
 * Keeps warnings out of the test output and records them for the tests that compare their words.
 */
const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});

beforeEach(() => {
  warned.mockClear();
  const asset = (id: string, url: string, more = {}) => ({ id, url, width: 8, height: 6, ...more });
  // `mobiledx` moves a picture to the right, and the other two bring an animated and an unplayable
  // kind.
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
  // Changes the address without loading a page. `url` is a function, so each row is read from the
  // address of that moment.
  history.replaceState(null, '', `/course/${query}`);
  expect((svgManager.url as () => string)()).toBe(`/html5/data/js/${file}`);
});

it('gives each copy of a drawing references of its own, by whole ids', () => {
  // One id is the beginning of the other. A plain replacement of "path-2" would also hit "path-20"
  // and leave a reference that ends in a stray 0.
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
  // Five different ids: the two new ones, the two from the library, and the one that a second copy
  // of the same shapes gets.
  expect(
    new Set([short, long, 'path-2', 'path-20', draw(shapes()).find('linearGradient').id]).size,
  ).toBe(5);
  expect(find('path').getAttribute('fill')).toBe(`url(#${long})`);
  expect(find('path').getAttribute('style')).toContain(`url(#${short})`);
  expect(find('use').getAttribute('href')).toBe(`#${short}`);
  // The same word here names a picture, not an element, and must stay.
  expect(find('use').getAttribute('data-original-image')).toBe('path-2');
});

// A width of 0 is drawn as 1, and whatever is no multiple of 2 is moved by half a pixel. The move
// stands before the scaling, which would otherwise double it.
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
  // The `x` of 1 and the asset's `mobiledx` of 2 make 3; width and height come from the asset.
  expect(
    ['x', 'width', 'height', 'preserveAspectRatio'].map((name) => photo?.getAttribute(name)),
  ).toEqual(['3', '8', '6', 'none']);
  // No browser plays the third, and the fourth is not in the library.
  expect(others).toEqual([]);
  // The film is left out without a word; only the missing id is reported.
  expect(warned.mock.calls).toEqual([
    ['imageHelper::findImage - No image lib item with id of `04`'],
  ]);

  // The address is read again from the same element, which works because a redraw paints over the
  // old elements. An image put in its place would leave `wave` with the old address.
  const address = wave?.getAttribute('href');
  redraw();
  expect(wave?.getAttribute('href')).not.toBe(address);
});

it('lays a picture in tiles, some of them mirrored', () => {
  // A negative scale mirrors the tile, so that it runs to the left of or above its origin. At half
  // size the picture of 8 by 6 covers 4 by 3, and a mirrored tile must be moved by 8 or 6 to lie
  // beside the plain one. Both together make the pattern 8 wide.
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
  // Keeps only the move that was put before each tile's own scaling.
  expect(tiles.map((use) => use.getAttribute('transform')?.split(' scale')[0])).toEqual([
    'translate(0, 0)',
    'translate(8, 0)',
    'translate(0, 6)',
    'translate(8, 6)',
  ]);

  // `pattern` makes new nodes at each call but puts this same image into them, so the change
  // reaches the next drawing.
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
  // The laid-out text is itself a drawing: `l` and `i` lead to commandset 1 of the library
  // "Texts", which is set below.
  const textLib = new TextLib([
    { id: 'live', type: 'vartext', vartext: 'Ahoy' },
    { id: 'glyphs', type: 'vectortext', vectortext: { pr: { l: 'Texts', i: 1 } } },
    { id: 'sung', type: 'songtext' },
  ] as never);
  svgManager.set('Texts', { 'commandset-1': { nodeType: 'g', children: [{ nodeType: 'text' }] } });
  const places = ['sung', 'live', 'glyphs', 'lost'].map(place);
  const { box, redraw } = draw(places, { textLib });
  // Everything below is checked after a second drawing, so live text left over from the first
  // would show as an extra child.
  redraw();
  expect(box.className).toBe('textlib-wrapper');
  expect([...box.children].map((child) => child.className.trim())).toEqual([
    'textlib',
    'slideobject-maskable',
  ]);
  expect(box.firstElementChild?.textContent).toBe('Ahoy');
  expect(box.querySelectorAll('svg text')).toHaveLength(1);
  // Of a kind that is not known here, and so left as it is.
  expect(box.querySelectorAll('use')).toHaveLength(1);
  // Only the first warning is compared, as the redraw comes upon the missing text again.
  expect(warned.mock.calls[0]).toEqual([
    'textHelper::renderText - No text lib item with id of `lost`',
  ]);
});

it('fills a shape with the slide behind it, until the next drawing', () => {
  let move: ((transform: string) => void) | undefined;
  // Tells the current transform at once and later ones through `move`, until the returned function
  // is called. If a redraw stopped the old following only after the new one had begun, `move`
  // would be empty and the turn to 20 degrees would be lost.
  const follow = (tell: typeof move) => {
    move = tell;
    tell?.('rotate(10)');
    return () => {
      move = undefined;
    };
  };
  const slideBehind = () => ({ id: 'dock', width: 90, height: 60, follow });
  const shape = { nodeType: 'path', 'data-slidefill': true, 'stroke-width': 1 };
  const { find, redraw } = draw([shape], { slideBehind });
  redraw();
  const pattern = find('g > g > pattern');
  // The pattern must stand right before its shape, whose fill refers to it by the id made for this
  // drawing.
  expect(find('pattern + path').getAttribute('fill')).toBe(`url(#${pattern.id})`);
  expect(find('pattern > use').getAttribute('href')).toBe('#slide-bg-dock');
  move?.('rotate(20)');
  // The stroke of width 1 moves the shape by half a pixel. The pattern is moved back by as much,
  // so that the slide within stays in place.
  expect(pattern.getAttribute('patternTransform')).toBe('translate(-0.5, -0.5) rotate(20)');
  // The redraw leaves one group, with nothing of the drawing before it.
  expect(find('svg > g').children).toHaveLength(1);
});

it('names what is missing and goes on with an empty drawing', () => {
  expect(draw([], { commandsetId: 7 }).find('svg > g').children).toHaveLength(0);
  // A missing library still gives a node, so callers can go on without a check of their own.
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
  // The names come in the order of the node's properties, so this also holds the order in which
  // they are written.
  expect(draw([blur]).find('feGaussianBlur').getAttributeNames()).toEqual([
    'stdDeviation',
    'flood-color',
    'xChannelSelector',
    'x-height',
    'image-rendering',
  ]);
});

it('draws over the last drawing, so that a touched shape hears how the touch ends', () => {
  const gradient = { nodeType: 'linearGradient', id: 'sea' };
  const shapes: NodeConfig[] = [
    { nodeType: 'defs', children: [gradient] },
    { nodeType: 'path', fill: 'url(#sea)', opacity: 0.5 },
    { nodeType: 'path' },
  ];
  const { find, redraw } = draw(shapes);
  const touched = find('path');
  const definition = find('defs');
  // The library holds this very array, so the redraw sees the change without another `set`. One
  // path takes the place of two.
  shapes.splice(1, 2, { nodeType: 'path', fill: 'red' });
  redraw();
  // Definitions are not counted in the keys of their siblings, so the first path has the key 0
  // both times and keeps its element.
  expect(find('path')).toBe(touched);
  // The `opacity` of the earlier path must go, since the new node has none.
  expect(touched.getAttributeNames()).toEqual(['fill']);
  // Definitions are the exception and are replaced, as browsers may go on painting with the old
  // state of a changed one.
  expect(find('defs')).not.toBe(definition);
  expect(find('svg > g').children).toHaveLength(2);
});
