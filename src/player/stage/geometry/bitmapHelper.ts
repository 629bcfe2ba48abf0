/** Not built yet: pictures of where objects take pointer hits, kept for each slide. */
export const bitmapHelper = {
  /** Will drop the pictures of a slide whose objects are gone. */
  clearSlideCache(_slideId: string): void {},
};
