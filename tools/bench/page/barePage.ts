/** All that a page without a player does: it puts the next slide in place of the last. */

/** The slides' markup, and where the buttons lead. Written into the page. */
declare const bareSlides: { urls: string[]; buttons: Record<string, number> };

const place = document.getElementById('slide') as HTMLElement;
const slides: string[] = [];
let run = 0;

addEventListener('load', async () => {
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

function bringIn(waiting: SVGElement[], start: number, ownRun: number): void {
  while (waiting[0] && Number(waiting[0].dataset.at) <= performance.now() - start) {
    waiting.shift()?.classList.remove('waits');
  }
  if (waiting.length > 0 && run === ownRun) {
    requestAnimationFrame(() => bringIn(waiting, start, ownRun));
  }
}
