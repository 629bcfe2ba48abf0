// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ActionRecord, TriggerRecord } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { writeFields } from '../../course/resumeText/fields.ts';
import { RecordReader } from '../../course/resumeText/RecordReader.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { Assets } from '../../media/Assets.ts';
import { audioManager } from '../../media/audioManager.ts';
import { videoManager } from '../../media/videoManager.ts';
import { assets, mediaAction, playAt } from '../../testing/media.ts';
import { goTo, hideLayer, type SlideSketch, show, showLayer } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { type SoundDevice, soundDevice } from '../../testing/soundDevice.ts';
import { playTo, videoElements } from '../../testing/videoElements.ts';
import { waysBack } from '../../testing/waysBack.ts';

// A cue has paused a slide for the learner. They may leave: it waits for them as for one who stays.

let device: SoundDevice;
/**
 * It lives out here because play, press and timeOf read it, and a way of leaving may put a new
 * screen in its place. afterEach closes whichever one it holds last.
 */
let screen: Screen;

beforeEach(() => {
  localStorage.clear();
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  videoElements();
  device = soundDevice();
});
afterEach(() => {
  screen.close();
  document.body.innerHTML = '';
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const QUAY = '_player.scene.quay';
const kept = { resume: true };
/**
 * The order counts: media names the same three in the same order, and the index there serves as
 * assetId. 'film' gives 2, which is film.mp4 here.
 */
const library = assets('guide.mp3', 'horn.mp3', 'film.mp4');
const media = ['guide', 'horn', 'film'];

type Step = 'wait' | 'go on' | `${'play' | 'pause'} ${string}`;

interface Story {
  /** After one second. */
  first?: Step[];
  /** After two. */
  then?: Step[];
  /** What the learner presses while the slide waits. */
  press?: Step;
  /** How long they stay after that. Seconds. */
  stay?: number;
  /** The end of this one leads the slide on. */
  leader?: string;
  /** What plays while it waits, and after that. */
  meanwhile: string[];
  after?: string[];
}

/**
 * Unless a story says otherwise, its cue at two seconds just waits. A guide that begins at one
 * second is silenced by that wait, so it stands in after and not in meanwhile; one that begins
 * together with the wait stands in meanwhile.
 */
const stories: [words: string, story: Story][] = [
  [
    'a narrator whom the pause has silenced',
    { first: ['play guide'], meanwhile: [], after: ['guide'] },
  ],
  ['a narrator who speaks meanwhile', { then: ['wait', 'play guide'], meanwhile: ['guide'] }],
  [
    'a narrator whose end leads on',
    { then: ['wait', 'play guide'], leader: 'guide', meanwhile: ['guide'] },
  ],
  [
    'an effect beside a silent narrator',
    { first: ['play guide'], press: 'play horn', meanwhile: ['horn'], after: ['guide'] },
  ],
  ['an effect whose end leads on', { press: 'play horn', leader: 'horn', meanwhile: ['horn'] }],
  ['a film that nobody has started', { meanwhile: [] }],
  ['a film that the pause has stopped', { first: ['play film'], meanwhile: [], after: ['film'] }],
  [
    'a film that the course has stopped',
    { then: ['wait', 'play film'], press: 'pause film', meanwhile: [] },
  ],
  ['a film that is over', { then: ['wait', 'play film'], stay: 11, meanwhile: [] }],
  ['a film that plays meanwhile', { then: ['wait', 'play film'], meanwhile: ['film'] }],
  ['a film whose end leads on', { press: 'play film', leader: 'film', meanwhile: ['film'] }],
];

/** What waits. */
type Place = 'slide' | 'slide below a layer' | 'layer' | 'slide in a frame';

function open(place: Place, { first = [], then = ['wait'], leader }: Story): Screen {
  // The same story is told on the slide itself or on its layer, so the paths of its cues and
  // buttons start from whichever of the two waits.
  const here = place === 'layer' ? `${QUAY}.tip` : QUAY;
  const objRef = { type: 'string', value: here } as const;
  const actionOf = (step: Step): ActionRecord => {
    // Both fixed steps are picked out before the split at the space, or 'go on' would become a
    // media_pause of something called on. 'play guide' on the slide becomes a media_play of
    // _player.scene.quay.guide.
    if (step === 'wait') return { kind: 'pause_animations', objRef };
    if (step === 'go on') return { kind: 'resume_timeline', objRef };
    const [verb, id] = step.split(' ');
    return mediaAction(verb === 'play' ? 'media_play' : 'media_pause', `${here}.${id}`);
  };
  // Without a leader the end of a medium sets nothing off, and the slide has to go on waiting
  // after it.
  const ends = (id: string): TriggerRecord[] =>
    id === leader ? [{ kind: 'onmediacomplete', actions: [actionOf('go on')] }] : [];
  const sound = (id: string) =>
    ({ kind: 'audio', id, assetId: media.indexOf(id), events: ends(id) }) as const;
  const data = { videodata: { assetId: media.indexOf('film') } };
  const film = { ...kept, kind: 'video', data, events: ends('film') } as const;
  // With the wait at two of five seconds, a waiting slide stands at 2, and three more seconds take
  // it to its end at 5. The expected times below rest on these numbers.
  const stage = {
    duration: 5000,
    cues: [
      { time: 1000, actions: first.map(actionOf) },
      { time: 2000, actions: then.map(actionOf) },
    ],
    objects: [{ id: 'film', record: film }],
    record: { ...kept, audiolib: [sound('guide'), sound('horn')] },
  };
  const steps: Step[] = ['go on', 'play horn', 'play film', 'pause film'];
  // A button bears its step as its id, space included, so press('play horn') finds the one for the
  // horn. The buttons lie on the slide even where the layer waits, and act on the layer's media
  // from there.
  const buttons = [
    ...steps.map((id) => ({ id, on: { onpress: [actionOf(id)] } })),
    { id: 'cover', on: { onpress: [showLayer(`${QUAY}.lid`)] } },
    { id: 'uncover', on: { onpress: [hideLayer(`${QUAY}.lid`)] } },
  ];
  const lid = { id: 'lid', record: { ...kept, pauseParent: true } };
  const start = { time: 0, actions: [showLayer(`${QUAY}.tip`)] };
  const quay =
    place === 'layer'
      ? { cues: [start], objects: buttons, layers: [{ id: 'tip', ...stage }], record: kept }
      : { ...stage, objects: [...stage.objects, ...buttons], layers: [lid] };
  const frame = { ...kept, kind: 'slideframe', startingslide: QUAY } as const;
  const pier = { id: 'pier', slide: kept, record: kept, objects: [{ id: 'frame', record: frame }] };
  return openCourse([
    ...(place === 'slide in a frame' ? [pier] : []),
    { id: 'quay', slide: kept, ...quay },
  ]);
}

function openCourse(slides: SlideSketch[]): Screen {
  videoManager.initialize({ assets: new Assets(library), firstSlideAssets: () => [2] });
  return openScreen({
    record: {
      assetLib: library,
      slideMap: { queueSize: 0, slideRefs: [{ id: 'scene.quay', assetIds: [0, 1, 2] }] },
      resume: { id: 'course', flashresume: true } as never,
    },
    windows: ['LightboxWnd_1'],
    slides: [...slides, { id: 'map' }],
  });
}

/**
 * Moves four clocks in step, a tenth of a second at a time: the screen's frames, the sound device,
 * the faked timers and the films, which are pushed along by hand unless they are paused. play(0.2)
 * makes two rounds. play(0) makes none, but promises and timers that are due still get their turn.
 */
async function play(seconds: number) {
  await vi.advanceTimersByTimeAsync(0);
  for (let frame = 0; frame < seconds * 10; frame += 1) {
    screen.frames.next(100);
    device.pass(0.1);
    vi.advanceTimersByTime(100);
    for (const film of screen.page.querySelectorAll('video')) {
      if (!film.paused) playTo(film, film.currentTime + 0.1);
    }
  }
  await vi.advanceTimersByTimeAsync(0);
}

/** What plays, and how far it is. Seconds. */
function heardAndSeen(): [id: string, at: number][] {
  // '/guide.mp3 at 1.5' is cut at the leading slash and at '.mp3 at ', which leaves 'guide' and
  // '1.5' once the piece before the slash is dropped.
  const sounds = device.playing().map((text) => text.split(/^\/|\.mp3 at /).slice(1));
  const films = [...screen.page.querySelectorAll('video')].filter(({ paused }) => !paused);
  return [
    ...sounds.map(([id, at]) => [String(id), Number(at)] as [string, number]),
    ...films.map(({ currentTime }) => ['film', currentTime] as [string, number]),
  ];
}
const playing = () => heardAndSeen().map(([id]) => id);

/** Seconds. */
function timeOf(place: Place): number {
  const quay = screen.presentation.resolvePath<Slide>(QUAY) as Slide;
  const layer = place === 'layer' ? quay.slideLayers().get('tip') : quay.getBaseLayer();
  // Rounding hides the tenths that extra frames add: 2100 ms counts as 2. If the layer isn't found
  // the result is NaN, which matches none of the expected times.
  return Math.round(Number(layer?.timeline().elapsedTime()) / 1000);
}

const press = (id: string) => screen.press(`${QUAY}.${id}`).release();

/**
 * A way begins when the story has run and ends with the learner back where they were. One that
 * relaunches the course uses start, which builds the same course again while localStorage keeps
 * what was saved.
 */
const ways: [words: string, leave: (start: () => Screen) => void | Promise<void>][] = [
  ['for who stays', () => {}],
  ...waysBack.map(([words, comeBack]): (typeof ways)[number] => [
    words,
    (start) => {
      screen = comeBack(screen, start);
    },
  ]),
  [
    'for who leaves again at once',
    () => {
      // Where the quay lies in a frame, home is the slide around it, so its id is asked for and
      // not written down. No time passes between the four moves.
      const home = String(screen.slide().id);
      for (const id of ['map', home, 'map', home]) screen.goTo(id);
    },
  ],
  [
    'after a relaunch below a lightbox',
    async (start) => {
      screen.goTo('map', 'LightboxWnd_1');
      dispatchEvent(new Event('pagehide'));
      screen.close();
      screen = start();
      await play(1);
      // The lightbox still lies over the slide after the relaunch, so the second just played must
      // have been silent. Its closing then lets the slide below take up its wait.
      expect(playing()).toEqual([]);
      pubSub.trigger(events.window.CLOSING);
    },
  ],
];

const places: Place[] = ['slide', 'slide below a layer', 'layer', 'slide in a frame'];

describe.each(places)('a waiting %s', (place) => {
  it.each(stories)('has %s', async (_, story) => {
    const { stay = 3, meanwhile, after = [], leader } = story;
    const isCovered = place === 'slide below a layer';
    // The ways share one test but not their state: storage is emptied and a new screen opened for
    // each. The words of the way go along as the message, to tell which one has failed.
    for (const [way, leave] of ways) {
      localStorage.clear();
      const start = () => open(place, story);
      screen = start();
      await play(3);
      if (story.press) press(story.press);
      await play(stay);
      if (isCovered) press('cover');
      await play(0.2);
      await leave(start);
      await play(0.2);
      if (isCovered) {
        expect(playing(), way).toEqual([]);
        press('uncover');
      }
      await play(0.2);
      expect([playing(), timeOf(place)], way).toEqual([meanwhile, 2]);
      // For who stays, a guide begun at 2 is about 4.6 seconds along by now. Who comes back hears
      // it from its beginning, some 0.4 seconds in. An empty list passes every() too, which is why
      // the expectation below also asks whether anything was to play.
      const isAnew = heardAndSeen().every(([, at]) => at < 1);
      expect(isAnew, way).toBe(way !== 'for who stays' || meanwhile.length === 0);
      // Long enough for a medium to end and for the three seconds that then remain of the slide.
      // With a leader it has reached 5; without one it still stands at 2, though the medium is
      // over.
      await play(15);
      expect(timeOf(place), way).toBe(leader ? 5 : 2);
      press('go on');
      await play(1);
      // The second after the press takes the slide from 2 to 3. One that its leader has already
      // brought to its end stays at 5.
      expect([playing(), timeOf(place)], way).toEqual([after, leader ? 5 : 3]);
      screen.close();
    }
  });
});

it('lets the slide play on where an earlier version has not told who speaks meanwhile', async () => {
  screen = open('slide', { then: ['wait', 'play guide'], leader: 'guide', meanwhile: [] });
  await play(4);
  screen.goTo('map');
  const quay = screen.presentation.resolvePath<Slide>(QUAY) as Slide;
  const [results = '', ...view] = new RecordReader(quay.getResumeData()).chunks();
  // The slide has been left first, so that the return reads this shortened record. It keeps the
  // results and the first six fields of the view and drops what follows. The slide then doesn't
  // wait for the guide, and runs from 2 to 5 within the last four seconds.
  quay.setResumeData(writeFields([results, ...view.slice(0, 6)], []));
  screen.goTo('quay');
  await play(4);
  expect(timeOf('slide')).toBe(5);
});

it('goes on at once where what leads it on can’t be loaded', async () => {
  // The tests of this file share audioManager, so the guide is dropped from it to be requested
  // anew. isSlow must be set before the screen opens, so that the requests stay open until the
  // loop below answers them.
  audioManager.forget('/guide.mp3');
  device.isSlow = true;
  screen = open('slide', { then: ['wait', 'play guide'], leader: 'guide', meanwhile: [] });
  await play(0);
  for (const url of device.requests) device.answer(url, url === '/guide.mp3' ? 404 : 200);
  await play(4);
  // Two seconds to the cue and two beyond it make 4. A slide that still waited for the guide would
  // stand at 2.
  expect(timeOf('slide')).toBe(4);
});

describe.each(waysBack)('%s', (_, comeBack) => {
  it.each<Place>(['slide', 'layer'])(
    'the learner’s film on a playing %s goes on',
    async (place) => {
      // The empty list replaces the default wait, so the slide or layer keeps running while the
      // film plays.
      const start = () => open(place, { then: [], meanwhile: [] });
      screen = start();
      await play(1);
      press('play film');
      await play(1);
      screen = comeBack(screen, start);
      await play(1);
      expect(playing()).toEqual(['film']);
    },
  );
});

const openers: [words: string, slide: Partial<SlideSketch>][] = [
  ['the first cue', { cues: [{ time: 0, actions: [showLayer(`${QUAY}.tip`)] }] }],
  ['a later cue', { cues: [{ time: 500, actions: [showLayer(`${QUAY}.tip`)] }] }],
  ['the slide’s start', { on: { onslidestart: [showLayer(`${QUAY}.tip`)] } }],
  ['a trigger before that', { on: { onbeforeslidein: [showLayer(`${QUAY}.tip`)] } }],
];

describe.each(openers)('a layer that opens with %s', (_, slide) => {
  it.each<[words: string, id: string, begin: ActionRecord, isPressed?: boolean]>([
    ['a narrator', 'guide', mediaAction('media_play', `${QUAY}.guide`)],
    [
      'a narrator for whom the learner asks',
      'guide',
      mediaAction('media_play', `${QUAY}.guide`),
      true,
    ],
    ['a film', 'film', mediaAction('media_play', `${QUAY}.film`)],
    ['a film that begins as it shows', 'film', show(`${QUAY}.film`)],
  ])('closes with the end of %s below it', async (_words, id, begin, isPressed = false) => {
    const events = [{ kind: 'onmediacomplete', actions: [hideLayer(`${QUAY}.tip`)] }] as const;
    // Showing the film is what begins it in this case, so it has to start out hidden. In the other
    // cases it is in view from the beginning.
    const autoplay = begin.kind === 'show';
    const data = { videodata: { assetId: media.indexOf('film') } };
    const film = { ...kept, kind: 'video', autoplay, data, events } as never;
    // The layer halts the slide but starts a medium that belongs to the slide. The end of that
    // medium closes the layer, which sets the slide free again. With isPressed the layer's start
    // does nothing, and the button begins the medium instead.
    const tip = {
      id: 'tip',
      record: { ...kept, pauseParent: true },
      on: { onslidestart: isPressed ? [] : [begin] },
      objects: [{ id: 'ask', on: { onpress: [begin] } }],
    };
    const quay: SlideSketch = {
      id: 'quay',
      duration: 5000,
      slide: kept,
      record: { ...kept, audiolib: [{ kind: 'audio', id: 'guide', assetId: 0, events }] } as never,
      objects: [{ id: 'film', isShown: !autoplay, record: film }],
      layers: [tip],
      ...slide,
    };
    const start = () => openCourse([quay]);
    for (const [way, leave] of ways) {
      localStorage.clear();
      screen = start();
      await play(1);
      if (isPressed) press('tip.ask');
      await play(1);
      expect(playing(), way).toEqual([id]);
      await leave(start);
      await play(1);
      expect(playing(), way).toEqual([id]);
      // Room for the rest of the medium and the five seconds of the slide. Reaching 5 shows that
      // the layer has closed, since the slide stands still below it.
      await play(16);
      expect(timeOf('slide'), way).toBe(5);
      screen.close();
    }
  });
});

it.each(['guide', 'film'])(
  'a layer that the end of its %s closes does so each time',
  async (id) => {
    const tip = `${QUAY}.tip`;
    const events = [{ kind: 'onmediacomplete', actions: [hideLayer(tip)] }] as const;
    const data = { videodata: { assetId: media.indexOf('film') } };
    const layer = {
      id: 'tip',
      duration: 15_000,
      cues: [{ time: 0, actions: [mediaAction('media_play', `${tip}.${id}`)] }],
      objects: [{ id: 'film', record: { ...kept, kind: 'video', data, events } }],
      record: { ...kept, audiolib: [{ kind: 'audio', id: 'guide', assetId: 0, events }] },
    };
    const start = () =>
      openCourse([{ id: 'quay', slide: kept, record: kept, layers: [layer] as never }]);
    screen = start();
    // The ways follow one another on one course with its storage left alone, so the later openings
    // meet a medium that has ended before. It must still play after 9 seconds and be over after
    // 11, well before the layer's own 15 have passed.
    for (const [way, leave] of ways.slice(0, 3)) {
      await leave(start);
      screen.run(showLayer(tip));
      await play(9);
      expect(playing(), way).toEqual([id]);
      await play(2);
      expect(screen.slide().slideLayers().activeLayers, way).toEqual([]);
    }
  },
);

it.each<[string, SlideSketch['cues'], string[], number]>([
  ['its slide has begun plays again', [playAt(0, `${QUAY}.film`)], ['film'], 2],
  ['a press has begun waits for the next one', [], [], 12],
])('a film that had led on and that %s, for who goes back', async (_, cues, heard, time) => {
  const events = [{ kind: 'onmediacomplete', actions: [goTo('map')] }] as const;
  const data = { videodata: { assetId: media.indexOf('film') } };
  const film = { id: 'film', record: { ...kept, kind: 'video', data, events } as never };
  const begin = { id: 'begin', on: { onpress: [mediaAction('media_play', `${QUAY}.film`)] } };
  const stage = { duration: 20_000, cues, objects: [film, begin] };
  screen = openCourse([{ id: 'quay', slide: kept, record: kept, ...stage }]);
  await play(0.1);
  if (!cues?.length) press('begin');
  await play(11);
  expect(screen.slide().id).toBe('map');
  screen.goTo('quay');
  await play(2);
  // Where a cue begins the film, the slide has started again from 0 and stands at 2. Where a press
  // did, the slide goes on from about 10, where the film's end led away, and stands at 12 with the
  // film silent.
  expect([playing(), timeOf('slide')]).toEqual([heard, time]);
  // It keeps its place for who leaves in the middle of it.
  for (const id of ['map', 'quay']) screen.goTo(id);
  await play(2);
  expect([playing(), timeOf('slide')]).toEqual([heard, time + 2]);
});
