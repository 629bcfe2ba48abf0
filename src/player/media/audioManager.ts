import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { detection } from '../device/detection.ts';
import { AudioClipApi } from './AudioClipApi.ts';
import type { AudioClipBase, ClipKind } from './AudioClipBase.ts';
import { AudioClipElement } from './AudioClipElement.ts';
import { type CourseMedia, startsWith } from './courseMedia.ts';

const { NEXT_SLIDE, PREV_SLIDE, NEXT_DRAW_SLIDE, PREV_HISTORY_GROUP } = events.request;

/** By their address: what has been asked for since the learner last went to a slide. */
const clips = new Map<string, AudioClipBase>();

const clipKind = (): ClipKind => (detection.hasAudioApi() ? AudioClipApi : AudioClipElement);

/** Hands out the sounds of the course. */
export const audioManager = {
  /**
   * Whether the learner must tap before the first slide can sound. Called before anyone else hears
   * of requests for slides.
   */
  prepare(course: CourseMedia): Vow<[boolean]> {
    clips.clear();
    for (const request of [NEXT_SLIDE, PREV_SLIDE, NEXT_DRAW_SLIDE, PREV_HISTORY_GROUP]) {
      pubSub.on(request, () => clips.clear());
    }
    // The learner has just tapped, which devices want before each kind of sound.
    pubSub.on(events.main.PREPARE_AUDIO, () => {
      if (detection.isMobileOrTouchableTheme) clipKind().prepare(() => undefined);
    });
    const kind = clipKind();
    const hasSounds = course.assets.hasType('audio');
    if (hasSounds) kind.initialize?.();
    const needsTap = new Deferred<[boolean]>();
    // The question takes a while. A silent slide need not wait for it.
    if (!hasSounds || !startsWith('audio', course)) {
      return needsTap.resolve(false).promise();
    }
    kind.prepare(() => needsTap.resolve(kind.checkNeedsApproval()));
    return needsTap.promise();
  },

  /** Those who ask for one address share a clip. Each of them destroys it when done. */
  loadUrl(url: string): AudioClipBase {
    const Clip = clipKind();
    const clip = clips.get(url) ?? new Clip(url);
    clips.set(url, clip);
    return clip.load();
  },

  /** The slides within reach don't need it. */
  forget(url: string): void {
    clipKind().forget(url);
  },
};
