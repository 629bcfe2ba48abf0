/*
 * Sends one event about the launch by way of a hidden iframe. Once the first slide has mounted and
 * shows, the frame is opened and the event handed to it, where it waits until the frame says that
 * it has loaded. When the frame reports its request as sent, it is removed, and later messages go
 * nowhere. The variable `frame` holds this state: it is set from the opening until that report.
 */
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { randomId } from '../base/randomId.ts';
import { Deferred } from '../base/vow.ts';
import type { Slide } from '../course/slide/Slide.ts';
import type { PageSettings } from '../device/pageSettings.ts';
import { whenFirstSlideShows } from '../time/firstSlide.ts';
import { browserName, systemName } from './systemNames.ts';

/** Without any of them the event says too little. */
const NEEDED = ['productChannel', 'publishSource', 'aid', 'cid', 'playerVersion'] as const;

/** A hidden page beside the launch page, which sends the event for us. */
interface Frame {
  /**
   * Stands in the frame's address and in each message both ways, so that either side can tell what
   * belongs to this launch.
   */
  id: string;
  element: HTMLIFrameElement;
  loaded: Deferred;
}

const settings: Partial<PageSettings> = globalThis.globals ?? {};
/**
 * Decided once, as the module loads. A setting that is left out forbids it just as true does.
 */
const isAllowed = settings.suppressAnalytics === false && !location.protocol.includes('file');
let frame: Frame | undefined;

/** Tells the makers of the player, once a launch, what it runs on and how long it took to start. */
export const analyticsHelper = {
  initialize(): void {
    if (!isAllowed) return;
    pubSub.once(events.slide.HAS_MOUNTED, (_view, slide) => {
      // Taken here, since the wait for the slide to show would otherwise count as well.
      const timeToLoad = Math.round(performance.now());
      // A frame is a page more to set up, and the learner waits for the slide.
      whenFirstSlideShows(() => {
        // Has to come first: without a frame the next call returns at once.
        frame = openFrame();
        analyticsHelper.sendMessage('player_course_load', describeLaunch(slide, timeToLoad));
      });
    });
  },

  sendMessage(event: string, properties: object): void {
    // An empty text or false counts as given, null and undefined do not.
    const isComplete = NEEDED.every((name) => settings[name] != null);
    if (!frame || !isComplete) return;
    const { id, element, loaded } = frame;
    const message = { id, event, properties, aid: settings.aid };
    loaded.done(() => element.contentWindow?.postMessage(message, '*'));
  },
};

function openFrame(): Frame {
  const id = randomId();
  const element = document.createElement('iframe');
  element.id = 'analytics-frame';
  element.src = `analytics-frame.html#${id}`;
  element.setAttribute('aria-hidden', 'true');
  element.tabIndex = -1;
  Object.assign(element.style, { position: 'fixed', left: '-1000px', top: '0' });
  // Listens before the frame is in the document, so that its first message cannot be missed.
  addEventListener('message', onMessage);
  document.body.append(element);
  return { id, element, loaded: new Deferred() };
}

/**
 * The frame says 'loaded' first, which lets waiting messages go, and 'xhr sent' later, which ends
 * it.
 */
function onMessage({ source, data }: MessageEvent): void {
  if (!frame || source !== frame.element.contentWindow || data?.id !== frame.id) return;
  if (data.message === 'loaded') frame.loaded.resolve();
  if (data.message !== 'xhr sent') return;
  frame.element.remove();
  removeEventListener('message', onMessage);
  frame = undefined;
}

const describeLaunch = (slide: Slide, timeToLoad: number) => ({
  os: systemName(navigator.userAgent),
  browser: browserName(navigator.userAgent),
  playerVersion: settings.playerVersion,
  playerType: 'HTML5',
  lmsPresent: settings.lmsPresent,
  tinCanPresent: settings.tinCanPresent,
  zelSupport: settings.zelSupport,
  protocol: location.protocol.replace(':', ''),
  productChannel: settings.productChannel,
  publishSource: settings.publishSource,
  cid: settings.cid,
  timeToLoad,
  resumePrompt: slide.isMessageSlide(),
  canDownloadFonts: widthOf('font-test-download') !== widthOf('font-test-default'),
});

/**
 * A probe that is not in the page counts as 0 wide. If both are missing they are equal, and fonts
 * count as not downloadable. Fractions are cut off, so 80.2 and 80.9 are the same width.
 */
function widthOf(probeId: string): number {
  const probe = document.getElementById(probeId) as SVGTextContentElement | null;
  return Math.floor(probe?.getComputedTextLength() ?? 0);
}
