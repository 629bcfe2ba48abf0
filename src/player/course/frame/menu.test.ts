// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { startOver } from '../../testing/records.ts';
import { openScreen } from '../../testing/screen.tsx';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import { isClosed } from './menuFlow.ts';
import type { NavData } from './NavData.ts';
import type { Player } from './Player.ts';
import { searchCourse } from './searchCourse.ts';

let course: OpenCourse;
let menu: NavData;

/**
 * Without a second argument the id is also the title, so "bow" can be found by a search for its
 * own id.
 */
const slideLink = (id: string, displaytext = id) => ({
  kind: 'slidelink',
  type: 'slide',
  slideid: `_player.scene.${id}`,
  displaytext,
});

const frame = () => playerGlobals.player as Player;

const slides = [{ id: 'bow' }, { id: 'deck' }, { id: 'stern' }];

beforeEach(() => {
  course = openCourse({ slides });
  bringMenu();
});

/**
 * The scene's path has two parts, those of its slides have three, and the id of the action link
 * has no dot; the search leaves out whatever has fewer than three. "On Deck" and "Stern (aft)"
 * bring a capital letter and brackets into the titles.
 */
function bringMenu(): void {
  frame().set('navData' as never, {
    outline: {
      links: [
        {
          kind: 'slidelink',
          slideid: '_player.scene',
          displaytext: 'The ferry',
          links: [
            slideLink('bow'),
            slideLink('deck', 'On Deck'),
            slideLink('stern', 'Stern (aft)'),
            { kind: 'slidelink', type: 'action', slideid: 'horn', displaytext: 'Horn' },
          ],
        },
      ],
    },
  });
  menu = frame().navData();
}

const show = (id: string) =>
  pubSub.trigger(events.window.MAIN_CHANGED, course.presentation.resolvePath(`scene.${id}`));
/**
 * Spreading copies the places, so a later change cannot alter a result that is already held.
 */
const places = () => [...menu.trail.places()].map((id) => id.replace('_player.', ''));

it('remembers where the learner has been, the latest place last', () => {
  show('bow');
  show('deck');
  expect(places()).toEqual(['scene.bow', 'scene', 'scene.deck']);
  const before = menu.trail.places();
  show('deck');
  // `toBe` asks for the very same object: showing the slide that is already the latest must not
  // build a new set of places.
  expect(menu.trail.places()).toBe(before);

  pubSub.trigger(events.actionlink.VIEWED, 'horn');
  pubSub.trigger(events.actionlink.VIEWED, 'unheard of');
  // The scene stands once, though both slides lie in it, and has moved behind the deck. The id
  // that no entry of the menu has leaves no place.
  expect(places()).toEqual(['scene.bow', 'scene.deck', 'scene', 'horn']);
  pubSub.trigger(events.slideWindow.CLEAR_HISTORY);
  expect(places()).toEqual([]);
});

// Each row gives the slide to start over from, the slides that cannot be had, and the slide that
// must be left. In the last row the bow never comes, so the learner is still on the stern, the
// last slide they went to.
it.each([
  ['where they are', 'stern', [], 'stern'],
  ['on a slide that takes its time', 'bow', [], 'bow'],
  ['on a slide that never comes', 'bow', ['bow'], 'stern'],
])('knows only one place when the learner starts over %s', (_, first, missing, here) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const screen = openScreen({ slides: [{ id: 'quay' }, ...slides], slow: ['bow'], missing });
  bringMenu();
  for (const id of ['deck', 'stern']) screen.goTo(id);
  screen.run(startOver(first));
  // The change is told before the slow slide arrives, and the places are read only after both.
  pubSub.trigger(events.window.MAIN_CHANGED, screen.slide());
  screen.arrive(first);
  expect(places()).toEqual(['scene', `scene.${here}`]);
  screen.close();
});

it('leads back to the slide when what a link has opened closes', () => {
  show('deck');
  pubSub.trigger(events.actionlink.EVENT, 'horn');
  expect(places().at(-1)).toBe('horn');
  pubSub.trigger(events.window.CLOSED, { getId: () => 'LightboxWnd' } as never);
  expect(places().at(-1)).toBe('scene.deck');
});

it('takes in what an earlier launch has seen, once', () => {
  const stern = course.presentation.resolvePath('scene.stern') as never;
  pubSub.trigger(events.resume.SET_DATA, [stern], ['horn']);
  expect(places()).toEqual(['scene.stern', 'scene', 'horn']);
  // This call brings another list of slides and no links, and must neither add to the first nor
  // replace it.
  pubSub.trigger(events.resume.SET_DATA, [course.slide()], []);
  expect(places()).toEqual(['scene.stern', 'scene', 'horn']);
});

it('lets the learner jump as far as the author does', () => {
  show('bow');
  const closed = (flow: 'free' | 'restricted' | 'locked') =>
    ['_player.scene', '_player.scene.bow', '_player.scene.deck'].map((id) =>
      isClosed({ id, isActionLink: false }, flow, menu.trail),
    );
  expect(closed('free')).toEqual([false, false, false]);
  // The bow has been seen, which opens it and its scene; the deck has not.
  expect(closed('restricted')).toEqual([false, false, true]);
  expect(closed('locked')).toEqual([true, true, true]);

  const horn = () => isClosed({ id: 'horn', isActionLink: true }, 'locked', menu.trail);
  // Having been in the scene that lists the horn is not enough: the link itself must have been
  // viewed.
  expect(horn()).toBe(true);
  pubSub.trigger(events.actionlink.VIEWED, 'horn');
  expect(horn()).toBe(false);
});

it('finds slides by notes, then texts, then titles, each once', () => {
  // The tag inside "deck" must go and "&amp;" be decoded before the words can match. The second
  // note's slide does not exist, so it must give no link.
  frame().set('notesData' as never, [
    { slideId: 'scene.stern', content: '<p>Behind the <b>de</b>ck &amp; the funnel</p>' },
    { slideId: 'scene.gone', content: 'deck' },
  ]);
  const texts = [
    { Text: 'From the deck', slideid: '_player.scene.bow' },
    { Text: 'The deck again', slideid: '_player.scene.stern' },
  ];
  const find = (words: string, hasSources = true) =>
    searchCourse(
      words,
      menu.outline().links(),
      hasSources ? { notes: frame().notesData(), texts } : {},
    ).map(({ path }) => path.replace('_player.scene.', ''));

  // The stern comes first by its note, and its text does not list it again. The bow follows by its
  // text, the deck by its title.
  expect(find('deck')).toEqual(['stern', 'bow', 'deck']);
  expect(find('deck', false)).toEqual(['deck']);
  expect(find('d.ck & the')).toEqual(['stern']);
  // Read as an expression the brackets are a group and would match only "stern aft", so this is
  // found by the literal search.
  expect(find('stern (aft)', false)).toEqual(['stern']);
  // A single bracket is no valid expression; the search must not throw, and falls back to the
  // literal sign.
  expect(find('[')).toEqual([]);
  expect(find('ferry')).toEqual([]);
  expect(find('', false)).toEqual(['bow', 'deck', 'stern']);
});
