import { backtick, throwError } from '../base/errorManager.ts';
import type { TextLib } from '../course/TextLib.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';
import { type NodeConfig, type NodeVisitor, transformNodeConfig } from './nodeConfig.ts';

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
// The page lays out variable text, which therefore stands beside the drawing.
renderText.afterFinish = vendorOverrides.moveVarTextOutOfSvg;
