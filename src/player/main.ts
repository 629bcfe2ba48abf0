/*
 * Loads the course data, sets up the services, renders the view and starts the course. The
 * requests for presentation, player and drawings go out together; once all have come, prepare
 * finds out whether sound or video needs a gesture, and initializeServices returns the open
 * question whether the learner resumes. When the fonts and the launch page are ready the view is
 * rendered, and the answer to that question then starts the course. All steps share the one
 * presentation and the one player made here.
 */
import './device/preparePage.ts';
import './stage/gestures/allEvents.ts';
import { debug } from './base/debug.ts';
import { throwError } from './base/errorManager.ts';
import { events } from './base/events.ts';
import { pubSub } from './base/pubSub.ts';
import { resolver } from './base/resolver.ts';
import { after, isResolved, type Vow, when } from './base/vow.ts';
import { appState } from './course/appState.ts';
import { Player } from './course/frame/Player.ts';
import { Presentation } from './course/scenes/Presentation.ts';
import { slideNumberManager } from './course/scenes/slideNumberManager.ts';
import { session } from './course/session/session.ts';
import { actionator } from './course/triggers/actionator.ts';
import { slideRequests } from './course/windows/slideRequests.ts';
import { slidesController } from './course/windows/slidesController.ts';
import { windowManager } from './course/windows/windowManager.ts';
import { pageScriptsRun } from './device/pageScripts.ts';
import { svgManager } from './drawing/svgManager.ts';
import { followTranslation } from './drawing/translatedLines.ts';
import { AppView } from './frame/AppView.tsx';
import { whenShown } from './frame/launchPage.ts';
import { pageWindowHost } from './frame/windows/windowHost.ts';
import { authorApi } from './hosts/authorApi.ts';
import { automation } from './hosts/automation.ts';
import { previewHelper } from './hosts/previewHelper.ts';
import { printer } from './hosts/printer.ts';
import { webObjectHelper } from './hosts/webObjectHelper.ts';
import { windowOpen } from './hosts/windowOpen.ts';
import { assetManager } from './media/assetManager.ts';
import { audioManager } from './media/audioManager.ts';
import { captionsManager } from './media/captionsManager.ts';
import type { CourseMedia } from './media/courseMedia.ts';
import { fontManager } from './media/fontManager.ts';
import { music } from './media/music.ts';
import { tryPicturesAgain } from './media/secondTries.ts';
import { videoManager } from './media/videoManager.ts';
import { analyticsHelper } from './reporting/analyticsHelper.ts';
import { tinCan, zel } from './reporting/lateChannels.ts';
import { lms } from './reporting/lms.ts';
import { keyManager } from './view/keyboard/keyManager.ts';
import { scaler } from './view/scaler.ts';
import { stringTabler } from './view/stringTabler.ts';
import { h, render } from './view/view.ts';

// The start-up, top to bottom in the order in which it happens. Each step relies on the ones
// before it: services hear `data:initialized` in the order in which they were set up, and what
// the learner's stored progress restores must be under way before the course starts.

const presentation = new Presentation();
const player = new Player();

/**
 * Asked for before the data, so that both come side by side; prepare waits for it later.
 */
const pageScripts = pageScriptsRun();
const presentationData = presentation.fetch();
// On their way while the other data come.
const fonts = presentationData.then(() => fontManager.loadFonts(presentation));

// One failure among the three is enough for the message, and prepare then never runs.
when(presentationData, player.fetch(), svgManager.fetch())
  .fail(() => {
    throwError('init', 'initialization', 'Could not load presentation data');
    globalThis.tellNotLoaded?.();
  })
  .done(prepare);

/** What fails from here to the first view, the launch page tells: there is nothing else to see. */
function prepare(): void {
  const shown = whenShown();
  resolver.initialize(presentation);
  // This has to come before the media managers: firstSlideAssets, which they are handed, looks the
  // slide up through slidesController.
  slidesController.initialize(presentation);
  const media = { assets: presentation.assetLib(), firstSlideAssets };
  // The order fixes which answer is which below: audio first, then video. What pageScripts brings
  // is not read.
  const needsGesture = [audioManager.prepare(media), videoManager.initialize(media)];
  when(...needsGesture, pageScripts).done((forAudio: boolean, forVideo: boolean) => {
    // The services don't wait for fonts or launch page, so the resume question is already under
    // way while those are still coming. One yes, from audio or from video, is enough for the
    // overlay.
    const resumeQuestion = initializeServices(media, forAudio || forVideo);
    after(fonts, shown).done(() => {
      const app = renderApp(forAudio || forVideo);
      resumeQuestion.always(() => startCourse(app, isResolved(resumeQuestion)));
    });
  });
}

/** Nothing while the course starts with a draw: which slide comes first is still open. */
function firstSlideAssets(): number[] | undefined {
  // Without a slide the result is undefined; a slide whose assets can't be looked up gives an
  // empty list. The two mean different things: not known yet, and nothing to load.
  const slide = slidesController.getSlide(presentation.entryPoint());
  return slide && (slidesController.getRef(slide)?.assetIds() ?? []);
}

/** Gives the question whether the learner goes on where they were. */
function initializeServices(media: CourseMedia, needsOverlay: boolean): Vow {
  // webObjectHelper is handed over before its own initialize has run. Its getResumer can bear
  // that: getItem waits on a connection that exists from the start and is settled only by that
  // later call or by the host's answer.
  const resumeQuestion = session.initialize(presentation, needsOverlay, {
    tinCan,
    zel,
    lms,
    webObject: webObjectHelper,
  });
  automation.initialize(presentation);
  windowManager.initialize(presentation.display(), pageWindowHost);
  slideRequests.initialize();
  keyManager.initialize(windowManager);
  windowOpen.initialize(presentation);
  assetManager.initialize(presentation.assetLib());
  music.initialize(presentation, appState, windowManager);
  actionator.initialize(player, presentation, printer, webObjectHelper);
  stringTabler.initialize(player);
  authorApi.initialize(presentation);
  webObjectHelper.initialize(presentation);
  printer.initialize(presentation);
  analyticsHelper.initialize();
  // This comes after webObjectHelper.initialize, which listens for the event once. Until it has
  // heard it, a player event sent by the host is answered with an error.
  pubSub.trigger(events.data.INITIALIZED);
  scaler.initialize();
  followTranslation();
  tryPicturesAgain();
  captionsManager.initialize(
    media,
    player.controlOptions().controls(),
    windowManager,
    presentation.playerVars()?.variables().get('displayCaptions'),
  );
  slideNumberManager.initialize(windowManager, presentation, player);
  return resumeQuestion;
}

function renderApp(needsOverlay: boolean): AppView {
  const ref = { current: null as AppView | null };
  const props = { presentation, player, state: appState, needsOverlay, ref };
  render(h(AppView, props), document.getElementById('preso') as HTMLElement);
  // The reference is read right after render, which mounts the view before it returns. The debug
  // and preview helpers below need the finished view or what it stands on, so they follow it.
  const app = ref.current as AppView;
  debug.initialize(presentation, player, app);
  previewHelper.initialize(player, presentation);
  return app;
}

/**
 * isResumed is true only if the resume question was resolved. A rejected one starts the course
 * too, but then the first slide has to be requested here.
 */
function startCourse(app: AppView, isResumed: boolean): void {
  app.initKeyboardShortcuts();
  pubSub.trigger(events.loader.REMOVE_TITLE);
  pubSub.trigger(events.main.PREPARE_AUDIO, presentation);
  videoManager.prepare();
  // Without a path: the window manager goes to the entry point.
  if (!isResumed) pubSub.trigger(events.request.NEXT_SLIDE);
  // The session is told in both cases, and only after a new start has asked for its first slide.
  session.courseStarted(isResumed);
}
