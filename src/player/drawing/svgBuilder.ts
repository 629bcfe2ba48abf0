import { uniqueId } from '../base/uniqueId.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';
import { type ComponentChildren, h, type RefCallback } from '../view/view.ts';
import { isDefsNode, isTspanNode, type NodeConfig } from './nodeConfig.ts';
import { attributeName } from './svgAttributes.ts';
import { buildTransformFromConfigFn, type TransformConfig } from './transforms.ts';

/** The view that shows a drawing. It finds the drawing's texts and marked nodes in its `refs`. */
export interface DrawingView {
  props: { winScale?: number; model?: unknown; parent?: unknown };
  refs: Record<string, unknown>;
  nodeViews?: NodeViews;
}

/** Views that stand in a drawing like elements, by the type of their nodes. */
export type NodeViews = Partial<Record<(typeof VIEW_NODES)[number], ViewClass>>;

type ViewClass = new (props: never) => object;

const VIEW_NODES = ['vectorText', 'variableText', 'richVariableText', 'slideBackground'] as const;

interface Surroundings {
  winScale?: number;
  refs?: DrawingView['refs'];
  nodeViews?: NodeViews;
}

/** Turns a finished tree of nodes into elements for the view layer. */
export function createSvg(
  tree: NodeConfig,
  winScale?: number,
  view?: DrawingView,
): ComponentChildren {
  return build(tree, { winScale, refs: view?.refs, nodeViews: view?.nodeViews });
}

function build(node: NodeConfig, around: Surroundings, key?: number): ComponentChildren {
  const type = typeOf(node, around);
  if (!type) return null;
  const isView = typeof type !== 'string';
  const children = buildChildren(node, around);
  const props: Record<string, unknown> = {};
  for (const name in node) {
    if (name !== 'nodeType' && name !== 'children' && name !== 'ref') {
      // A view's properties are no attributes, though `textLibItem` looks like one.
      props[isView ? name : attributeName(name)] = attributeValue(name, node[name]);
    }
  }
  if (isTspanNode(node)) props['aria-hidden'] = true;
  if (node.nodeType === 'variableText') props.winScale = around.winScale;

  // Views and definitions are made anew with every drawing: a view prepares itself for one text,
  // and browsers may go on painting with a definition that has changed.
  const isNew = isView || isDefsNode(node);
  props.key = isNew ? uniqueId('r-') : key;
  const ref = node.ref ?? (isView ? props.key : undefined);
  if (ref && around.refs) props.ref = keepIn(around.refs, ref);
  if (children) props.children = children;
  return h(type as 'g', props);
}

function typeOf(
  { nodeType }: NodeConfig,
  { nodeViews }: Surroundings,
): ViewClass | string | false | undefined {
  return isViewNode(nodeType) ? nodeViews?.[nodeType] : nodeType;
}

const isViewNode = (nodeType: unknown): nodeType is keyof NodeViews =>
  (VIEW_NODES as readonly unknown[]).includes(nodeType);

function buildChildren(
  node: NodeConfig,
  around: Surroundings,
): ComponentChildren[] | string | undefined {
  const { children } = node;
  if (!children) return undefined;
  if (isTspanNode(node)) {
    const text = children.join('');
    if (text.length > 1) vendorOverrides.fixTspan?.(node);
    return text;
  }
  const elements: ComponentChildren[] = [];
  let place = 0;
  for (const child of children) {
    const element = typeof child === 'string' ? child : build(child, around, place);
    if (element === null) continue;
    elements.push(element);
    if (!isDefsNode(child)) place += 1;
  }
  return elements;
}

const TRANSFORMS = new Set(['transform', 'gradientTransform', 'patternTransform']);

function attributeValue(name: string, value: unknown): unknown {
  if (!Array.isArray(value)) return value;
  if (!TRANSFORMS.has(name)) return value.join(',');
  return (value as TransformConfig[]).map(buildTransformFromConfigFn).join(' ');
}

/**
 * Names are new with every drawing, so a name goes with its element. One that is used again may
 * already stand for the next element by then.
 */
function keepIn(refs: Record<string, unknown>, name: string): RefCallback<unknown> {
  let own: unknown;
  return (child) => {
    if (child) {
      own = child;
      refs[name] = child;
    } else if (refs[name] === own) delete refs[name];
  };
}
