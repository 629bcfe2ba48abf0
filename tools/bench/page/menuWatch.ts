/** Uses the menu as a learner would, and notes how long it takes until that has been painted. */
const menuWatch = {
  /** Milliseconds; 0 while it is on its way. */
  took: 0,

  openPanel(): void {
    find('#tab-glossary').click();
    time(() => find('#tab-outline').click());
  },

  fold(): void {
    time(() => find('.is-scene:last-child > .list-item .icon-carrot').click());
  },

  /** Goes to another slide, which the menu then marks. */
  choose(): void {
    const entries = [...document.querySelectorAll<HTMLElement>('li:not(.is-scene) > .list-item')];
    const next = entries.find(
      ({ classList }) => !classList.contains('cs-viewed') && !classList.contains('cs-selected'),
    );
    time(
      () => next?.click(),
      () => next?.classList.contains('cs-selected') ?? true,
    );
  },

  search(words: string): void {
    const input = find<HTMLInputElement>('.area-secondary .search-input-element');
    input.value = words;
    input.dispatchEvent(new Event('input', { bubbles: true }));
    time(
      () => input.form?.requestSubmit(),
      () => document.querySelector('.panel-section-search:not(.hidden)') !== null,
    );
  },

  endSearch(): void {
    time(
      () => find('.area-secondary .search-clear > button').click(),
      () => document.querySelector('.panel-section-search.hidden') !== null,
    );
  },
};

function find<E extends HTMLElement>(selector: string): E {
  const element = document.querySelector<E>(selector);
  if (!element) throw new Error(`nothing on the page matches ${selector}`);
  return element;
}

/** Begins with a display frame, so that waiting for one does not count. */
function time(action: () => void, isDone = () => true): void {
  menuWatch.took = 0;
  requestAnimationFrame(() => {
    const start = performance.now();
    action();
    const look = () => {
      if (!isDone()) {
        requestAnimationFrame(look);
        return;
      }
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => {
        port1.close();
        menuWatch.took = performance.now() - start;
      };
      port2.postMessage(0);
    };
    look();
  });
}

Object.assign(window, { menuWatch });
