import type { Step } from './draw.ts';
import { transformText } from './transforms.ts';

/**
 * Marks shadows and reflections, so that they can be found on the page and turned against their
 * shape's rotation: they fall downwards however the shape stands.
 */
export const decorateAdornable: Step = (node) => {
  if (node['data-is-reflection-gradient']) {
    delete node['data-is-reflection-gradient'];
    node['data-rotation-offset'] = transformText(node.gradientTransform);
  }
  if ('data-adornment-type' in node) node['data-transform'] = JSON.stringify(node.transform ?? []);
  return node;
};
