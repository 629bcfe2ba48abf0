import { uniqueId } from '../base/uniqueId.ts';
import type { Step } from './draw.ts';

/**
 * Gives a node with an id a new one that nothing else on the page has. One drawing may stand on
 * the page many times, and each copy's references must reach its own gradients and clips.
 */
export const ensureIdIsUnique: Step = (node, { newIds }) => {
  if (node.id) {
    const newId = uniqueId('uniqueDomId-');
    newIds.set(node.id, newId);
    node.id = newId;
  }
  return node;
};
