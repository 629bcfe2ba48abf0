import { uniqueId } from '../base/uniqueId.ts';
import { type NodeConfig, transformNodeConfig } from './nodeConfig.ts';

/**
 * Marks shadows and reflections, so that they can be found on the page and turned against their
 * shape's rotation: they fall downwards however the shape stands.
 */
export function decorateAdornables(tree: NodeConfig): NodeConfig {
  return transformNodeConfig((node) => {
    if (node['data-is-reflection-gradient']) {
      delete node['data-is-reflection-gradient'];
      node['data-rotation-offset'] = true;
    }
    if ('data-adornment-type' in node) {
      node.ref = uniqueId('adornable');
      node['data-transform'] = JSON.stringify(node.transform ?? []);
    }
    return node;
  }, tree);
}
