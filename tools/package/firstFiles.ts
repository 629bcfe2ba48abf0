import type { PresentationRecord } from '../../src/course-data/index.ts';

/** What the first slide of a course needs beside the files that every slide needs. */
export function firstFiles(presentation: PresentationRecord): string[] {
  const { entryPoint, scenes, slideMap, assetLib = [] } = presentation;
  const scene = scenes.find(({ id }) => entryPoint === `_player.${id}`);
  const path = scene?.startingSlide ?? entryPoint;
  const slide = scenes
    .flatMap(({ slides = [] }) => slides)
    .find(({ id }) => path.endsWith(`.${id}`));
  // A question bank may start with any of its slides.
  if (!slide?.html5url) return [];

  const { assetIds = [] } = slideMap.slideRefs?.find(({ id }) => path.endsWith(`.${id}`)) ?? {};
  const pictures = assetLib.filter(
    ({ id, url }) => assetIds.includes(id) && /\.(png|jpe?g|gif|bmp)$/.test(url),
  );
  return [slide.html5url, ...pictures.map(({ url }) => url)];
}
