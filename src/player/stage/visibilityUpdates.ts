import { displayFrames } from '../time/displayFrames.ts';

interface Updated {
  isMounted: boolean;
  updateTrueVisibility(): void;
}

/** Views whose visibility is to be worked out, each once. */
const waiting = new Set<Updated>();
/** Layers that are being sought. */
const holding = new Set<unknown>();
let isFrameAsked = false;

/**
 * Puts off the question which objects show while they come and go. A seek takes a layer's objects
 * off the stage and plays its cues again: a web object that seems to leave and return with every
 * step of the seek bar would load anew each time.
 */
export const visibilityUpdates = {
  hold(layer: unknown): void {
    holding.add(layer);
  },

  release(layer: unknown): void {
    if (holding.delete(layer) && !visibilityUpdates.isHeld()) update();
  },

  isHeld: (): boolean => holding.size > 0,

  /** At the end of what holds, at the next display frame at the latest. */
  soon(view: Updated): void {
    waiting.add(view);
    if (isFrameAsked) return;
    isFrameAsked = true;
    displayFrames.request(() => {
      isFrameAsked = false;
      if (!visibilityUpdates.isHeld()) update();
    });
  },
};

function update(): void {
  const views = [...waiting];
  waiting.clear();
  for (const view of views) {
    if (view.isMounted) view.updateTrueVisibility();
  }
}
