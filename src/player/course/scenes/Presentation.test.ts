/*
 * Checks the root model from two sides: how slides are numbered and counted over several scenes,
 * and how events of the player's frame lead to the actions of the course. The first test builds a
 * bare Presentation by hand, while the second opens a whole course and listens for variable
 * changes.
 */
import { expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolver } from '../../base/resolver.ts';
import { openCourse } from '../../testing/openCourse.ts';
import { setVariable } from '../../testing/records.ts';
import { Presentation } from './Presentation.ts';

it('numbers its slides through all scenes, with a number for each slide of a draw’s bank', () => {
  const presentation = new Presentation();
  const slides = (...ids: string[]) => ids.map((id) => ({ id, trackViews: id !== 'welcome' }));
  // Five bank slides, so the draw takes the numbers 2 to 6 and the next scene begins at 7, however
  // few are drawn.
  const draw = { id: 'draw', sliderefs: slides('p', 'q', 'r', 's', 't') };
  resolver.initialize(presentation);
  presentation.set({
    slideBank: { slides: draw.sliderefs },
    scenes: [
      { id: 'one', slides: slides('welcome', 'a'), slidedraws: [draw] },
      { id: 'messages', isMessageScene: true, slides: slides('prompt') },
      { id: 'two', slides: [...slides('b'), { id: 'c', trackViews: true, viewGroupId: 'b' }] },
    ],
  });
  // Lets the draws make their first draw, which has to come before the numbering. The draw below
  // then replaces it and numbers the slides again.
  pubSub.trigger(events.data.INITIALIZED);
  presentation.scenes().first()?.slidedraws().first()?.generateSlides(slides('r', 'p'));
  const numbers = presentation.getFlatSlides().map((slide) => [slide.id, slide.prop('Index')]);
  // r is drawn first and still gets 4, because its place in the bank is 2 and the draw begins at
  // 2.
  expect(Object.fromEntries(numbers)).toEqual({
    ...{ welcome: 0, a: 1, p: 2, r: 4 },
    ...{ prompt: 7, b: 8, c: 9 },
  });
  // Drawn slides keep the order of the draw here. Left out are `welcome`, which is not tracked,
  // `prompt`, which is in a message scene, and c, which shares the view group of b.
  expect(presentation.getUniqueSlides().map(({ id }) => id)).toEqual(['a', 'r', 'p', 'b']);
});

it('does what the frame’s menu, tabs, keys and buttons stand for', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const hear = (what: string) => [setVariable('_player.heard', what)];
  const course = openCourse({
    slides: [{ id: 'a' }],
    variables: [{ kind: 'variable', name: 'heard', type: 'string', value: '' }],
    record: {
      actionlinks: [{ id: 'link', actions: hear('menu') }],
      events: [
        { kind: 'onobjectevent', eventname: 'next_pressed', actions: hear('button') },
        { kind: 'first_slide_triggered', actions: hear('key') },
        { kind: 'tab', actions: hear('tab') },
      ] as never,
    },
  });
  const heard: unknown[] = [];
  const note = () => heard.push(course.variable('heard'));
  // Listening starts after the course has opened, so only changes made by the events below are
  // noted.
  pubSub.on(events.variable.CHANGED, note);
  pubSub.trigger(events.actionlink.EVENT, 'link');
  pubSub.trigger(events.actionlink.EVENT, 'lost');
  pubSub.trigger(events.presentation.ON_OBJECT_EVENT, 'next_pressed');
  pubSub.trigger(events.presentation.ON_OBJECT_EVENT, 'prev_pressed');
  pubSub.trigger(events.customlink.EVENT, 'tab');
  course.presentation.executePlayerEvent('first_slide_triggered');
  expect(heard).toEqual(['menu', 'button', 'tab', 'key']);
  // `prev_pressed` has no trigger in this course and is passed over silently; only the unknown
  // link is reported.
  expect(warn).toHaveBeenCalledExactlyOnceWith(
    'Presentation::onActionLink - No action link with id `lost`',
  );
  warn.mockRestore();
});
