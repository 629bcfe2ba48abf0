import type { CaptionCue } from './captionFile.ts';

declare module '../base/eventArguments.ts' {
  interface EventArguments {
    'audioClip:ended': [];
    /** Seconds. */
    'audioClip:timeUpdate': [time: number];
    'captions:add': [cue: CaptionCue];
    /** The learner presses the captions button. */
    'captions:enable': [isOn: boolean];
    'captions:enabled': [isOn: boolean];
    'captions:hidebutton': [];
    'captions:remove': [cue: CaptionCue];
    'captions:showbutton': [];
    /** While an outside clock moves the slides. */
    'media:started': [audioId: string];
    'video:stateChanged': [objectId: string, state: 'play' | 'pause' | 'complete'];
  }
}
