import type { ActionRecord, TimelineCue } from '../../course-data/index.ts';

type Media = 'media_play' | 'media_pause' | 'media_toggle';

export const mediaAction = (kind: Media, id: string): ActionRecord => ({
  kind,
  objRef: { type: 'string', value: id },
});

/** A cue that starts a sound or a video. */
export const playAt = (time: number, id: string): TimelineCue => ({
  kind: 'ontimelinetick',
  time,
  actions: [mediaAction('media_play', id)],
});

/** Media of ten seconds, with their places in the list as ids. */
export const assets = (...urls: string[]) => urls.map((url, id) => ({ id, url, duration: 10_000 }));
