import { type NodeConfig, transformNodeConfig } from './nodeConfig.ts';
import { buildTransformFromConfigFn, buildTranslateConfig } from './transforms.ts';

const WIDTH = 'stroke-width';

/**
 * Half of a stroke lies on either side of its line. An odd width would cover half a pixel at both
 * edges and blur; moved by half a pixel it is crisp.
 */
export function translateOddWidths(tree: NodeConfig): NodeConfig {
  return transformNodeConfig((node) => {
    if (node[WIDTH] === 0) node[WIDTH] = 1;
    const width = Number(node[WIDTH] ?? 0);
    if (width % 2 !== 0) sharpen(node);
    return node;
  }, tree);
}

function sharpen(node: NodeConfig): void {
  const halfPixel = buildTranslateConfig(0.5, 0.5);
  const { transform = [] } = node;
  node['data-stroke-sharpened'] = true;
  node.transform =
    typeof transform === 'string'
      ? `${buildTransformFromConfigFn(halfPixel)} ${transform}`
      : [halfPixel, ...transform];
}
