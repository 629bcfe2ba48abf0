/*
 * Runs the manager on seven made-up media whose ids are their places in the list, with `Image`
 * replaced so that the browser fetches no picture. New assets and an empty `pictures` come before
 * each test. A picture is done only when a test calls its `onload`, so loads can be looked at
 * while they still wait.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { soundDevice } from '../testing/soundDevice.ts';
import { Assets } from './Assets.ts';
import { assetManager } from './assetManager.ts';
import { audioManager } from './audioManager.ts';

/** Every picture that the browser was asked for. */
let pictures: { src: string; onload(): void }[];

beforeEach(() => {
  pictures = [];
  vi.stubGlobal(
    'Image',
    class {
      constructor() {
        pictures.push(this as never);
      }
      removeAttribute() {}
    },
  );
  const urls = ['film.mp4', 'song.mp3', 'map.png', 'reel.mkv', 'old.swf', 'photo.PNG', 'sea.webp'];
  assetManager.initialize(new Assets(urls.map((url, id) => ({ id, url }))));
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

it('loads pictures first, then sounds, then films', () => {
  // The ids name a film, a sound and a picture, the reverse of the order wanted.
  const order = assetManager.prioritizeAssets([0, 1, 2]).map((asset) => asset.type());
  expect(order).toEqual(['img', 'audio', 'video']);
});

it('loads a picture once for all who wait for it, and again only to show it', () => {
  const both = [assetManager.loadAssets([2]), assetManager.loadAssets([2], true)];
  expect(pictures).toHaveLength(1);
  expect(both[0]?.state()).toBe('pending');
  pictures[0]?.onload();
  expect(both.map((loads) => loads.state())).toEqual(['resolved', 'resolved']);
  assetManager.loadAssets([2]);
  expect(pictures).toHaveLength(1);
  assetManager.loadAssets([2], true);
  expect(pictures).toHaveLength(2);
});

it.each([
  ['its slide', () => assetManager.loadAssets([1], true)],
  ['its turn', () => pictures[0]?.onload()],
])('has a sound at once that was there before %s came', (_, come) => {
  soundDevice();
  // Loads stand in the order of their priority, not of the ids: `map.png` comes first, so index 1
  // is `song.mp3`.
  const song = assetManager.loadAssets([1, 2]).dfds[1];
  audioManager.loadUrl(assetManager.getAssetUrl(1));
  come();
  expect(song?.state()).toBe('resolved');
  expect(assetManager.loadAssets([1], true).state()).toBe('resolved');
});

it('knows a picture by its ending, however that is written', () => {
  assetManager.loadAssets([5, 6], true);
  // Only the last part of the address counts here, whatever folder stands before it.
  expect(pictures.map(({ src }) => src.split('/').at(-1))).toEqual(['photo.PNG', 'sea.webp']);
});

it('waits for nothing that no browser loads, or that the course lacks', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // 3 is `reel.mkv` and 4 is `old.swf`. The unknown 99 is reported and filtered out before
  // anything loads.
  expect(assetManager.loadAssets([3, 4, 99], true).state()).toBe('resolved');
  expect(warn).toHaveBeenCalledExactlyOnceWith('assetManager::getAsset - No asset with id of `99`');
  expect(assetManager.getAsset(3)?.isValid()).toBe(true);
});
