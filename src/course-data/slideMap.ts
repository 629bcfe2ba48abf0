import type { ObjectPath } from './references.ts';

/** Which slides can be reached from which, and what they need. Every shown slide stands here. */
export interface SlideMapRecord {
  /** How many reachable slides are loaded ahead. */
  queueSize: number;
  slideRefs?: SlideReference[];
}

export interface SlideReference {
  /** The path below `_player`; the bare id for a slide of the bank. */
  id: ObjectPath;
  type?: 'slide' | 'slidedraw';
  /** Media to load before the slide shows. */
  assetIds?: number[];
  /** In the order in which to load them. */
  linksTo?: SlideLink[];
}

export interface SlideLink {
  /** "action" with the id "playnextdrawslide" is the next slide of the draw. */
  type: 'slide' | 'slidedraw' | 'action';
  id: ObjectPath;
}
