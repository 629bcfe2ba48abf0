import { featureOverrides } from './featureOverrides.ts';

/** Turns the page's feature switches into modules that answer in place of others. */
export const featuresHelper = {
  /** By module id: the id of the module to use instead. */
  substitutions: {} as Record<string, string>,

  initialize(): void {
    for (const name of globalThis.globals?.features?.split(',') ?? []) {
      Object.assign(featuresHelper.substitutions, featureOverrides[name]);
    }
  },
};
