import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { appState } from '../course/appState.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';

const { VISIBILITY_HIDDEN, VISIBILITY_SHOWN } = events.detection;

/** While the learner looks at another tab, the course is silent. */
export function muteWhileHidden(): void {
  let volumeBefore: number | undefined;
  pubSub.on({
    [VISIBILITY_HIDDEN]: () => {
      // Silent already: a volume from before may be remembered elsewhere, and stays so.
      if (appState.currentVolume() === 0) return;
      volumeBefore = appState.currentVolume();
      pubSub.trigger(events.volume.CHANGED, 0);
    },
    [VISIBILITY_SHOWN]: () => {
      if (volumeBefore === undefined) return;
      pubSub.trigger(events.volume.CHANGED, volumeBefore);
      volumeBefore = undefined;
    },
  });
}

function watchPage(): void {
  document.addEventListener('visibilitychange', () =>
    pubSub.trigger(document.hidden ? VISIBILITY_HIDDEN : VISIBILITY_SHOWN),
  );
}

(vendorOverrides.detectVisibilityChange ?? watchPage)();
