import { doubleQuote } from '../base/utils.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import type { ComponentChildren } from '../view/view.ts';
import { extendView } from '../view/viewOverride.ts';
import { createSvg } from './svgBuilder.ts';
import { svgManager } from './svgManager.ts';
import {
  isTextNode,
  isTspanNode,
  type NodeVisitor,
  svgPrefix,
  transformNodeConfig,
} from './svgUtils.ts';

interface Props extends ViewProps {
  /** Where in the path library the text is. */
  pathLib: string;
  commandsetId: number;
  isShadow?: boolean;
}

/** Draws a text that was laid out in advance: its glyphs, each at its stored position. */
export class VectorTextItemView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'VectorTextItem' });
  }

  override template(): ComponentChildren {
    const { pathLib, commandsetId, isShadow = false } = this.props;
    const text = svgManager.getDrawing(pathLib, svgPrefix(commandsetId));
    return createSvg(transformNodeConfig(prepare, text, isShadow));
  }
}

const prepare: NodeVisitor<[isShadow: boolean]> = (node, isShadow) => {
  if (node['font-family']) node['font-family'] = doubleQuote(node['font-family']);
  // Browsers filter whole texts, not the spans in them.
  if (isShadow && isTextNode(node)) node.filter = 'url(#text-shadow)';
  if (isTspanNode(node)) {
    if (isShadow) node.fill = 'rgba(0, 0, 0, 0.2)';
    // The browser would drop blanks that follow each other, and with them their positions.
    node.children = node.children?.map((text) => String(text).replace(/\s/g, '\u00a0'));
  }
  return node;
};
