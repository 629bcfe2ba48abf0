// What views do with elements. Reads best as `dom.on(…)`, `dom.closest(…)`, `dom.mouseX`.
export * from './listeners.ts';
export * from './nodes.ts';
export * from './pointer.ts';
export * from './sizes.ts';
export * from './xmlTags.ts';
