type AudioContextClass = typeof AudioContext;

interface AudioHost {
  AudioContext?: AudioContextClass;
  webkitAudioContext?: AudioContextClass;
}

/** The browser's audio-processing context, under whichever name it has; nothing without one. */
export const audioContextOf = (host: AudioHost): AudioContextClass | undefined =>
  host.AudioContext ?? host.webkitAudioContext;
