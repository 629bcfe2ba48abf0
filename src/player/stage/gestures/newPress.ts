import { presses } from '../../course/triggers/presses.ts';

/** A finger, a button or a key went down, and the click that may follow belongs to it. */
let hasBegun = false;

function begin(event: Event): void {
  hasBegun = true;
  presses.begin(event.timeStamp, 'code' in event ? String(event.code) : undefined);
}

/** Screen readers press without a pointer, and some only click. */
function beginWithoutPointer(event: Event): void {
  if (!hasBegun) begin(event);
  hasBegun = event.type !== 'click';
}

addEventListener('pointerdown', begin, true);
addEventListener('keydown', begin, true);
addEventListener('mousedown', beginWithoutPointer, true);
addEventListener('click', beginWithoutPointer, true);
