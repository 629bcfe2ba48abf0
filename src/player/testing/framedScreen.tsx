import { appState } from '../course/appState.ts';
import type { Player } from '../course/frame/Player.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { playerGlobals } from '../course/scenes/playerGlobals.ts';
import { AppView } from '../frame/AppView.tsx';
import type { CourseSketch } from './openCourse.ts';
import { openOnPage, type Screen } from './screen.tsx';

/** A small course with the frame around its slides, as a learner has it. */
export const openFramedScreen = (sketch: CourseSketch): Screen =>
  openOnPage(sketch, () => (
    <AppView
      presentation={playerGlobals.presentation as Presentation}
      player={playerGlobals.player as Player}
      state={appState}
      needsOverlay={false}
    />
  ));
