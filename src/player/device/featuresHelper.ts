import { featureOverrides } from './featureOverrides.ts';

/** The features that the page asks for; the last one that has something to say wins. */
let features: string[] = [];

export const featuresHelper = {
  initialize(): void {
    features = globalThis.globals?.features?.split(',').reverse() ?? [];
  },

  /** The class that a feature of this page puts in place of this one, or the class itself. */
  standInFor<C extends abstract new (...args: never[]) => object>(original: C): C {
    for (const name of features) {
      const standIn = featureOverrides[name]?.get(original);
      if (standIn) return standIn as C;
    }
    return original;
  },
};
