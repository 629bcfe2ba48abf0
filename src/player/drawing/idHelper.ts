import { uniqueId } from '../base/uniqueId.ts';
import { type NodeConfig, transformNodeConfig } from './nodeConfig.ts';

/**
 * Gives every node with an id a new one that nothing else on the page has. One drawing may stand
 * on the page many times, and each copy's references must reach its own gradients and clips.
 */
export function ensureIdsAreUnique(tree: NodeConfig): NodeConfig {
  const newIds = new Map<string, string>();
  transformNodeConfig((node) => {
    if (node.id) {
      const newId = uniqueId('uniqueDomId-');
      newIds.set(node.id, newId);
      node.id = newId;
    }
    return node;
  }, tree);
  return newIds.size > 0 ? (renameReferences(tree, newIds) as NodeConfig) : tree;
}

// A whole id: `#path-2` is no part of `#path-20`.
const REFERENCE = /url\(#([^)]+)\)/g;

/** Follows references wherever they stand: `url(#…)` in attributes and styles, and plain links. */
function renameReferences(value: unknown, newIds: Map<string, string>): unknown {
  if (typeof value === 'string') {
    if (value.startsWith('#')) return `#${newIds.get(value.slice(1)) ?? value.slice(1)}`;
    if (!value.includes('url(#')) return value;
    return value.replace(REFERENCE, (all, id: string) => {
      const newId = newIds.get(id);
      return newId ? `url(#${newId})` : all;
    });
  }
  if (typeof value !== 'object' || value === null) return value;
  const members = value as Record<string, unknown>;
  for (const name in members) {
    const renamed = renameReferences(members[name], newIds);
    if (renamed !== members[name]) members[name] = renamed;
  }
  return value;
}
