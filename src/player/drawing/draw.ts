import type { ImageEntry } from '../../course-data/index.ts';
import type { TextLib } from '../course/variables/TextLib.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';
import { isDefsNode, isTspanNode, type NodeConfig } from './nodeConfig.ts';
import { attributeName } from './svgAttributes.ts';
import { createElement, type DrawingBounds } from './svgUtils.ts';
import { buildTransformFromConfigFn, type TransformConfig } from './transforms.ts';

/**
 * What one kind of node needs before it becomes an element. A step gets a record of its own, which
 * it may change, but not the children, which belong to the path library. It gives the node that is
 * drawn, an element that it has drawn itself, or nothing for a node that is left out.
 */
export type Step = (node: NodeConfig, drawing: Drawing) => NodeConfig | Element | undefined;

/** What the steps of a drawing know of the drawn object. */
export interface DrawnObject {
  /** Named in reports. */
  model?: object;
  /** Window pixels for a slide pixel. */
  winScale: number;
  bounds?: DrawingBounds;
  imagelib?: readonly ImageEntry[];
  textLib?: TextLib;
  /** The glyphs of a text that was laid out in advance. */
  glyphsOf?(libId: string, commandsetId: number): NodeConfig;
  /** Told of a link in a text. */
  onLink?(event: LinkEvent, linkId: string): void;
  /** The object as a whole is followed as a link, in place of the one in its text. */
  isLink?: boolean;
  slideBehind?(): SlideBehind;
}

export type LinkEvent = 'textHit' | 'textOver' | 'textOut';

/** The slide that the object stands on. */
export interface SlideBehind {
  id?: string;
  width: number;
  height: number;
  /**
   * Tells the transform from the slide's space to the object's, now and whenever it changes, until
   * the returned function is called.
   */
  follow(tell: (transform: string) => void): () => void;
}

/** A drawing that is being made, and what its steps leave for later. */
export interface Drawing extends DrawnObject {
  steps: readonly Step[];
  /** The ids on the page, by those in the library. */
  newIds: Map<string, string>;
  /** Attributes that may refer to an id. They are written anew once all ids are known. */
  references: { element: Element; name: string; value: string }[];
  /** Texts that the page lays out. They lie above the drawing. */
  pageTexts: HTMLElement[];
  /** What belongs to this drawing alone, and goes before the next one. */
  endings: (() => void)[];
}

/**
 * Draws a tree of nodes into an element, in one walk from the root down. What was drawn there before
 * is drawn over: an element that is under the pointer stays, and hears how the press ends. Gives
 * the function that ends the drawing, to be called before the next one.
 */
export function draw(
  tree: NodeConfig,
  element: Element,
  steps: readonly Step[],
  object: DrawnObject,
): () => void {
  const drawing: Drawing = {
    ...object,
    steps,
    newIds: new Map(),
    references: [],
    pageTexts: [],
    endings: [],
  };
  drawElement(tree, drawing, element);
  if (drawing.newIds.size > 0) renameReferences(drawing);
  element.prepend(...drawing.pageTexts);
  // All else of the drawing is let go.
  const { endings } = drawing;
  return () => {
    for (const end of endings) end();
  };
}

/** Takes a node of the library through the steps. */
export function drawNode(
  node: NodeConfig,
  drawing: Drawing,
  place?: ChildNode | null,
): Element | undefined {
  let prepared = { ...node };
  for (const step of drawing.steps) {
    const result = step(prepared, drawing);
    if (result instanceof Element) {
      drawing.endings.push(() => result.remove());
      return result;
    }
    if (!result) return undefined;
    prepared = result;
  }
  return drawElement(prepared, drawing, place);
}

/** Draws a node that is ready. An element of the same kind in its place is taken over. */
export function drawElement(
  node: NodeConfig,
  drawing: Drawing,
  place?: ChildNode | null,
): Element | undefined {
  const { nodeType, children } = node;
  if (!nodeType) return undefined;
  const isKept = place instanceof Element && place.localName === nodeType;
  const element = isKept ? place : createElementFor(nodeType);
  if (isKept && element.hasAttributes()) removeOtherAttributes(element, node);
  if (isTspanNode(node)) {
    const text = children?.join('') ?? '';
    if (text.length > 1) vendorOverrides.fixTspan?.(node);
    element.textContent = text;
    element.setAttribute('aria-hidden', 'true');
  } else if (children || isKept) drawChildren(children ?? [], drawing, element);
  writeAttributes(node, drawing, element);
  // Browsers may go on painting with a definition that has changed: the next drawing brings its own.
  if (isDefsNode(node)) drawing.endings.push(() => element.remove());
  return element;
}

const createElementFor = (type: string): Element =>
  type === 'div' ? document.createElement(type) : createElement(type as 'g');

function drawChildren(
  children: readonly (NodeConfig | string)[],
  drawing: Drawing,
  parent: Element,
): void {
  let next = parent.firstChild;
  for (const child of children) {
    const drawn = typeof child === 'string' ? child : drawNode(child, drawing, next);
    if (drawn === undefined) continue;
    if (drawn === next) next = next.nextSibling;
    else if (next) next.before(drawn);
    else parent.append(drawn);
  }
  while (next) {
    const rest = next.nextSibling;
    next.remove();
    next = rest;
  }
}

function writeAttributes(node: NodeConfig, { references }: Drawing, element: Element): void {
  for (const key in node) {
    const name = nameOf(key);
    const value = name && attributeValue(node[key]);
    if (!name || value === undefined) continue;
    writeAttribute(element, name, value);
    const mayRefer = value.startsWith('url(') || name === 'href' || name === 'style';
    if (mayRefer) references.push({ element, name, value });
  }
}

function writeAttribute(element: Element, name: string, value: string): void {
  // As an attribute, a style could be forbidden by the page's security policy.
  if (name === 'style') (element as HTMLElement).style.cssText = value;
  else element.setAttribute(name, value);
}

function removeOtherAttributes(element: Element, node: NodeConfig): void {
  const names = Object.keys(node).map(nameOf);
  for (const { name } of [...element.attributes]) {
    if (!names.includes(name)) element.removeAttribute(name);
  }
}

/** Nothing for what is no attribute. */
function nameOf(key: string): string | undefined {
  if (key === 'nodeType' || key === 'children') return undefined;
  if (key === 'className') return 'class';
  return key === 'xlink:href' ? 'href' : attributeName(key);
}

function attributeValue(value: unknown): string | undefined {
  if (typeof value === 'string') return value;
  if (value === undefined || value === null || value === false) return undefined;
  if (typeof value !== 'object') return String(value);
  if (!Array.isArray(value)) {
    return Object.entries(value)
      .map(([name, each]) => `${name}: ${each}`)
      .join('; ');
  }
  const isTransform = typeof value[0] === 'object';
  return isTransform
    ? (value as TransformConfig[]).map(buildTransformFromConfigFn).join(' ')
    : value.join(',');
}

// A whole id: `#path-2` is no part of `#path-20`.
const REFERENCE = /(^|url\()#([^)]+)/g;

/** Follows references wherever they stand: `url(#…)` in attributes and styles, and plain links. */
function renameReferences({ references, newIds }: Drawing): void {
  for (const { element, name, value } of references) {
    const renamed = value.replace(REFERENCE, (all, start: string, id: string) => {
      const newId = newIds.get(id);
      return newId ? `${start}#${newId}` : all;
    });
    if (renamed !== value) writeAttribute(element, name, renamed);
  }
}
