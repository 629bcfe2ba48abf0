/*
 * Plays the course in other browser engines and checks what may differ among them: leaving and
 * coming back, sound without a fresh click, the layout of text, and the focus. Each browser is
 * started once and reused by its tests, which run in order and open their own address. The checks
 * are mostly strings of script, such as `SOUNDS` or `EDGES`, that `look` evaluates once and
 * `until` repeats in the page. Slides are changed through `alone`, or through `serveWith` where
 * their data has to differ.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, inject, it } from 'vitest';
import type { SlideRecord } from '../src/course-data/index.ts';
import { idOf } from '../tools/course/ids.ts';
import { type PackageChanges, packagePath } from '../tools/lms/packagePath.ts';
import { lmsPath } from '../tools/lms/page/launchOptions.ts';
import { hasBrowser, OTHER_BROWSERS } from '../tools/otherBrowsers.ts';
import { changedSlide } from './changedFiles.ts';
import { OtherBrowser } from './otherBrowsers/OtherBrowser.ts';
import { serveWith } from './otherBrowsers/serveWith.ts';

const pathOf = (scene: string, slide: string) => `_player.${idOf(scene)}.${idOf(slide)}`;

/** The course without an LMS. */
const alone = (changes: PackageChanges) =>
  `${inject('serverUrl')}${packagePath(changes)}index_lms_html5.html?StandAlone=true`;

/** A slide that leads on by itself, after so many milliseconds. */
const leadsOn = (from: string, after: number, scene: string, to: string) =>
  changedSlide(from, (slide) => {
    // Only the base layer's timeline decides when the slide ends. A slide without one stays as it
    // is.
    const { timeline } = slide.slideLayers.find((layer) => layer.isBaseLayer) ?? {};
    if (!timeline) return;
    timeline.duration = after;
    // Events at or after the new end are dropped: with 6000, one at 5999 stays and one at 6000
    // goes.
    timeline.events = timeline.events?.filter(({ time }) => time < after);
    const objRef = { type: 'string', value: pathOf(scene, to) } as const;
    const actions = [{ kind: 'gotoplay', objRef } as const];
    // Takes the place of all events that the slide had of its own, so that nothing else leads away
    // from it.
    slide.events = [{ kind: 'ontimelinecomplete', actions }];
  });

function spaceLetters({ slideLayers }: SlideRecord): void {
  const items = slideLayers.flatMap(({ objects = [] }) =>
    objects.flatMap((each) => each.textLib ?? []),
  );
  for (const item of items) {
    // False for an item without `vartext`, which the check of the type then passes over.
    const text = 'vartext' in item && item.vartext;
    if (typeof text === 'object') text.defaultBlockStyle.baseSpanStyle.spacing = 6;
  }
}

/**
 * Notes whether a sound plays in the audio context. Without a loudspeaker Firefox never runs that, but
 * it tells whether it would.
 */
function listen(): void {
  // This function is sent to the page as source text, so it must not use anything from outside its
  // own body. A browser that does not know `getAutoplayPolicy` is left as it is.
  const { getAutoplayPolicy } = navigator as { getAutoplayPolicy?(context: object): string };
  if (!getAutoplayPolicy) return;
  // The state is answered from the policy instead of from the real context, so the player finds it
  // running as soon as sound is allowed.
  Object.defineProperty(BaseAudioContext.prototype, 'state', {
    get() {
      return getAutoplayPolicy.call(navigator, this) === 'allowed' ? 'running' : 'suspended';
    },
  });
  const { start } = AudioBufferSourceNode.prototype;
  // Sets the mark that `SOUNDS` looks for, then starts the source as before, with the same
  // receiver and arguments.
  AudioBufferSourceNode.prototype.start = function (...times) {
    Object.assign(window, { hasSounded: true });
    start.apply(this, times);
  };
}

/**
 * Either way of playing counts: a source started in the audio context, or an audio element that
 * has moved on from its beginning.
 */
const SOUNDS = `window.hasSounded ||
  [...document.querySelectorAll('audio')].some((el) => !el.paused && el.currentTime > 0)`;
const FILM_PLAYS = `[...document.querySelectorAll('.slide video')]
  .some((el) => !el.paused && el.currentTime > 0.2)`;

/** The pieces of the line, in the order in which they are read. */
const HEBREW = `document.querySelector('.rich-text') && [...document.querySelectorAll('.rich-text text')]
  .filter(({ textContent }) => /שמי|Leila|ואני/.test(textContent))
  .map((piece) => piece.getBoundingClientRect().toJSON())`;

/** Of the lines that are as wide as the text, where the first letter begins and the last one ends. */
const EDGES = `[...document.querySelectorAll('.rich-text > :first-child > *')]
  .map((line) => [...line.querySelectorAll('text')].flatMap((part) =>
    [...part.textContent].flatMap((letter, place) => letter.trim() ? part.getExtentOfChar(place) : [])))
  .map((letters) => [letters[0].x, letters.at(-1).x + letters.at(-1).width])
  .filter(([, end]) => end > 600)`;

/** What has the focus, in the page around the course or in the course. */
const FOCUSED = `(top.document.activeElement.contentDocument ?? top.document).activeElement.tagName`;

/**
 * `sequential` takes back, within one browser, the running side by side that the outer `describe`
 * asks for: the tests share one window.
 */
const options = { sequential: true, timeout: 180_000 };

// The browsers run side by side, and each takes one test after the other.
describe.concurrent.each(OTHER_BROWSERS)('%s', (name) => {
  // A browser that is not installed on this machine is skipped and does not fail.
  describe.skipIf(!hasBrowser(name))('plays the course', options, () => {
    let browser: OtherBrowser;
    beforeAll(async () => {
      browser = await OtherBrowser.start(name);
    });
    beforeEach(async () => {
      try {
        // Also a sign of life: if the browser no longer answers, this throws, and a new one takes
        // its place.
        await browser.resize(1000, 600);
      } catch {
        // An engine that has crashed fails the test that it crashed in, and no other.
        await browser.close();
        browser = await OtherBrowser.start(name);
        await browser.resize(1000, 600);
      }
    });
    afterAll(() => browser.close());

    it('and says goodbye to the LMS, which brings the learner back to their place', async () => {
      await browser.open(inject('serverUrl'));
      await browser.click('Start the tour');
      await browser.reads('Pick a stop');
      await browser.closeTab();
      await browser.open(inject('serverUrl'));
      // The farewell of the closed tab has to have reached the storage before the learner resumes.
      await browser.until(`Object.values(localStorage).join().includes('"LMSFinish"')`);
      await browser.click('Resume');
      await browser.reads('Pick a stop');
    });

    it('and gives way to the next activity of the LMS, whose page begins anew after Back', async () => {
      const nextActivity = `${inject('serverUrl')}/package/lms/blank.html`;
      await browser.open(inject('serverUrl') + lmsPath({ standard: 'SCORM 2004', isStrict: true }));
      await browser.until('window.IsLoaded?.()');
      // The mark lives as long as this very page. If Back brought the old page out of the
      // browser's memory, the mark would still be there, and the wait below would not end.
      await browser.look('top.isOld = true');
      await browser.open(nextActivity);
      // Put off, so that the call can return before its page goes away.
      await browser.look('setTimeout(() => history.back())');
      await browser.until('window.IsLoaded?.() && !top.isOld');

      const address = `top.document.querySelector('iframe').contentWindow.location.href`;
      // The other way in which an LMS moves on: only the frame gets a new address, and the page
      // around it stays. The course must let go and not change that address again.
      await browser.look(`top.document.querySelector('iframe').src = '${nextActivity}'`);
      await browser.until(`!${address}.includes('index_lms')`);
      expect(await browser.look(address)).toBe(nextActivity);
    });

    // Safari forgets a click after five seconds, and then lets sound only those whom it has started.
    it('with sound and film on slides that come by themselves', async () => {
      // On a busy machine WebKit draws only a small page in time.
      await browser.resize(640, 400);
      // The first slide leads on after 6 seconds, longer than the five that a click counts for,
      // and the second after 2 more. No click comes after the one that starts the tour, so sound
      // and film have to begin without.
      const server = await serveWith({
        ...leadsOn('chart', 6000, 'quay', 'sounds'),
        ...leadsOn('sounds', 2000, 'quay', 'films'),
      });
      await browser.open(`${server.url}/package/index_lms_html5.html?StandAlone=true`);
      // Put in place before the click, so that the first sound is already noted.
      await browser.look(`(${listen})()`);
      await browser.click('Start the tour');
      await browser.reads('Pick a stop');
      await browser.until(SOUNDS);
      await browser.until(FILM_PLAYS);
      server.close();
    });

    it('from its start page, when it opens with a film', async () => {
      await browser.open(alone({ presentation: { entryPoint: pathOf('quay', 'films') } }));
      await browser.clickAt('.mobile-start-overlay .play-icon');
      await browser.until(FILM_PLAYS);
    });

    it('with Hebrew and English side by side in one line', async () => {
      await browser.open(alone({ presentation: { entryPoint: pathOf('aboard', 'notices') } }));
      const pieces = await browser.until<{ left: number; right: number }[]>(HEBREW);
      // The line is read from right to left, so each next piece lies to the left: the gap is the
      // left edge of one minus the right edge of the next. If one begins at 300 and the next ends
      // at 298, the gap is 2.
      const gaps = pieces.slice(1).map(({ right }, index) => (pieces[index]?.left ?? 0) - right);
      // Two gaps, so there must be exactly three pieces. The absolute value also catches pieces
      // that overlap.
      expect(gaps.map((gap) => Math.abs(gap) < 4)).toEqual([true, true]);
    });

    it('with a name for the entries of the menu that are not drawn yet', async () => {
      await browser.open(alone({}));
      await browser.reads('Setting off');
      const last = '.outline > ol > :last-child > .list-item';
      // Makes sure that the last entry is still undrawn: with this option `checkVisibility` is
      // false for content that the browser skips. Otherwise the name below would prove nothing.
      await browser.until(
        `!document.querySelector('${last}').checkVisibility({ contentVisibilityAuto: true })`,
      );
      expect(await browser.nameOf(last)).toBe('Your licence, 10 of 10');
    });

    it('with words that fill their lines to both edges', async () => {
      await browser.open(alone({ presentation: { entryPoint: pathOf('underway', 'voyage') } }));
      await browser.reads('passengers');
      const edges = await browser.look<number[][]>(EDGES);
      // Each line has to begin within half a pixel of 0 and end within half a pixel of 640.
      expect(edges).toEqual(edges.map(() => [expect.closeTo(0, 0), expect.closeTo(640, 0)]));
      // An empty list would pass the comparison above, so a minimum of lines is asked for.
      expect(edges.length).toBeGreaterThan(5);
    });

    it('with spaced letters that begin at the edge', async () => {
      // The welcome slide leads to the voyage after half a second, and the letters there are set 6
      // apart. Only the beginnings are compared, since the spacing is about the left edge here.
      const server = await serveWith({
        ...leadsOn('welcome', 500, 'underway', 'voyage'),
        ...changedSlide('voyage', spaceLetters),
      });
      await browser.open(`${server.url}/package/index_lms_html5.html?StandAlone=true`);
      await browser.reads('passengers');
      const starts = (await browser.look<number[][]>(EDGES)).map(([start]) => start);
      expect(starts).toEqual(starts.map(() => expect.closeTo(0, 0)));
      expect(starts.length).toBeGreaterThan(5);
      server.close();
    });

    it('in a frame that its LMS shows only when all has loaded', async () => {
      await browser.open(`${inject('serverUrl')}/package/lms/blank.html`);
      // While the course loads, its frame is hidden and has no size to measure. The frame shows
      // itself only in `onload`, and the course has to be usable from then on.
      await browser.look(`document.body.innerHTML = \`<iframe hidden onload="this.hidden = false"
        src="${alone({})}" style="width: 900px; height: 500px"></iframe>\``);
      await browser.click('Start the tour');
      await browser.reads('Pick a stop');
    });

    it('by the Tab key, which leads through a page on the slide and out of the course', async () => {
      const presentation = { entryPoint: pathOf('abroad', 'office') };
      const course = alone({ frame: 'no frame', presentation });
      await browser.open(`${inject('serverUrl')}/package/lms/blank.html`);
      await browser.look(`document.body.innerHTML =
        '<button>Before</button><iframe style="width: 900px; height: 500px"></iframe><a href="#">After</a>'`);
      await browser.look(`document.querySelector('iframe').src = '${course}'`);
      await browser.reads('The harbour office');
      // The focus starts on the button before the frame, so that the first Tab has to lead into
      // the course from outside.
      await browser.look(`top.document.querySelector('button').focus()`);
      const stops: string[] = [];
      // The link after the frame ends the walk. If the focus never gets out, twelve presses are
      // the limit, and the comparison fails instead of the loop running on.
      while (!stops.includes('A') && stops.length < 12) {
        await browser.press('Tab');
        // While the focus is in the course, the outer page names only the frame, so `FOCUSED`
        // looks one document deeper. A page on the slide is a frame in turn and shows up as
        // IFRAME.
        stops.push(await browser.look(FOCUSED));
      }
      // Something on the slide, the page that lies on it, something on the slide again, and then
      // the link outside. How many stops come before these does not matter.
      expect(stops.slice(-4)).toEqual(['DIV', 'IFRAME', 'DIV', 'A']);
    });
  });
});
