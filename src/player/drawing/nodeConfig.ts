import type { TransformConfig } from './transforms.ts';

/** The nodes in a node, which the walks may be told to leave alone. */
export type NodeChildren = (NodeConfig | string)[] & { skipTraversal?: boolean };

/**
 * A node of a drawing that is still being prepared: a plain record, which the steps of the drawing
 * rewrite before it becomes an element. Any other key is an attribute under its SVG name.
 */
export interface NodeConfig {
  /** The element's tag, or what a view draws there; with false nothing is drawn. */
  nodeType?: string | false;
  children?: NodeChildren;
  transform?: TransformConfig[] | string;
  id?: string;
  className?: string;
  // biome-ignore lint/suspicious/noExplicitAny: attributes are whatever SVG has
  [attribute: string]: any;
}

export interface NodeVisitor<Extra extends unknown[] = []> {
  /** Gives the node that takes this one's place: the same, changed or not, or a new one. */
  (node: NodeConfig, ...extra: Extra): NodeConfig;
  beforeStart?(): void;
  afterFinish?(tree: NodeConfig): NodeConfig;
}

/**
 * Rewrites a drawing from the root down. Each node's record is changed in place, so a tree that
 * must stay as it is has to be copied before.
 */
export function transformNodeConfig<Extra extends unknown[]>(
  visitor: NodeVisitor<Extra>,
  root: NodeConfig,
  ...extra: Extra
): NodeConfig {
  const visit = (node: NodeConfig): NodeConfig => {
    const result = visitor(node, ...extra);
    const { children } = result;
    if (children && !children.skipTraversal) {
      children.forEach((child, place) => {
        if (typeof child !== 'string') children[place] = visit(child);
      });
    }
    return result;
  };
  visitor.beforeStart?.();
  const tree = visit(root);
  return visitor.afterFinish ? visitor.afterFinish(tree) : tree;
}

/** The first answer, from the root down, that is neither false nor nothing. */
export function getFromNodeConfig<Answer, Extra extends unknown[]>(
  finder: (node: NodeConfig | string, ...extra: Extra) => Answer,
  node: NodeConfig | string,
  ...extra: Extra
): Answer {
  const own = finder(node, ...extra);
  if (isAnswer(own) || typeof node === 'string') return own;
  for (const child of node.children ?? []) {
    const found = getFromNodeConfig(finder, child, ...extra);
    if (isAnswer(found)) return found;
  }
  return own;
}

const isAnswer = (value: unknown): boolean => value != null && value !== false;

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
export const isPathNode: NodeTest = (node) => isNodeOfType('path', node);
export const isTextNode: NodeTest = (node) => isNodeOfType('text', node);
export const isTspanNode: NodeTest = (node) => isNodeOfType('tspan', node);

export function getDefsNode(tree: NodeConfig): NodeConfig | undefined {
  return getFromNodeConfig((node) => (isDefsNode(node) ? (node as NodeConfig) : undefined), tree);
}
