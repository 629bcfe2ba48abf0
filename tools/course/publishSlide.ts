/*
 * Turns a slide into its published record: fixed defaults, then the slide's own fields, then the
 * parts that need work of their own. The base layer and the layers above it share
 * `publishContents`, which publishes timeline, objects, sounds and animations. The base layer goes
 * first, so its objects come first in the shared tab order.
 */
import type { SlideLayerRecord, SlideRecord } from '../../src/course-data/index.ts';
import type { Course } from './course.ts';
import type { Place } from './names.ts';
import { publish, type SlidePublisher } from './publish.ts';
import { publishObjects } from './publishObjects.ts';
import type { Layer, Slide } from './slide.ts';
import { slideTriggers } from './slideTriggers.ts';
import { cuesOf } from './timeline.ts';

/**
 * Milliseconds, for a slide or layer that gives no duration.
 */
const DEFAULT_DURATION = 5000;

export function publishSlide(
  slide: Slide,
  number: number,
  course: Course,
  publisher: SlidePublisher,
): SlideRecord {
  // What is named in these three steps is handled separately or left out. The remainder, `fields`,
  // is published as it is and overrides the defaults below, so a new field of `Slide` goes
  // straight into the record unless it is taken out here.
  const { name, layers = [], background, ...described } = slide;
  const { events, layout, next, previous, notes, unlisted, interactions, ...timed } = described;
  const { objects, duration, cues, tabOrder, audiolib, animations, ...fields } = timed;
  const root = publisher.names.slide;
  return {
    id: root.id,
    trackViews: true,
    showMenuResultIcon: false,
    viewGroupId: '',
    historyGroupId: '',
    videoZoom: '',
    scrolling: false,
    transition: 'appear',
    transDuration: 0,
    transDir: 1,
    wipeTrans: false,
    slideLock: false,
    navIndex: -1,
    globalAudioId: '',
    thumbnailid: '',
    slideNumberInScene: number,
    includeInSlideCounts: !unlisted,
    presenterRef: { id: 'none' },
    showAnimationId: '',
    lmsId: `Slide${number}`,
    width: course.stage.width,
    height: course.stage.height,
    resume: false,
    ...publish(fields, root, publisher),
    background: publish(backgroundOf(background), root, publisher),
    events: publish(slideTriggers(slide, course), root, publisher),
    interactions: interactions?.map((question) => ({
      ...publish(question, root, publisher),
      id: publisher.names.placeOf(question).id,
    })),
    slideLayers: [
      {
        kind: 'slidelayer',
        isBaseLayer: true,
        ...LAYER_FIELDS,
        resume: slide.resume ?? false,
        ...publishContents(slide, root, publisher),
      },
      ...layers.map((layer) => publishLayer(layer, course, publisher)),
    ],
  };
}

/**
 * The start time -1 means not yet set: `setStartTimes` replaces it once the lengths of the slides
 * before are known. These values are spread into each layer, so changing a published layer leaves
 * them as they are.
 */
const LAYER_FIELDS = {
  enableSeek: true,
  enableReplay: true,
  startTime: -1,
  elapsedTimeMode: 'normal',
  useHandCursor: false,
  resume: false,
} as const;

function publishLayer(layer: Layer, course: Course, publisher: SlidePublisher): SlideLayerRecord {
  // `name` serves only for the path and for messages to the author; the contents are left to
  // `publishContents`, and the remaining fields may override the defaults.
  const { name, objects, duration, cues, tabOrder, audiolib, animations, ...fields } = layer;
  const place = publisher.names.placeOf(layer);
  // A shallow copy: faults now name the layer, while the list of problems and the tab order are
  // still those of the slide.
  const inLayer = { ...publisher, where: `${publisher.where}, \`${name}\`` };
  const { width, height } = course.stage;
  return {
    kind: 'slidelayer',
    id: place.id,
    modal: false,
    pauseParent: false,
    depth: 0,
    width,
    height,
    rotateXPos: width / 2,
    rotateYPos: height / 2,
    tabIndex: -1,
    lmsId: '',
    events: [],
    ...LAYER_FIELDS,
    ...publish(fields, place, inLayer),
    ...publishContents(layer, place, inLayer),
  };
}

/** What the base layer and the layers above it hold alike. */
function publishContents(
  layer: Slide | Layer,
  place: Place,
  publisher: SlidePublisher,
): Pick<SlideLayerRecord, 'timeline' | 'objects' | 'audiolib' | 'animations'> {
  // The default applies only when no duration is given, so a duration of 0 stays 0.
  const { objects, duration = DEFAULT_DURATION, tabOrder, audiolib, animations } = layer;
  return {
    timeline: {
      duration,
      events: publish(cuesOf(layer, place, publisher.names), place, publisher),
    },
    objects: publishObjects(objects, tabOrder ?? [], publisher),
    ...(audiolib && {
      audiolib: audiolib.map((audio) => ({
        ...publish(audio, publisher.names.placeOf(audio), publisher),
        id: publisher.names.placeOf(audio).id,
      })),
    }),
    ...(animations && { animations: publish(animations, place, publisher) }),
  };
}

function backgroundOf(background: Slide['background'] = '#FFFFFF'): SlideRecord['background'] {
  // A background that is already a record goes through unchanged, and the caller publishes it.
  if (typeof background !== 'string') return background;
  // `#1a2b3c` becomes `0x1a2b3c`, then `0X1A2B3C`, and the last step puts back the small x:
  // `0x1A2B3C`.
  const rgb = background.replace('#', '0x').toUpperCase().replace('0X', '0x');
  return {
    type: 'fill',
    fill: {
      type: 'linear',
      rotation: 90,
      colors: [{ kind: 'color', rgb, alpha: 100, stop: 0 }],
    },
  };
}
