// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { globalProvideData, scripts } from '../../base/dataSync.ts';
import { events } from '../../base/events.ts';
import { Model } from '../../base/Model.ts';
import { pubSub } from '../../base/pubSub.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { captionsManager } from '../../media/captionsManager.ts';
import { assets, playAt } from '../../testing/media.ts';
import { goTo, hideLayer, showLayer } from '../../testing/records.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';
import { type SoundDevice, soundDevice } from '../../testing/soundDevice.ts';

/**
 * The two cues meet at second 2. `adjustCaptions` counts both ends of a cue as due, so the tests
 * look at seconds 1, 3 and 5 and stay clear of that border. The voice tag comes out as "Anna: "
 * before the words, and the bare ampersand stays as it is.
 */
const FILE = `WEBVTT

00:00.000 --> 00:02.000
<v Anna>Bell & horn

00:02.000 --> 00:04.000
Cast off`;

let device: SoundDevice;
let screen: Screen;
/** What the frame's captions button was told last. */
let buttonShows: boolean | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  device = soundDevice();
  // Emptied for each test, so that a true or false comes from an event of that same test.
  buttonShows = undefined;
  const press = (id: string, action: ReturnType<typeof goTo>) => ({
    id,
    on: { onpress: [action] },
  });
  screen = openScreen({
    windows: ['LightboxWnd'],
    record: { assetLib: assets('guide.mp3').map((asset) => ({ ...asset, captions: 'guide.js' })) },
    slides: [
      {
        id: 'quay',
        duration: 20_000,
        cues: [playAt(0, 'guide')],
        record: { audiolib: [{ kind: 'audio', id: 'guide', assetId: 0 }] },
        objects: [
          press('open', showLayer('_parent.notice')),
          press('close', hideLayer('_parent.notice')),
          press('look', goTo('ship', 'LightboxWnd')),
        ],
        layers: [{ id: 'notice', record: { pauseParent: true } }],
      },
      { id: 'ship' },
    ],
  });
  pubSub.on(events.captions.SHOW_BUTTON, () => {
    buttonShows = true;
  });
  pubSub.on(events.captions.HIDE_BUTTON, () => {
    buttonShows = false;
  });
  // The caption file arrives at once, before `run` returns, so no test has to wait for it. Other
  // scripts still go to the former `run`.
  const { run } = scripts;
  scripts.run = (url, whenOver) => {
    if (url !== 'guide.js') return run(url, whenOver);
    globalProvideData('caption', JSON.stringify({ data: encodeURIComponent(FILE) }));
    whenOver();
  };
  // Comes after `openScreen`, because it takes the asset library from the opened presentation.
  captionsManager.initialize(
    { assets: screen.presentation.assetLib(), firstSlideAssets: () => [0] },
    new Model({ closed_captions: true }),
    windowManager,
  );
});
afterEach(() => {
  screen.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const captions = () => screen.page.querySelector('.caption')?.textContent;

/**
 * Slide, sound and timers each have a clock of their own, and none moves by itself. The frames
 * count in milliseconds, the device in seconds.
 */
function play(seconds: number) {
  screen.frames.play(seconds * 1000);
  device.pass(seconds);
  vi.advanceTimersByTime(250);
}

it('shows what is said when it is said, while the learner wants it', () => {
  play(1);
  expect(captions()).toBe('');
  pubSub.trigger(events.captions.ENABLE, true);
  expect(captions()).toBe('Anna: Bell & horn');
  play(2);
  expect(captions()).toBe('Cast off');
  // The frame has emptied its captions. This one is still being said.
  pubSub.trigger(events.slide.STARTED, 'scene.quay');
  // The event makes a captioned medium forget which cues it has shown. A tenth of a second later,
  // at 3.1, the second cue is still due and counts as new, so it is sent again.
  expect(captions()).toBe('');
  play(0.1);
  expect(captions()).toBe('Cast off');
  play(2);
  expect(captions()).toBe('');
});

it('leaves the words to be read while the learner has paused the slide, not under a layer', () => {
  pubSub.trigger(events.captions.ENABLE, true);
  play(1);
  const timeline = screen.slide().currentTimeline();
  timeline.togglePlayback();
  expect(captions()).toBe('Anna: Bell & horn');
  // The slide has to run again first, so that it is the layer's pause that takes the words away
  // and not the learner's.
  timeline.togglePlayback();
  screen.press('open');
  expect(captions()).toBe('');
});

it('shows what a lightbox says in the lightbox alone, on phones too', () => {
  screen.press('look');
  vi.spyOn(detection, 'isDesktop', 'get').mockReturnValue(false);
  pubSub.trigger(events.captions.ENABLE, true);
  // Sent without any medium, so only the choice of the window is tested. The expected texts are in
  // document order: the first place stays empty and the second has the words.
  pubSub.trigger(events.captions.ADD, {
    startTime: 0,
    endTime: 1,
    text: 'Ahoy',
    content: ['Ahoy'],
  });
  const places = [...screen.page.querySelectorAll('.caption')].map((each) => each.textContent);
  expect(places).toEqual(['', 'Ahoy']);
});

it('offers its button where something with captions can be heard', () => {
  // The screen was opened before the handlers above were listening. Leaving the quay and coming
  // back starts it once more with them in place.
  screen.goTo('ship');
  screen.goTo('quay');
  screen.frames.play(100);
  expect(buttonShows).toBe(true);
  screen.press('open');
  expect(buttonShows).toBe(false);
  screen.press('close');
  expect(buttonShows).toBe(true);
  screen.goTo('ship');
  expect(buttonShows).toBe(false);
});
