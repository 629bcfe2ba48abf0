// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, TimelineCue, TriggerRecord } from '../../../course-data/index.ts';
import {
  addTo,
  goTo,
  hide,
  hideLayer,
  setVariable,
  show,
  showLayer,
  whenEqual,
} from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { waysBack } from '../../testing/waysBack.ts';

/**
 * Coming back may hand out another screen, so each test stores it here again. Helpers such as
 * tip() look it up on every call, and the last one is closed after the test.
 */
let screen: Screen;

beforeEach(() => {
  // What one test has stored would otherwise be resumed by the next.
  localStorage.clear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  screen.close();
  vi.restoreAllMocks();
});

const BAY = '_player.scene.bay';
const CHOICE = `${BAY}.choice`;
const segment = { start: 100, dstart: 0, end: 50, dend: 0 };
/**
 * Drift starts from wherever the object is and ends 20 lower, so two of them lead from 100 to 60.
 * Sail runs from 100 to 50 whatever came before.
 */
const onwards = { ...segment, start: '$Alpha', end: '$Alpha', dend: -20 };
const animations = Object.entries({ Sail: segment, Drift: onwards }).map(([id, path]) => ({
  ...{ id, duration: 1000 },
  tweens: [{ time: 0, alpha: { duration: 1000, path: [path] } }],
}));
const sail = (reverse = false, id = 'boat', animation = 'Sail'): ActionRecord => ({
  kind: 'exe_animation',
  id: animation,
  objRef: { type: 'string', value: `${BAY}.${id}` },
  reverse: { type: 'boolean', value: reverse },
});
/**
 * With Sail as its transition, a show or hide takes 1000 ms, and its end sets off both the
 * transition's trigger and the one for Sail.
 */
const slowly = (action: ActionRecord) =>
  ({ ...action, transition: 'custom', animationId: 'Sail' }) as ActionRecord;
const arrived = (reverse: boolean, ...actions: ActionRecord[]) =>
  ({ kind: 'onanimationcomplete', id: 'Sail', reverse, actions }) as TriggerRecord;
/**
 * Words are appended, so a trigger that fires twice shows as a doubled word.
 */
const tell = (word: string) => addTo('_player.story', word);
const drift = (id: string) => sail(false, id, 'Drift');
const gone: TriggerRecord = { kind: 'ontransitionoutcomplete', actions: [tell('out ')] };
const pause: ActionRecord = { kind: 'pause_animations', objRef: { type: 'string', value: BAY } };

/** A press sets the boat moving, for a second. */
function open(
  press: ActionRecord | ActionRecord[],
  events: TriggerRecord[],
  { isThere = true, cues = [] as TimelineCue[], noteCues = [] as TimelineCue[] } = {},
): Screen {
  const kept = { resume: true };
  // The raft, the ship on the film and the card on the note are copies of this record, triggers
  // included. The end of a motion on any of them therefore runs the same actions.
  const boat = { id: 'boat', isShown: isThere, record: { ...kept, animations, events } as object };
  const objects = [boat, { ...boat, id: 'raft' }, { id: 'button', isShown: false, record: kept }];
  return openScreen({
    record: { resume: { id: 'course', flashresume: true } as never },
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
    scene: { startingSlide: '_player.scene.port' },
    slides: [
      {
        id: 'bay',
        ...{ slide: kept, record: kept, duration: 500, cues },
        variables: [{ kind: 'variable', name: 'choice', type: 'string', value: 'none' }],
        objects: [...objects, { id: 'start', on: { onrelease: [press].flat() } }],
        layers: [
          { id: 'tip', record: { pauseParent: true } },
          {
            id: 'film',
            ...{ record: kept, duration: 2000, objects: [{ ...boat, id: 'ship' }] },
            cues: [{ time: 0, actions: [sail(false, 'film.ship')] }],
          },
          {
            id: 'note',
            ...{ record: kept, duration: 500, objects: [{ ...boat, id: 'card' }], cues: noteCues },
            on: { ontimelinecomplete: [hideLayer(`${BAY}.note`)] },
          },
        ],
      },
      { id: 'sea' },
      { id: 'port' },
    ],
  });
}

describe.each(waysBack)(
  'what was to follow a motion that the learner leaves, %s',
  (_, comeBack) => {
    // The last column lists the words in the order in which the triggers fire: an entrance or exit
    // tells of itself first, and then of the Sail that carried it.
    it.each<[string, ActionRecord, boolean, string]>([
      ['a motion', sail(), true, 'there '],
      ['a motion back', sail(true), true, 'back '],
      ['an entrance', slowly(show(`${BAY}.boat`)), false, 'in there '],
      ['an exit', slowly(hide(`${BAY}.boat`)), true, 'out there '],
    ])('comes once after %s', (_words, press, isThere, story) => {
      const start = () =>
        open(
          press,
          [
            arrived(false, tell('there '), show(`${BAY}.button`)),
            arrived(true, tell('back '), show(`${BAY}.button`)),
            { kind: 'ontransitionincomplete', actions: isThere ? [] : [tell('in ')] },
            gone,
          ],
          { isThere },
        );
      screen = start();
      // The slide lasts 500 ms, so its timeline is over before the press. A motion must come to
      // its end there too, though the timeline will not play again by itself.
      screen.frames.play(800);
      screen.press('start').release();
      // Half of the 1000 ms have passed, so nothing may have been told yet.
      screen.frames.play(500);
      expect(screen.variable('story')).toBe('');
      for (const _visit of ['first', 'second']) {
        screen = comeBack(screen, start);
        // 100 ms are too few for the other half of the motion. What is told by now comes from the
        // record, which ends the motion once the slide is there.
        screen.frames.play(100);
        expect([screen.variable('story'), screen.object('button').prop('OnStage')]).toEqual([
          story,
          true,
        ]);
      }
    });

    // In the second case the press comes before the cue at 100 ms, which therefore sails forth. On
    // the way back the cue may run before the choice is restored and sail back instead. The record
    // then has to replace that motion, or the story would say "back ".
    it.each<[string, ActionRecord, ActionRecord[]]>([
      ['on a layer', showLayer(`${BAY}.film`), []],
      [
        'where the learner has chosen',
        setVariable(CHOICE, 'there'),
        [whenEqual(CHOICE, 'none', sail(true)), whenEqual(CHOICE, 'there', sail())],
      ],
    ])('comes once after what a cue moves %s', (_words, press, actions) => {
      const events = [arrived(false, tell('there ')), arrived(true, tell('back '))];
      const start = () => open(press, events, { cues: [{ time: 100, actions }] });
      screen = start();
      screen.press('start').release();
      // The ship has sailed for 600 ms, or the boat for 500, so both are still under way.
      screen.frames.play(600);
      expect(screen.variable('story')).toBe('');
      for (const _visit of ['first', 'second']) {
        screen = comeBack(screen, start);
        // Long enough for a motion that a cue has set going again to end by itself, and for a
        // second ending to show, if there were one.
        screen.frames.play(2000);
        expect(screen.variable('story')).toBe('there ');
      }
    });

    it('waits for the layer that holds the slide', () => {
      const start = () => open(sail(), [arrived(false, tell('there'))]);
      const tip = () => screen.slide().slideLayers().get('tip');
      screen = start();
      screen.press('start').release();
      screen.frames.play(100);
      // The tip pauses the slide while the boat has 900 ms to go. Unlike a motion begun below an
      // open layer, this one has been stopped.
      tip()?.show();
      for (const _visit of ['first', 'second']) {
        screen = comeBack(screen, start);
        // However long the learner stays, the ending waits for the slide's timeline to play. The
        // second visit shows that a motion still waiting is recorded again.
        screen.frames.play(2000);
        expect(screen.variable('story')).toBe('');
      }
      tip()?.hide();
      // No frame is played in between: closing the tip starts the timeline, and that alone brings
      // the ending.
      expect(screen.variable('story')).toBe('there');
    });

    it('does not wait for a layer below which it has begun', () => {
      const start = () => open(sail(), [arrived(false, tell('there'), hideLayer(`${BAY}.tip`))]);
      const tip = () => screen.slide().slideLayers().get('tip');
      screen = start();
      screen.frames.play(100);
      tip()?.show();
      // The tip is already open when the boat sets off, so the motion goes on below it. The record
      // marks this with a second group of eight characters, and the ending then does not wait for
      // the timeline.
      screen.press('start').release();
      screen.frames.play(100);
      for (const _visit of ['first', 'second']) {
        screen = comeBack(screen, start);
        screen.frames.play(100);
        expect([screen.variable('story'), tip()?.isOpen]).toEqual(['there', false]);
      }
    });

    // After 500 ms the ship is half way. By 1500 ms it has arrived, at 1000, and closed the film
    // before the learner leaves. Either way the film must be shut after the return, and the next
    // press must be able to open it again.
    it.each([500, 1500])('closes its layer whenever that opens, left after %i ms', (stay) => {
      const press = showLayer(`${BAY}.film`);
      const start = () => open(press, [arrived(false, hideLayer(`${BAY}.film`))]);
      screen = start();
      for (const _visit of ['first', 'second', 'third']) {
        screen.press('start').release();
        screen.frames.play(stay);
        screen = comeBack(screen, start);
        screen.frames.play(100);
        expect(screen.slide().slideLayers().get('film')?.isOpen).toBe(false);
      }
    });

    it('closes a layer whose own time is over before the slide is there', () => {
      const press = showLayer(`${BAY}.film`);
      const start = () => open(press, [arrived(true, hideLayer(`${BAY}.film`))]);
      screen = start();
      screen.press('start').release();
      screen.frames.play(1500);
      screen.run(sail(true, 'film.ship'));
      // The film has now played 1970 of its 2000 ms, while the ship has done only 470 of the 1000
      // ms of its way back. The film's last 30 ms run out before the slide is there, so waiting
      // for its timeline to play would leave it open for good.
      screen.frames.play(470);
      screen = comeBack(screen, start);
      screen.frames.play(100);
      expect(screen.slide().slideLayers().get('film')?.isOpen).toBe(false);
    });

    it('comes where the slide waits for the learner', () => {
      // The pause at 100 ms halts the timeline, and nothing here sets it going again. A halted
      // timeline therefore has to count as one on which motions may end.
      const cues = [{ time: 100, actions: [pause] }];
      const start = () => open(sail(), [arrived(false, tell('there'))], { cues });
      screen = start();
      screen.frames.play(300);
      screen.press('start').release();
      screen.frames.play(100);
      screen = comeBack(screen, start);
      screen.frames.play(100);
      expect(screen.variable('story')).toBe('there');
    });

    // The note closes after 500 ms. In the first case the fade has by then run for 200 of its 1000
    // ms; in the second the card has drifted since 100 ms and been hidden at 300.
    it.each<[string, TimelineCue[]]>([
      ['was fading', [{ time: 300, actions: [slowly(hide(`${BAY}.note.card`))] }]],
      [
        'had moved and gone',
        [
          { time: 100, actions: [drift('note.card')] },
          { time: 300, actions: [hide(`${BAY}.note.card`)] },
        ],
      ],
    ])('is over on a layer that has closed itself, where something %s', (_words, noteCues) => {
      const start = () => open(showLayer(`${BAY}.note`), [gone], { noteCues });
      screen = start();
      screen.press('start').release();
      screen.frames.play(2000);
      // What was told before leaving differs from case to case and does not matter here, only that
      // the return adds nothing.
      const before = screen.variable('story');
      screen = comeBack(screen, start);
      screen.press('start').release();
      // The first cue of the note comes at 100 ms, so after 50 the card must still look as it did
      // at first: on stage and with full alpha.
      screen.frames.play(50);
      const card = screen.object('note.card');
      expect([card.prop('OnStage'), card.prop('Alpha')]).toEqual([true, 100]);
      expect(screen.variable('story')).toBe(before);
    });

    it('is over when the object shows again before that', () => {
      const press = [slowly(hide(`${BAY}.boat`)), showLayer(`${BAY}.tip`)];
      const start = () => open(press, [gone]);
      screen = start();
      screen.press('start').release();
      screen.frames.play(100);
      screen = comeBack(screen, start);
      // The order counts. Closing the tip lets the timeline play and so sets off the waiting exit;
      // by then the show must have taken that motion's place, or the boat would go after all.
      screen.run(show(`${BAY}.boat`), hideLayer(`${BAY}.tip`));
      screen.frames.play(2000);
      expect([screen.object('boat').prop('OnStage'), screen.variable('story')]).toEqual([true, '']);
    });

    it('comes where a cue moves on what the learner has moved', () => {
      const cues = [{ time: 400, actions: [drift('boat')] }];
      const start = () => open(drift('boat'), [], { cues });
      screen = start();
      screen.press('start').release();
      screen.frames.play(600);
      for (const _visit of ['first', 'second']) {
        screen = comeBack(screen, start);
        screen.frames.play(2000);
        // 100 less 20 for the press and 20 for the cue. A visit that applied either of them once
        // more would end at 40.
        expect(screen.object('boat').prop('Alpha')).toBe(60);
      }
    });
  },
);

const goBack: ActionRecord = { kind: 'history_prev' };
const goToScene: ActionRecord = {
  kind: 'gotoplay',
  objRef: { type: 'string', value: '_player.scene' },
};

// The third column is where the learner goes while the boat sails, the fourth where they are after
// first returning to the bay. Only in the first row is the target of the jump still unseen, and
// only there does it lead on.
it.each<[string, ActionRecord, string, string]>([
  ['leads on from the slide that it belongs to', goTo('port'), 'sea', 'port'],
  ['leads nobody on who has gone there by themselves', goTo('port'), 'port', 'bay'],
  ['leads nobody on to a scene where they have been', goToScene, 'port', 'bay'],
  ['leads nobody back', goBack, 'port', 'bay'],
])('%s', (_, jump, elsewhere, afterwards) => {
  screen = open(sail(), [arrived(false, jump)]);
  screen.press('start').release();
  screen.frames.play(500);
  screen.goTo(elsewhere);
  screen.frames.play(2000);
  // The boat's time has run out by now, but its jump must not take the learner away from another
  // slide.
  expect(screen.slide().id).toBe(elsewhere);
  // On the second return the learner stays at the bay in every case.
  for (const place of [afterwards, 'bay']) {
    screen.goTo('bay');
    screen.frames.play(100);
    expect(screen.slide().id).toBe(place);
  }
});

// Boat and raft have the same trigger, and both wait below the tip. The first to end jumps to the
// port; the other finds the slide being left and keeps its motion for the next visit.
it('is still to come for one thing when another leads on, from below a layer', () => {
  const press = [sail(), sail(false, 'raft'), showLayer(`${BAY}.tip`)];
  screen = open(press, [arrived(false, tell('there '), goTo('port'))]);
  screen.press('start').release();
  screen.frames.play(100);
  for (const place of ['sea', 'bay']) screen.goTo(place);
  screen.slide().slideLayers().get('tip')?.hide();
  screen.frames.play(100);
  expect([screen.slide().id, screen.variable('story')]).toEqual(['port', 'there ']);
  screen.goTo('bay');
  screen.frames.play(100);
  // The motion that was kept now tells its word. Its jump is left out, since the learner has seen
  // the port in the meantime.
  expect([screen.slide().id, screen.variable('story')]).toEqual(['bay', 'there there ']);
});
