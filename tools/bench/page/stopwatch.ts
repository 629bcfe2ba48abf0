/** All times are milliseconds after the page's navigation. */
export interface Arrival {
  /** When the last mouse button went up. */
  released: number;
  /** When the slide was painted, with its pictures and in its own fonts. */
  painted: number;
}

let released = 0;

/**
 * Runs in a measured page before anything else, and notes times there: no message between
 * processes adds to them.
 */
const stopwatch = {
  arrival: undefined as Promise<Arrival> | undefined,

  /** Starts to watch for the slide whose last object has this id. */
  watchFor(id: string): void {
    const find = () => document.querySelector(`[data-model-id="${id}"]`);
    stopwatch.arrival = new Promise((resolve) => {
      once(find, () =>
        atFrameEnds(() => {
          const object = find();
          const isThere = object && isSeen(object) && hasFonts(object) && hasPictures();
          if (isThere) afterThisFrame(() => resolve({ released, painted: performance.now() }));
          return !isThere;
        }),
      );
    });
  },
};

/** The page makes no frames for the stopwatch until there is something to look at. */
function once(find: () => Element | null, callback: () => void): void {
  const observer = new MutationObserver(() => {
    if (!find()) return;
    observer.disconnect();
    callback();
  });
  observer.observe(document, { childList: true, subtree: true });
}

const isSeen = (object: Element): boolean =>
  object.checkVisibility({ opacityProperty: true, visibilityProperty: true });

function hasFonts(object: Element): boolean {
  // Browsers ask for a font when they lay out its first text.
  object.getBoundingClientRect();
  return document.fonts.status === 'loaded';
}

function hasPictures(): boolean {
  const addresses = new Set(
    [...document.querySelectorAll('image')].map(({ href }) => href.baseVal),
  );
  return [...addresses].every(
    (address) => performance.getEntriesByName(new URL(address, document.baseURI).href).length > 0,
  );
}

/**
 * Calls back in every frame for as long as the answer is true, this one included, after all that the
 * page itself does in it: browsers tell last of a box that has another size, so one changes with each
 * frame.
 */
function atFrameEnds(callback: () => boolean): void {
  const box = document.createElement('div');
  box.style.cssText = 'position: fixed; top: 0; width: 1px; contain: strict; visibility: hidden';
  const resize = () => {
    if (!box.isConnected) document.documentElement.append(box);
    box.style.height = box.style.height === '1px' ? '2px' : '1px';
  };
  const observer = new ResizeObserver(() => {
    if (callback()) requestAnimationFrame(resize);
    else {
      observer.disconnect();
      box.remove();
    }
  });
  observer.observe(box);
  resize();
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
    released = event.timeStamp;
  },
  true,
);
Object.assign(window, { stopwatch });
