import { uniqueId } from '../base/uniqueId.ts';
import { type NodeChildren, type NodeConfig, transformNodeConfig } from './nodeConfig.ts';
import type { DrawingView } from './svgBuilder.ts';
import { buildUrl } from './svgUtils.ts';
import { buildTranslateConfig } from './transforms.ts';

/** Fills what is to look like the bare slide with the slide's background. */
export function applySlideBackground(
  tree: NodeConfig,
  { commandsetId }: { commandsetId: number | string },
  { props: { model, parent } }: DrawingView,
): NodeConfig {
  return transformNodeConfig((node) => {
    if (!node['data-slidefill']) return node;
    const id = uniqueId(`slide-bg-${commandsetId}-`);
    node.fill = buildUrl(id);
    const background: NodeConfig = {
      nodeType: 'slideBackground',
      id,
      model,
      parent,
      isInnard: true,
      // The background stays in its place where the stroke has moved.
      patternTransform: node['data-stroke-sharpened'] ? [buildTranslateConfig(-0.5, -0.5)] : [],
    };
    const children: NodeChildren = [background, node];
    children.skipTraversal = true;
    return { nodeType: 'g', children };
  }, tree);
}
