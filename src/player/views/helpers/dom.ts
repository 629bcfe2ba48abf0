// What views do with elements. Reads best as `dom.on(…)`, `dom.closest(…)`, `dom.mouseX`.
export { writeCloseNode, writeNode } from '../../helpers/xmlTags.ts';
export * from './dom/listeners.ts';
export * from './dom/nodes.ts';
export * from './dom/pointer.ts';
export * from './dom/sizes.ts';
