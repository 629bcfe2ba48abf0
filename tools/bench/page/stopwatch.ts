/**
 * Runs in a measured page before anything else, and notes times there: no message between
 * processes adds to them. All are milliseconds after the page's navigation.
 */
export const stopwatch = {
  /** When the last mouse button went up. */
  released: 0,
  /** When a slide was painted, with its pictures and in its own fonts. */
  painted: 0,

  /** Starts to watch for the slide whose last object has this id. */
  watchFor(id: string): void {
    stopwatch.painted = 0;
    const look = () => {
      const object = document.querySelector(`[data-model-id="${id}"]`);
      if (object && isSeen(object) && hasFonts(object) && hasPictures()) afterThisFrame(noteTime);
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  },
};

const isSeen = (object: Element): boolean =>
  object.checkVisibility({ opacityProperty: true, visibilityProperty: true });

function hasFonts(object: Element): boolean {
  // Browsers ask for a font when they lay out its first text.
  object.getBoundingClientRect();
  return document.fonts.status === 'loaded';
}

const hasPictures = (): boolean =>
  [...document.querySelectorAll('image')].every(
    ({ href }) => performance.getEntriesByName(new URL(href.baseVal, document.baseURI).href)[0],
  );

function noteTime(): void {
  stopwatch.painted = performance.now();
}

/** A message comes in once the frame that is being made has been painted. */
function afterThisFrame(callback: () => void): void {
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = () => {
    port1.close();
    callback();
  };
  port2.postMessage(0);
}

addEventListener(
  'mouseup',
  (event) => {
    stopwatch.released = event.timeStamp;
  },
  true,
);
Object.assign(window, { stopwatch });
