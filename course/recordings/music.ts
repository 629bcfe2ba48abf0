/*
 * Writes two short pieces of music as tables of bars and turns them into flat lists of timed
 * notes. Each bar lasts four beats, and its place in the table decides when it sounds. Both pieces
 * are built once, when the module loads.
 */
import type { Note } from '../../tools/course/synthesizer.ts';

export interface Piece {
  beatsPerMinute: number;
  /** Fades out at its end. */
  seconds: number;
  /**
   * Times and lengths in here are counted in beats, while `seconds` is real time.
   */
  notes: Note[];
}

/** Each bar: the bass, the chord that swells above it, and the notes that are plucked. */
type Bar = [bass: number, chord: number[], melody: (number | undefined)[]];

function piece(beatsPerMinute: number, bars: Bar[]): Piece {
  // The melody shares the four beats evenly, however many places it has. With eight places each is
  // half a beat, so the fourth note of the second bar comes at 4 + 3 * 4 / 8 = 5.5.
  const notes = bars.flatMap(([bass, chord, melody], bar): Note[] => {
    const at = bar * 4;
    return [
      { at, beats: 2, pitch: bass, loudness: 0.7, sound: 'pluck' },
      { at: at + 2, beats: 2, pitch: bass + 7, loudness: 0.4, sound: 'pluck' },
      ...chord.map((pitch): Note => ({ at, beats: 4, pitch, loudness: 0.16, sound: 'swell' })),
      ...melody.flatMap((pitch, place): Note[] =>
        pitch === undefined
          ? []
          : [
              {
                at: at + (place * 4) / melody.length,
                beats: 1,
                pitch,
                loudness: 0.6,
                sound: 'pluck',
              },
            ],
      ),
    ];
  });
  // Eight bars at 104 beats a minute give 32 * 60 / 104, about 18.5 seconds.
  return { beatsPerMinute, seconds: (bars.length * 4 * 60) / beatsPerMinute, notes };
}

/**
 * Holds a place in a melody without a note. Leaving the place out instead would shift and stretch
 * the notes around it.
 */
const rest = undefined;

/** Setting out: quick and in a major key. */
export const morning = piece(104, [
  [-21, [-9, -5, -2], [3, 7, 10, 7, 12, 10, 7, 3]],
  [-14, [-7, -2, 2], [5, 10, 14, 10, 12, rest, 10, 5]],
  [-12, [-9, -5, 0], [3, 7, 12, 7, 15, 12, 10, 7]],
  [-16, [-9, -4, 0], [8, 12, 15, 12, 10, 8, 7, 5]],
  [-21, [-9, -5, -2], [3, 7, 10, 7, 12, 10, 15, 12]],
  [-14, [-7, -2, 2], [14, 10, 5, 10, 14, rest, 17, 14]],
  [-16, [-9, -4, 0], [15, 12, 8, 12, 10, 8, 7, 5]],
  [-21, [-9, -5, -2], [3, rest, 10, rest, 15, rest, rest, rest]],
]);

/** Coming home: slow, with room between the notes. */
export const evening = piece(76, [
  [-24, [-9, -5, 0], [7, rest, 12, 10]],
  [-16, [-9, -4, 0], [8, rest, 7, 3]],
  [-21, [-9, -5, -2], [3, rest, 10, 7]],
  [-14, [-7, -2, 2], [5, rest, 2, rest]],
  [-24, [-9, -5, 0], [12, 10, 7, 3]],
  [-24, [-12, -9, -5], [0, rest, rest, rest]],
]);
