/** Plays notes into samples, for the music of a course. */

export const SAMPLE_RATE = 44_100;

export interface Note {
  /** Beats from the beginning. */
  at: number;
  beats: number;
  /** Half tones from the A of 440 Hz. */
  pitch: number;
  /** 0 to 1. */
  loudness: number;
  /** A plucked string, or one that swells. */
  sound: 'pluck' | 'swell';
}

/** Relative loudness of a string's partials. */
const PARTIALS = { pluck: [1, 0.45, 0.22, 0.1, 0.05], swell: [1, 0.2, 0.08] };

export function play(notes: Note[], beatsPerMinute: number, seconds: number): Float32Array {
  const samples = new Float32Array(Math.round(seconds * SAMPLE_RATE));
  for (const note of notes) addNote(samples, note, 60 / beatsPerMinute);
  return samples;
}

function addNote(samples: Float32Array, note: Note, beat: number): void {
  const { at, beats, pitch, loudness, sound } = note;
  const start = Math.round(at * beat * SAMPLE_RATE);
  const length = beats * beat;
  // A pluck rings on after its beat.
  const end = Math.min(samples.length, start + Math.round((length + 1.2) * SAMPLE_RATE));
  const frequency = 440 * 2 ** (pitch / 12);
  for (let place = start; place < end; place += 1) {
    const time = (place - start) / SAMPLE_RATE;
    const tone = PARTIALS[sound].reduce(
      (sum, strength, index) =>
        sum + strength * Math.sin(2 * Math.PI * frequency * (index + 1) * time),
      0,
    );
    const loud = sound === 'pluck' ? plucked(time) : swelling(time, length);
    samples[place] = (samples[place] ?? 0) + tone * loud * loudness * 0.2;
  }
}

const plucked = (time: number): number => Math.min(1, time / 0.004) * Math.exp(-3.2 * time);

const swelling = (time: number, length: number): number =>
  Math.min(1, time / 0.25) * Math.max(0, Math.min(1, (length + 0.6 - time) / 0.6));

/** A sound file of one channel, 16 bits a sample. */
export function toWav(samples: Float32Array): Buffer {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(SAMPLE_RATE, 24);
  file.writeUInt32LE(SAMPLE_RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, place) => {
    file.writeInt16LE(Math.round(Math.max(-1, Math.min(1, sample)) * 32_767), 44 + place * 2);
  });
  return file;
}
