import { presses } from '../../course/triggers/presses.ts';

/** A finger, a button or a key went down, and the click that may follow belongs to it. */
let hasBegun = false;

function begin(event: Event): void {
  hasBegun = true;
  presses.begin(event.timeStamp, 'code' in event ? String(event.code) : undefined);
}

/** Screen readers click without pressing. */
function beginWithClick({ timeStamp }: Event): void {
  if (!hasBegun) presses.begin(timeStamp);
  hasBegun = false;
}

addEventListener('pointerdown', begin, true);
addEventListener('keydown', begin, true);
addEventListener('click', beginWithClick, true);
