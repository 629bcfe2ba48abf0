import { expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { SlideDraw } from '../SlideDraw.ts';
import { Links } from './Links.ts';

it('keeps its places for two draws, whatever they hold', () => {
  const draws = ['one', 'two'].map((id) => new SlideDraw({ id }));
  vi.spyOn(resolver, 'resolvePath').mockImplementation(
    (path) => draws.find(({ id }) => path === `_player.${id}`) as never,
  );
  const entry = (id: string) => ({ kind: 'slidedrawref', drawid: id });
  const links = new Links([{ slideid: 'a' }, entry('one'), { slideid: 'b' }, entry('two')]);
  pubSub.trigger(events.data.INITIALIZED);

  const draw = (index: number, ...ids: string[]) =>
    draws[index]?.slides(ids.map((id) => ({ id, title: id })));
  const menu = () => links.map((link) => link.slideid()?.split('.').at(-1));
  draw(0, 'x', 'y');
  draw(1, 'z');
  expect(menu()).toEqual(['a', 'x', 'y', 'b', 'z']);
  draw(0);
  expect(menu()).toEqual(['a', 'b', 'z']);
  draw(0, 'y');
  expect(menu()).toEqual(['a', 'y', 'b', 'z']);
  vi.restoreAllMocks();
});
