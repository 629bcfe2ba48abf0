import type {
  SlideLayerRecord,
  SlideRecord,
  TimelineCue,
  TriggerRecord,
} from '../../src/course-data/index.ts';
import type { StageObject } from './stageObject.ts';

/** What a layer over the slide and the slide itself have in common. */
interface Timed {
  /** From the back to the front. */
  objects: StageObject[];
  /** Milliseconds; 5000 when absent. */
  duration?: number;
  /** Beside those that bring the objects in. */
  cues?: TimelineCue[];
  /** Names in the order of the Tab key, where it is not the order of the objects. */
  tabOrder?: string[];
}

/** A slide as its file in the course folder describes it. Any field of the record may join in. */
export interface Slide
  extends Timed,
    Pick<SlideLayerRecord, 'audiolib' | 'animations'>,
    Partial<Omit<SlideRecord, 'id' | 'title' | 'slideLayers' | 'background'>> {
  /** References use it; so does the browser's list of requested files, in short. */
  name: string;
  title: string;
  /** A colour, "#RRGGBB", or a background record. */
  background?: string | SlideRecord['background'];
  layers?: Layer[];
  /** The frame layout that shows around the slide; the course's default when absent. */
  layout?: string;
  /** Where the frame's buttons lead; the neighbour in the scene when absent, "" for nowhere. */
  next?: string;
  previous?: string;
  /** Markup for the notes panel. */
  notes?: string;
  /** Left out of the menu. */
  unlisted?: boolean;
}

export interface Layer
  extends Timed,
    Partial<Omit<SlideLayerRecord, 'kind' | 'id' | 'isBaseLayer' | 'objects' | 'timeline'>> {
  name: string;
  events?: TriggerRecord[];
}
