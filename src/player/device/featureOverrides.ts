/** By feature: the id of a view, and the id of the one that answers in its place. */
export const featureOverrides: Record<string, Record<string, string> | undefined> = {};
