// The small functions that every module may use, by subject in `utils/`.
export * from './utils/colours.ts';
export * from './utils/functions.ts';
export * from './utils/geometry.ts';
export * from './utils/numbers.ts';
export * from './utils/paths.ts';
export * from './utils/text.ts';
export * from './utils/urls.ts';
