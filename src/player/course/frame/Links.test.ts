/*
 * Checks how menu entries get their paths and how the slides of a draw take the place of their
 * entry. The second test opens a course, builds the menu, and then announces the data, because the
 * entries look up their draws only on that event.
 */
import { expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { Links } from './Links.ts';

it('leads nowhere from an entry whose slide is no path, and holds the others', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const links = new Links([{ slideid: { id: 'a' }, displaytext: 'A' }, { slideid: 'b' }]);
  // The object is replaced by an empty path with one warning; 'b' is prefixed as usual.
  expect(links.map((link) => link.slideid())).toEqual(['', '_player.b']);
  expect(console.warn).toHaveBeenCalledOnce();
  vi.restoreAllMocks();
});

it('keeps its places for two draws, whatever they hold', () => {
  const bank = ['x', 'y', 'z'].map((id) => ({ id, title: id }));
  const { presentation } = openCourse({
    slides: [{ id: 'a' }],
    scene: { slidedraws: ['one', 'two'].map((id) => ({ id, sliderefs: [] })) },
    record: { slideBank: { slides: bank } },
  });
  const entry = (id: string) => ({ kind: 'slidedrawref', drawid: `scene.${id}` });
  const links = new Links([{ slideid: 'a' }, entry('one'), { slideid: 'b' }, entry('two')]);
  // Must come after the links are built: each draw entry starts listening in its constructor, and
  // only once.
  pubSub.trigger(events.data.INITIALIZED);

  const draw = (place: number, ...ids: string[]) =>
    presentation
      .scenes()
      .first()
      ?.slidedraws()
      .at(place)
      ?.generateSlides(ids.map((id) => ({ id })));
  const menu = () => links.map((link) => link.slideid()?.split('.').at(-1));
  draw(0, 'x', 'y');
  draw(1, 'z');
  expect(menu()).toEqual(['a', 'x', 'y', 'b', 'z']);
  // An empty draw is kept as an empty list, so its entry vanishes instead of showing itself again.
  draw(0);
  expect(menu()).toEqual(['a', 'b', 'z']);
  // The list is rebuilt from the authored order, which puts 'y' back between 'a' and 'b'.
  draw(0, 'y');
  expect(menu()).toEqual(['a', 'y', 'b', 'z']);
});
