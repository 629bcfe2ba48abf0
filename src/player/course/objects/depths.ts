/** Where the next object that is brought to the front comes to lie, on any slide. */
let nextDepth = 1000;

export function takeFrontDepth(): number {
  nextDepth += 1;
  return nextDepth - 1;
}

/** An object lies there already, from another visit: what comes to the front must pass it. */
export function raiseFrontDepth(depth: number): void {
  if (depth >= nextDepth) nextDepth = depth + 1;
}

let lastDragDepth = 1500;

/** What the learner takes up lies above all that was dragged before, on this visit or another. */
export function takeDragDepth(): number {
  lastDragDepth = Math.max(lastDragDepth + 1, nextDepth);
  return lastDragDepth;
}
