import type { EventName } from '../base/eventArguments.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { rawParams, stripPlayer } from '../base/utils.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { actionManager } from '../course/triggers/actionManager.ts';
import { detection } from '../device/detection.ts';
import type { HostWindow } from '../device/hostWindow.ts';
import { animationClock } from '../time/animationClock.ts';
import { automationPlayer } from './automationPlayer.ts';

// An outside program can drive the course: it films it frame by frame, or takes it through its
// slides. It has a player object to call, and is called back where the page, or the object that it
// has put there, has a function of that name.

/** Milliseconds of a frame, unless the program says otherwise. */
const FRAME_TIME = 33.33;

/** What the program hears of, without more. */
const NOTICES: Record<string, string> = {
  [events.window.MAIN_CREATED]: 'AutomationReady',
  [events.request.NEXT_SLIDE]: 'OnNextSlideRequesting',
  [events.loader.SHOW]: 'OnLoaderShown',
  [events.loader.HIDE]: 'OnLoaderHidden',
  [events.presentation.ENTER_FULLSCREEN]: 'OnEnterFullscreen',
  [events.presentation.EXIT_FULLSCREEN]: 'OnExitFullscreen',
};

/** What it hears with all that the event brings. */
const FORWARDS: Record<string, string> = {
  [events.slide.STARTED]: 'OnSlideStarted',
  [events.slide.TRANSITION_STARTED]: 'OnSlideTransition',
  [events.media.STARTED]: 'OnMediaStarted',
  ...(detection.isBrenn && { [events.tincan.STATEMENT]: 'LmsUpdate' }),
};

const page = globalThis as HostWindow & { g_nWidth?: number; g_nHeight?: number };
const query = rawParams(globalThis.location?.search.slice(1) ?? '');

// As the module loads: the learner's stored place is looked up before `initialize`.
if (query.automation === '1') {
  page.autoGreblin = true;
  actionManager.silenceActions = { trigger_next_slide: true, close_player: true };
}

export const automation = {
  /** Only while a program drives the course. */
  getPlayer: undefined as (() => object) | undefined,

  initialize(presentation: Presentation): void {
    if (!page.autoGreblin) return;
    const frameTime = Number(query.frametimems) || FRAME_TIME;
    for (const press of ['mousedown', 'touchstart']) {
      document.body.addEventListener(press, () => call('OnPlayerClicked'));
    }
    page.g_nWidth = presentation.display().width();
    page.g_nHeight = presentation.display().height();
    const forwards = { ...FORWARDS };
    if (query.overrideclock === '1') {
      animationClock.overrideClock(frameTime);
      forwards[events.video.STATE_CHANGED] = 'OnVideoEvent';
    }
    const player = automationPlayer(presentation, frameTime);
    automation.getPlayer = () => player;

    for (const [event, name] of Object.entries(NOTICES)) on(event, () => call(name));
    for (const [event, name] of Object.entries(forwards)) on(event, (...args) => call(name, args));
    pubSub.on(events.layer.TIMELINE_ACTIVATED, (layer) => {
      if (layer.isBaseLayer())
        call('OnSlideStarted', [stripPlayer(layer.getSlide().absoluteId ?? '')]);
    });
  },
};

const on = (event: string, handler: (...args: unknown[]) => void) =>
  pubSub.on(event as EventName, handler);

function call(name: string, args: unknown[] = []): void {
  const host = (page.vInterfaceObject ?? page) as Record<string, unknown>;
  const callback = host[name];
  if (typeof callback === 'function') callback.apply(host, args);
}
