import { isNodeOfType, type NodeConfig, transformNodeConfig } from './nodeConfig.ts';

/**
 * Text that follows a variable is laid out by the page, not by the drawing: it moves out of the
 * drawing and stands before it.
 */
export function moveVarTextOutOfSvg(tree: NodeConfig): NodeConfig {
  const texts: NodeConfig[] = [];
  const drawing = transformNodeConfig((node) => {
    const { children = [] } = node;
    for (const text of children.filter(isVariableText)) {
      // In place: the list itself may be marked.
      children.splice(children.indexOf(text), 1);
      texts.push(text);
    }
    return node;
  }, tree);
  if (texts.length === 0) return tree;
  return { nodeType: 'div', className: 'textlib-wrapper', children: [...texts, drawing] };
}

const isVariableText = (node: NodeConfig | string): node is NodeConfig =>
  isNodeOfType('variableText', node);

/** The walk has wrapped the text for a place inside the drawing. */
export const unwrapForeignObjectVarText = (node: NodeConfig) => node.children?.[0];
