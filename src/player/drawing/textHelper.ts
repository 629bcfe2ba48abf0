import { backtick, throwError } from '../base/errorManager.ts';
import type { TextLib } from '../course/TextLib.ts';
import {
  isNodeOfType,
  type NodeConfig,
  type NodeVisitor,
  transformNodeConfig,
} from './nodeConfig.ts';

/** Puts the object's texts at the places that its drawing keeps for them. */
export function applyTextLib(tree: NodeConfig, textLib: TextLib): NodeConfig {
  return transformNodeConfig(renderText, tree, textLib);
}

const renderText: NodeVisitor<[TextLib]> = (node, textLib) => {
  if (node['data-reference-type'] !== 'text') return node;
  const id = node['data-reference-id'];
  const item = textLib.get(id);
  if (!item) {
    throwError('textHelper', 'renderText', 'No text lib item with id of', backtick(id));
    return { nodeType: 'g' };
  }
  const place = {
    originX: node.x,
    originY: node.y,
    hasShadow: node['data-shadow'] === true,
    rotDeg: node['data-rotation'],
  };
  switch (item.type()) {
    case 'vectortext':
      return { nodeType: 'vectorText', textLibItem: item, ...place };
    case 'richvartext':
      return { nodeType: 'richVariableText', model: item, id: node.id, ...place };
    case 'vartext':
      return { nodeType: 'variableText', ref: 'vtext', model: item, id: node.id, ...place };
    default:
      return node;
  }
};
renderText.afterFinish = moveVarTextOutOfSvg;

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
