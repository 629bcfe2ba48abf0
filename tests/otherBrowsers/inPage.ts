// These functions are sent to the browser as they stand, so they know nothing but their arguments.

export interface Point {
  x: number;
  y: number;
}

/** The window of the course, in whichever frame of the page it is. */
export function courseWindow(page: Window): Window {
  const all = [page];
  for (const each of all) {
    if (each.document.getElementById('preso')) return each;
    all.push(...Array.from({ length: each.length }, (_, index) => each[index] as Window));
  }
  return page;
}

/** The middle of the first such element that nothing covers, as the whole page has it. */
export function placeOf(course: Window, selector: string, name?: string): Point | undefined {
  for (const el of course.document.querySelectorAll(selector)) {
    const words = el.getAttribute('aria-label') ?? el.textContent ?? '';
    if (name && words.replace(/\s+/g, ' ').trim() !== name) continue;
    const box = el.getBoundingClientRect();
    const middle = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
    const hit = course.document.elementFromPoint(middle.x, middle.y);
    if (!box.width || !hit || !(el.contains(hit) || hit.contains(el))) continue;
    for (let view = course; view.frameElement; view = view.parent) {
      const frame = view.frameElement.getBoundingClientRect();
      middle.x += frame.x;
      middle.y += frame.y;
    }
    return { x: Math.round(middle.x), y: Math.round(middle.y) };
  }
  return undefined;
}
