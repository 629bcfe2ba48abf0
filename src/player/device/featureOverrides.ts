type Class = abstract new (...args: never[]) => object;

/**
 * By feature: classes, each with the one that stands in for it. Filled by `main.ts`, which knows
 * every room.
 */
export const featureOverrides: Record<string, ReadonlyMap<Class, Class> | undefined> = {};
