import { featureOverrides } from './featureOverrides.ts';

/** Turns the page's feature switches into views that answer in place of others. */
export const featuresHelper = {
  /** By the id of a view: the id of the view to use instead. */
  substitutions: {} as Record<string, string>,

  initialize(): void {
    for (const name of globalThis.globals?.features?.split(',') ?? []) {
      Object.assign(featuresHelper.substitutions, featureOverrides[name]);
    }
  },
};
