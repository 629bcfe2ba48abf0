/** All that a page without a player does: it puts the next slide in place of the last. */

/** The slides' markup, and where the buttons lead. Written into the page. */
declare const bareSlides: { urls: string[]; buttons: Record<string, number> };

const place = document.getElementById('slide') as HTMLElement;
const slides: string[] = [];
let run = 0;

addEventListener('load', async () => {
  const moving = [...place.querySelectorAll<SVGElement>('[data-moves]')];
  if (moving.length > 0) move(moving, performance.now());
  for (const url of bareSlides.urls) slides.push(await (await fetch(url)).text());
});

addEventListener('mouseup', ({ target }) => {
  const id = (target as Element).closest('[data-model-id]')?.getAttribute('data-model-id') ?? '';
  const next = slides[bareSlides.buttons[id] ?? -1];
  if (next === undefined) return;
  place.innerHTML = next;
  run += 1;
  bringIn([...place.querySelectorAll<SVGElement>('.waits')], performance.now(), run);
});

/** From 300 pixels to the right and 200 above, with a quarter of a turn. */
function move(moving: SVGElement[], start: number): void {
  const now = performance.now() - start;
  for (const element of moving) {
    const left = Math.max(0, 1 - now / Number(element.dataset.moves));
    const turn = -90 * left;
    element.style.transform = `translate(${300 * left}px, ${-200 * left}px) rotate(${turn}deg)`;
  }
  requestAnimationFrame(() => move(moving, start));
}

function bringIn(waiting: SVGElement[], start: number, ownRun: number): void {
  while (waiting[0] && Number(waiting[0].dataset.at) <= performance.now() - start) {
    waiting.shift()?.classList.remove('waits');
  }
  if (waiting.length > 0 && run === ownRun) {
    requestAnimationFrame(() => bringIn(waiting, start, ownRun));
  }
}
