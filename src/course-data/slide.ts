import type { ActionGroups } from './actions.ts';
import type { AnimationRecord } from './animations.ts';
import type { Background, SlideWindowBackground } from './colours.ts';
import type { InteractionRecord } from './questions.ts';
import type { ObjectRef } from './references.ts';
import type { SlideObjectRecord, VideoData } from './slideObject.ts';
import type { TimelineCue, TriggerRecord } from './triggers.ts';
import type { VariableRecord } from './variables.ts';

/**
 * What the course knows of a slide before its file has arrived. Its questions belong here as well
 * as into the file: the score is reckoned from them, also while the learner has not been there.
 */
export interface SlideStub extends Partial<SlideRecord> {
  id: string;
  /** Address of the slide's file. Slides of the message scene have none: they stand here whole. */
  html5url?: string;
}

export interface SlideRecord {
  id: string;
  title: string;
  /** Slide pixels. */
  width: number;
  height: number;
  /** The base layer stands first. */
  slideLayers: SlideLayerRecord[];
  background?: Background;
  slidewindowbg?: SlideWindowBackground;
  events?: TriggerRecord[];
  variables?: VariableRecord[];
  actionGroups?: ActionGroups;
  interactions?: InteractionRecord[];

  /** The place in its scene, from 1. */
  slideNumberInScene?: number;
  includeInSlideCounts?: boolean;
  trackViews?: boolean;
  showMenuResultIcon?: boolean;
  /** Slides of one group count as one viewed slide; empty means the slide's own id. */
  viewGroupId?: string;
  historyGroupId?: string;
  /** The frame's next, previous and menu do nothing while this slide shows. */
  slideLock?: boolean;
  navIndex?: number;
  /** An entry of the course's `globalaudiolib`; empty stops the background clip. */
  globalAudioId?: string;
  presenterRef?: { /** "none" for none. */ id: string; videodata?: VideoData };
  /** The base layer's animation that brings the slide in; empty shows it at once. */
  showAnimationId?: string;
  lmsId?: string;
  /** The slide returns to its saved state on a later visit. */
  resume?: boolean;

  videoZoom?: string;
  scrolling?: boolean;
  transition?: string;
  transDuration?: number;
  transDir?: number;
  wipeTrans?: boolean;
  thumbnailid?: string;
}

/** The base layer has no id, no events and no look of its own. */
export interface SlideLayerRecord {
  kind: 'slidelayer';
  isBaseLayer?: boolean;
  id?: string;
  timeline: TimelineRecord;
  objects: SlideObjectRecord[];
  audiolib?: AudioRecord[];
  animations?: AnimationRecord[];
  events?: TriggerRecord[];
  variables?: VariableRecord[];
  actionGroups?: ActionGroups;
  background?: Background;
  /** Objects hidden while this layer is on top. */
  hideobjectsondisplay?: ObjectRef[];
  /** Pointer and keyboard stay in this layer while it is open. */
  modal?: boolean;
  /** The base layer's timeline waits while this layer is open. */
  pauseParent?: boolean;
  depth?: number;
  /** Slide pixels. */
  width?: number;
  height?: number;
  resume?: boolean;
  /** Milliseconds added to the frame's elapsed time; -1 for none. */
  startTime?: number;
  /** "pause" shows no progress, "ignore" stays with the timeline before. */
  elapsedTimeMode?: 'normal' | 'pause' | 'ignore';

  rotateXPos?: number;
  rotateYPos?: number;
  tabIndex?: number;
  lmsId?: string;
  enableSeek?: boolean;
  enableReplay?: boolean;
  useHandCursor?: boolean;
}

export interface TimelineRecord {
  /** Milliseconds. */
  duration: number;
  events: TimelineCue[];
}

export interface AudioRecord {
  kind: 'audio';
  id: string;
  assetId: number;
  events?: TriggerRecord[];
}
