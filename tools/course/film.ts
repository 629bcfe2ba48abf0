/** Sounds and videos in the words of a course author. */
import type { ActionRecord, AudioRecord, SlideObjectOf } from '../../src/course-data/index.ts';
import type { Medium } from './media.ts';
import { type Extras, type Place, placed } from './stageObject.ts';

interface Film extends Place {
  video: Medium['asset'];
  /** Shows until the video plays. */
  poster?: Medium['asset'];
  /** What a screen reader says. */
  label: string;
  /** The video has a bar below it to pause it and move along. */
  hasControls?: boolean;
  /** It starts when it appears. */
  autoplay?: boolean;
  extras?: Extras;
}

export function film(options: Film): SlideObjectOf<'video'> {
  const { video, poster, label, hasControls = false, autoplay = false, extras } = options;
  return {
    kind: 'video',
    ...placed(options, extras),
    // Its controls could not be reached inside a button.
    accType: hasControls ? 'text' : 'button',
    autoplay,
    showcontrols: hasControls,
    data: {
      videodata: {
        assetId: video.id,
        altText: label,
        ...(poster && { posterAssetId: poster.id }),
      },
    },
  };
}

/** A sound of a slide. A cue or a trigger plays it by its name. */
export const sound = (name: string, asset: Medium['asset']): AudioRecord => ({
  kind: 'audio',
  id: name,
  assetId: asset.id,
});

type MediaKind = 'media_play' | 'media_pause' | 'media_toggle';

const mediaAction =
  (kind: MediaKind) =>
  (medium: string): ActionRecord => ({ kind, objRef: { type: 'string', value: `@${medium}` } });

export const play = mediaAction('media_play');
export const pause = mediaAction('media_pause');
export const playOrPause = mediaAction('media_toggle');

/** Percent of the learner's volume. */
export const setVolume = (medium: string, volume: number): ActionRecord => ({
  kind: 'set_volume',
  volume,
  objRef: { type: 'string', value: `@${medium}` },
});

type TimelineKind = 'pause_animations' | 'resume_timeline';

const timelineAction = (kind: TimelineKind): ActionRecord => ({
  kind,
  objRef: { type: 'string', value: '_parent' },
});

/** For the objects of a slide: its time line, with all that it plays, waits and goes on. */
export const pauseSlide = timelineAction('pause_animations');
export const resumeSlide = timelineAction('resume_timeline');

/** Plays the slide from there, in milliseconds, also once it has ended. */
export const playSlideFrom = (position: number): ActionRecord[] => [
  { kind: 'seek_timeline', position, objRef: { type: 'string', value: '_parent' } },
  resumeSlide,
];
