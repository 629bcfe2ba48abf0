import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { resolver } from '../base/resolver.ts';
import { prefixWithPlayer } from '../base/utils.ts';
import { courseStateHelper } from '../course/resume/courseStateHelper.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import type { Slide } from '../course/slide/Slide.ts';
import type { SlideLayer } from '../course/slide/SlideLayer.ts';
import { slidesController } from '../course/windows/slidesController.ts';
import { windowManager } from '../course/windows/windowManager.ts';
import { detection } from '../device/detection.ts';
import { animationClock } from '../time/animationClock.ts';
import { slideThumb } from './slideThumb.ts';

/** The view of a video, which can show a picture of another frame. */
interface VideoView {
  innard?: { forceUpdatePoster?(image: string): void };
}

/** What a program that drives the course can do with it. Times are in milliseconds. */
export function automationPlayer(presentation: Presentation, frameTime: number) {
  const ids = slideIds(presentation);
  // The course opens the first by itself.
  const ahead = ids.slice(1);
  /** Another slide has been asked for, and has yet to start. */
  let isSlideRequested = false;
  const setRequested = (isRequested: boolean) => {
    isSlideRequested = isRequested;
  };
  pubSub.on(events.request.NEXT_SLIDE, () => setRequested(true));
  pubSub.on(events.slide.STARTED, () => setRequested(false));
  pubSub.on(events.layer.TIMELINE_ACTIVATED, (layer) => {
    if (layer.isBaseLayer()) setRequested(false);
  });

  return {
    playerTime: 0,
    type: 'dark-greblin',

    /** Whether there is more to see without a learner. */
    AdvanceFrame(): boolean {
      const slide = windowManager.getCurrentWindowSlide();
      if (slide) animationClock.tick();
      return isSlideRequested || (slide !== undefined && isSlidePlaying(slide));
    },

    AutoUpdateTime: (): void => animationClock.tick(),

    UpdateAutomationTime(time: number): void {
      animationClock.frameTimeMs = time - animationClock.currentTime;
      try {
        animationClock.tick();
      } finally {
        animationClock.frameTimeMs = frameTime;
      }
    },

    UpdateVideoFrame(objectId: string, image: string): void {
      const path = prefixWithPlayer(objectId);
      const video = resolver.resolvePath<{ currView?: VideoView }>(path, { optional: true });
      video?.currView?.innard?.forceUpdatePoster?.(image);
    },

    TriggerNextSlide(): void {
      const id = ahead.shift();
      if (id) pubSub.trigger(events.request.NEXT_SLIDE, prefixWithPlayer(id));
    },

    TriggerPause(): void {
      if (detection.isOxby) pubSub.trigger(events.detection.VISIBILITY_HIDDEN);
    },

    TriggerPlay(): void {
      if (detection.isOxby) pubSub.trigger(events.detection.VISIBILITY_SHOWN);
    },

    CaptureSlideImage: () => slideThumb.generate(),

    GetCourseStateData: (): string => courseStateHelper.getState(),

    /** Of a slide, or of the transition that brings one. Nothing while the slide isn't loaded. */
    GetTargetDuration(id: string): number | undefined {
      // Several slides may have transitions of one id. The program has just heard of this one's.
      const slides = [windowManager.getCurrentWindowSlide(), ...ids.map(findSlide)].filter(
        isLoaded,
      );
      const arriving = slides.find((slide) => slide.get('showAnimationId') === id);
      if (arriving) return arriving.getTransitionAnimation()?.getConfig().duration;
      const slide = findSlide(id);
      return isLoaded(slide) ? slide.getBaseLayer().timeline().duration() : undefined;
    },
  };
}

/** Those that a learner goes through, as the course lists them. */
function slideIds(presentation: Presentation): string[] {
  return (
    presentation
      .slideMap()
      .slideRefs()
      .filter((ref) => ref.isType('slide'))
      .map((ref) => ref.id ?? '')
      .filter((id) => !/^(MsgScene|PromptScene)/.test(id))
      // Neither other messages, nor slides that only a draw can bring.
      .filter((id) => findSlide(id)?.isMessageSlide() === false)
  );
}

const findSlide = (id: string): Slide | undefined =>
  slidesController.getSlide(prefixWithPlayer(id));

/** Before that, the course knows little more of it than its title. */
const isLoaded = (slide?: Slide): slide is Slide => slide?.getBaseLayer() !== undefined;

function isSlidePlaying(slide: Slide): boolean {
  return [slide.getBaseLayer(), ...slide.slideLayers().activeLayers].some(isLayerPlaying);
}

/** One that has yet to start counts too: it is about to. */
function isLayerPlaying(layer: SlideLayer): boolean {
  const timeline = layer.timeline();
  return !timeline.hasFinished() && (timeline.isPlaying() || !timeline.hasStarted());
}
