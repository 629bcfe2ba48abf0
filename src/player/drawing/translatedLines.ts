/**
 * The letters of a drawn line have places of their own, which fit no other words. Some browsers
 * translate a page by writing into its lines. There the letters then follow each other, and are
 * smaller where they need more room than there is.
 */
export function followTranslation(): void {
  // Nobody else writes into a line: a text of the course that changes gets new ones.
  new MutationObserver((changes) => {
    for (const { target } of changes) {
      if (target.parentNode instanceof SVGTSpanElement) letFollow(target.parentNode);
    }
  }).observe(document.body, { characterData: true, subtree: true });
}

function letFollow(line: SVGTSpanElement): void {
  const places = line.getAttribute('x')?.split(' ').map(Number) ?? [];
  if (places.length < 2) return;
  const room = roomOf(line, places);
  line.setAttribute('x', String(places[0]));
  line.setAttribute('y', heightOf(line));
  const length = line.getComputedTextLength();
  if (length > room) line.setAttribute('font-size', `${room / length}em`);
}

/** A line may grow up to its margin, but not over its other parts, such as a word in bold. */
function roomOf(line: SVGTSpanElement, places: readonly number[]): number {
  const [start = 0] = places;
  const former = ((places.at(-1) ?? 0) - start) * (places.length / (places.length - 1));
  const drawing = line.ownerSVGElement as SVGSVGElement;
  const parts = [...drawing.querySelectorAll('tspan')].filter(
    (each) => heightOf(each) === heightOf(line),
  );
  return parts.length > 1 ? former : Math.max(former, drawing.viewBox.baseVal.width - 2 * start);
}

const heightOf = (line: SVGTSpanElement): string => line.getAttribute('y')?.split(' ')[0] ?? '';
