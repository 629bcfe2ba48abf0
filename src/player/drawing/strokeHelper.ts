import type { Step } from './draw.ts';
import { buildTransformFromConfigFn, buildTranslateConfig } from './transforms.ts';

const WIDTH = 'stroke-width';
const HALF_A_PIXEL = buildTranslateConfig(0.5, 0.5);

/**
 * Half of a stroke lies on either side of its line. An odd width would cover half a pixel at both
 * edges and blur; moved by half a pixel it is crisp.
 */
export const translateOddWidth: Step = (node) => {
  if (node[WIDTH] === 0) node[WIDTH] = 1;
  if (Number(node[WIDTH] ?? 0) % 2 === 0) return node;
  const { transform = [] } = node;
  node['data-stroke-sharpened'] = true;
  node.transform =
    typeof transform === 'string'
      ? `${buildTransformFromConfigFn(HALF_A_PIXEL)} ${transform}`
      : [HALF_A_PIXEL, ...transform];
  return node;
};
