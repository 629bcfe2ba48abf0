import './helpers/preparePage.ts';
import './views/events/allEvents.ts';
import { actionator } from './helpers/actionator.ts';
import { appState } from './helpers/appState.ts';
import { assetManager } from './helpers/assetManager.ts';
import { audioManager } from './helpers/audio/audioManager.ts';
import { authorApi } from './helpers/authorApi.ts';
import { debug } from './helpers/debug.ts';
import { throwError } from './helpers/errorManager.ts';
import { events } from './helpers/events.ts';
import { fontManager } from './helpers/fontManager.ts';
import { keyManager } from './helpers/keyManager.ts';
import { printer } from './helpers/printer.ts';
import { pubSub } from './helpers/pubSub.ts';
import { resolver } from './helpers/resolver.ts';
import { resumer } from './helpers/resume/resumer.ts';
import { scaler } from './helpers/scaler.ts';
import { slideNumberManager } from './helpers/slideNumberManager.ts';
import { slidesController } from './helpers/slidesController.ts';
import { stringTabler } from './helpers/stringTabler.ts';
import { svgManager } from './helpers/svg/svgManager.ts';
import './helpers/templateManager.ts';
import { videoManager } from './helpers/videoManager.ts';
import { isResolved, type Vow, when } from './helpers/vow.ts';
import { windowManager } from './helpers/windowManager.ts';
import { windowOpen } from './helpers/windowOpen.ts';
import { Player } from './models/player/Player.ts';
import { Presentation } from './models/presentation/Presentation.ts';
import { h, render } from './platform/view.ts';
import type { App } from './views/App.ts';
import { viewClass } from './views/registry.ts';
import './views/viewMap.ts';

// The start-up, top to bottom in the order in which it happens. Each step relies on the ones
// before it: services hear `data:initialized` in the order in which they were set up, and what
// the learner's stored progress restores must be under way before the course starts.

const presentation = new Presentation();
const player = new Player();

const presentationData = presentation.fetch();
// On their way while the other data come.
const fonts = presentationData.then(() => fontManager.loadFonts(presentation));

when(presentationData, player.fetch(), svgManager.fetch())
  .fail(() => throwError('init', 'initialization', 'Could not load presentation data'))
  .done(prepare);

function prepare(): void {
  resolver.initialize(presentation);
  slidesController.initialize(presentation);
  const needsGesture = [audioManager.prepare(presentation), videoManager.initialize(presentation)];
  when(...needsGesture.map(orFalse)).done((forAudio: boolean, forVideo: boolean) => {
    const resumeQuestion = initializeServices(forAudio || forVideo);
    fonts.always(() => {
      const app = renderApp(forAudio || forVideo);
      resumeQuestion.always(() => startCourse(app, isResolved(resumeQuestion)));
    });
  });
}

/** A course starts without the sound or the video that could not be prepared. */
const orFalse = (answer: Vow<[boolean]>): Vow<[boolean]> => answer.then(null, () => false);

/** Gives the question whether the learner goes on where they were. */
function initializeServices(needsOverlay: boolean): Vow {
  const resumeQuestion = resumer.initialize(presentation, needsOverlay);
  windowManager.initialize(presentation.display());
  keyManager.initialize(windowManager);
  windowOpen.initialize(presentation);
  assetManager.initialize(presentation.assetLib());
  actionator.initialize(player, presentation);
  stringTabler.initialize(player);
  authorApi.initialize(presentation);
  printer.initialize(presentation);
  pubSub.trigger(events.data.INITIALIZED);
  scaler.initialize();
  slideNumberManager.initialize(windowManager, presentation, player);
  return resumeQuestion;
}

function renderApp(needsOverlay: boolean): App {
  const ref = { current: null as App | null };
  const props = { presentation, player, state: appState, needsOverlay, ref };
  render(h(viewClass('views/App'), props), document.getElementById('preso') as HTMLElement);
  const app = ref.current as App;
  debug.initialize(presentation, player, app);
  return app;
}

function startCourse(app: App, isResumed: boolean): void {
  app.initKeyboardShortcuts();
  pubSub.trigger(events.loader.REMOVE_TITLE);
  pubSub.trigger(events.main.PREPARE_AUDIO, presentation);
  // Without a path: the window manager goes to the entry point.
  if (!isResumed) pubSub.trigger(events.request.NEXT_SLIDE);
  resumer.courseStarted(isResumed);
}
