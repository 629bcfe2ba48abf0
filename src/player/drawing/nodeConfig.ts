import type { TransformConfig } from './transforms.ts';

/**
 * A node of a drawing: a plain record, as the course's path library has it. Any other key is an
 * attribute under its SVG name.
 */
export interface NodeConfig {
  /** The element's tag; with false nothing is drawn. */
  nodeType?: string | false;
  children?: readonly (NodeConfig | string)[];
  transform?: readonly TransformConfig[] | string;
  id?: string;
  className?: string;
  // biome-ignore lint/suspicious/noExplicitAny: attributes are whatever SVG has
  [attribute: string]: any;
}

/** Tells the type of a record as well as of an element on the page. */
export function isNodeOfType(type: string, node?: NodeConfig | Element | string | null): boolean {
  if (!node || typeof node === 'string') return false;
  const ownType = (node as Element).tagName ?? (node as NodeConfig).nodeType;
  // Asked about every node of every drawing, and mostly in vain.
  if (typeof ownType !== 'string' || ownType.length !== type.length) return false;
  return ownType.toLowerCase() === type.toLowerCase();
}

type NodeTest = (node?: NodeConfig | Element | string | null) => boolean;

export const isImageNode: NodeTest = (node) => isNodeOfType('image', node);
export const isPatternNode: NodeTest = (node) => isNodeOfType('pattern', node);
export const isDefsNode: NodeTest = (node) => isNodeOfType('defs', node);
export const isUseNode: NodeTest = (node) => isNodeOfType('use', node);
export const isTextNode: NodeTest = (node) => isNodeOfType('text', node);
export const isTspanNode: NodeTest = (node) => isNodeOfType('tspan', node);
