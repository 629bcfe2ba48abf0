/** Characters of one batch. Browsers let 64 KiB outlive a page, the learner's place included. */
const ROOM = 20_000;

/**
 * Parts what may be too much to leave with the page. The latest come first: they may say that the
 * learner has passed. Each batch is in order.
 */
export function inBatches<Message extends object>(messages: readonly Message[]): Message[][] {
  const batches: Message[][] = [];
  let room = 0;
  for (const message of [...messages].reverse()) {
    const { length } = JSON.stringify(message);
    if (length > room) {
      batches.push([]);
      room = ROOM;
    }
    room -= length;
    batches.at(-1)?.unshift(message);
  }
  return batches;
}
