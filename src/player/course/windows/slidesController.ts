import { backtick, throwError } from '../../base/errorManager.ts';
import { resolver } from '../../base/resolver.ts';
import { Deferred, type Vow } from '../../base/vow.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Scene } from '../scenes/Scene.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideRef } from './SlideRef.ts';

let presentation: Presentation;

/** Turns paths and positions into slides, and starts their loading. */
export const slidesController = {
  initialize(course: Presentation): void {
    presentation = course;
  },

  /**
   * The slide at a path, seen from the current slide. A scene gives way to its starting slide,
   * and then a draw to its first drawn one. Nothing, and no report, when the path names none.
   */
  getSlide(path: string, currentSlide?: Slide): Slide | undefined {
    const base = resolver.isRelativePath(path) ? currentSlide : presentation;
    let found = resolver.resolvePath<Slide | Scene | SlideDraw>(path, base, { optional: true });
    if (found && 'isScene' in found) found = slidesController.getStartingSlide(found);
    if (found && 'isSlideDraw' in found) found = found.getFirstSlide();
    return found && 'isSlide' in found ? (found as Slide) : undefined;
  },

  getStartingSlide(scene: Scene): Slide | SlideDraw | undefined {
    return resolver.resolvePath(scene.startingSlide() ?? '', presentation);
  },

  /** Where the course starts. One that has been mistyped leaves nobody before an empty page. */
  getEntrypoint(): string {
    const path = presentation.entryPoint();
    const first = presentation.getFlatSlides(true)[0]?.absoluteId;
    if (!first || presentation.isPreview() || slidesController.getSlide(path)) return path;
    const words = `no slide at the entry point ${backtick(path)}, the course starts with its first`;
    throwError('slidesController', 'getEntrypoint', words);
    return first;
  },

  /** The slide's entry in the slide map. */
  getRef(slide: Slide): SlideRef | undefined {
    const refs = presentation.slideMap().slideRefs();
    return refs.get(slide.fullId()) ?? refs.get(slide.id);
  },

  loadSlide(slideOrPath: Slide | string, currentSlide?: Slide): Vow<[Slide]> {
    const slide =
      typeof slideOrPath === 'string'
        ? slidesController.getSlide(slideOrPath, currentSlide)
        : slideOrPath;
    if (!slide) return new Deferred<[Slide]>().reject(`no slide at ${slideOrPath}`).promise();
    const load = slide.load(slidesController.getRef(slide));
    // The slide map stops what is out of reach now, while the slide itself is on its way.
    presentation.slideMap().setCurrentSlide(slide.absoluteId ?? '');
    return load;
  },

  /** Nothing for positions outside the course, as another version of it may have stored. */
  getSlideFromIndices(sceneIndex: number, slideIndex: number): Slide | undefined {
    return presentation.scenes().at(sceneIndex)?.slides().at(slideIndex);
  },

  getDrawFromIndices(drawIndex: number, sceneIndex: number, slideIndex: number): Slide | undefined {
    const scene = presentation.scenes().at(sceneIndex);
    return scene?.slidedraws().at(drawIndex)?.slides().at(slideIndex);
  },
};
