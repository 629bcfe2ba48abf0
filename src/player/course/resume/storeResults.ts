import type { Slide } from '../slide/Slide.ts';
import { resumer } from './resumer.ts';

/** The questions of many slides have changed at once: all are filed, and the course is stored once. */
export function storeResults(slides: readonly Slide[]): void {
  for (const slide of slides) {
    slide.updateInteractionData();
    slide.getSceneOrDraw().keepSlideData(slide);
  }
  resumer.savePresentationData(...new Set(slides.map((slide) => slide.getScene())));
}
