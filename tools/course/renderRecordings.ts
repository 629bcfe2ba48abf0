/**
 * Makes the sounds and films of the course from its `recordings/`, with the captions of what is
 * said in them. Run it after a change: `npx tsx tools/course/renderRecordings.ts`. It needs the
 * system's `ffmpeg` and `espeak-ng`.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { crossing, lighthouse, presenter } from '../../course/recordings/films.ts';
import { evening, morning, type Piece } from '../../course/recordings/music.ts';
import {
  captain,
  firstPresenter,
  guide,
  type Line,
  quayGuide,
  secondPresenter,
} from '../../course/recordings/speech.ts';
import { ensureChromium } from '../chromium.ts';
import { artworkStyles } from './artworkFont.ts';
import { play, SAMPLE_RATE, toWav } from './synthesizer.ts';

const MEDIA = join(import.meta.dirname, '../../course/media');
/**
 * One picture lasts 50 ms, so a film of 12 seconds takes 240 of them.
 */
const FRAMES_A_SECOND = 20;
/** A player that seeks shows the nearest of these first. */
const FRAMES_TO_A_KEYFRAME = FRAMES_A_SECOND / 2;

/**
 * Holds the WAV files and single frames on their way to ffmpeg. It goes at the very end, so a run
 * that throws leaves it behind.
 */
const work = mkdtempSync(join(tmpdir(), 'recordings-'));

const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage();
// A browser fetches a web font only once some text uses it, hence the lone "0". The parser puts
// the leading style into the head, so `draw` can replace the body later and keep the font.
await page.setContent(
  `<style>${artworkStyles}</style><text style="font: 600 1em Figtree">0</text>`,
);
await page.evaluate(() => document.fonts.ready);

recordMusic('morning', morning);
recordMusic('evening', evening);
recordWaves('quay-waves', 10);
recordSpeech('quay-guide', speak(quayGuide));

// The sound is made for the same twelve seconds as the pictures.
await film('crossing-640x360', 12, crossing, engine(12));
writeCaptions('crossing-640x360', [
  { text: 'The ferry casts off.', from: 0, to: 2.5 },
  { text: 'Bell & horn: she is under way.', from: 3, to: 6 },
  { text: ' ', from: 6.5, to: 7 },
  { text: 'Across the harbour in twelve seconds.', from: 8, to: 12 },
]);
await film('lighthouse-640x360', 6, lighthouse, pulse(6));
await filmPresenter('leila-rail-480x270', firstPresenter);
await filmPresenter('leila-ashore-480x270', secondPresenter);
// Stills from five and from 0.3 seconds into the films, drawn straight into the media folder.
for (const [name, at] of [
  ['crossing', 5],
  ['lighthouse', 0.3],
] as const) {
  await draw(page, name === 'crossing' ? crossing(at) : lighthouse(at), join(MEDIA, `${name}.jpg`));
}
// Everything that draws has to be done by now, since all of it shares this one page.
await browser.close();
rmSync(work, { recursive: true });

// Sounds

function recordMusic(name: string, { notes, beatsPerMinute, seconds }: Piece): void {
  // The fade takes the last second and a half: a piece of 30 seconds starts to fade at 28.5.
  const wav = write(name, play(notes, beatsPerMinute, seconds));
  const fade = `afade=t=out:st=${seconds - 1.5}:d=1.5`;
  ffmpeg('-i', wav, '-af', fade, ...mp3(48), join(MEDIA, `${name}.mp3`));
}

function recordWaves(name: string, seconds: number): void {
  // The fixed seed gives the same noise on each run.
  const noise = `anoisesrc=color=pink:duration=${seconds}:seed=4:amplitude=0.5`;
  // At 0.25 Hz the loudness swells once in four seconds. With ten seconds of sound, the closing
  // fade starts at the ninth.
  const sea = `lowpass=f=900,tremolo=f=0.25:d=0.8,afade=t=in:d=1,afade=t=out:st=${seconds - 1}:d=1`;
  ffmpeg('-f', 'lavfi', '-i', noise, '-af', sea, ...mp3(32), join(MEDIA, `${name}.mp3`));
}

function recordSpeech(name: string, { samples, cues }: Speech): void {
  ffmpeg('-i', write(name, samples), ...mp3(40), join(MEDIA, `${name}.mp3`));
  writeCaptions(name, cues, guide);
}

/**
 * Output options, so they must stand after the inputs and before the file they apply to.
 */
function mp3(kilobits: number): string[] {
  return ['-ac', '1', '-ar', `${SAMPLE_RATE}`, '-b:a', `${kilobits}k`];
}

/**
 * Returns what ffmpeg writes to standard output, which `speak` uses to get raw samples without
 * another file. The limit of 256 MiB leaves room for them. A failing ffmpeg throws and ends the
 * run.
 */
function ffmpeg(...args: string[]): Buffer {
  return execFileSync('ffmpeg', ['-v', 'error', '-y', ...args], { maxBuffer: 2 ** 28 });
}

interface Cue {
  text: string;
  /** Seconds. */
  from: number;
  to: number;
}

interface Speech {
  samples: Float32Array;
  cues: Cue[];
}

/**
 * Speaks the lines one after another and joins them into one track, with a cue for each. `now` is
 * the running time in seconds, and every part moves it on by speech and pause together.
 */
function speak(lines: Line[]): Speech {
  const parts: Float32Array[] = [];
  const cues: Cue[] = [];
  let now = 0;
  // `spoken` lets the voice read something other than what the caption shows.
  for (const { text, spoken = text, pause } of lines) {
    const wav = join(work, 'line.wav');
    execFileSync('espeak-ng', ['-v', 'en-gb+f3', '-s', '148', '-p', '52', '-w', wav, spoken]);
    const raw = ffmpeg('-i', wav, '-ac', '1', '-ar', `${SAMPLE_RATE}`, '-f', 'f32le', '-');
    // The copy gives the bytes a buffer of their own that starts at 0. A Node buffer may be a
    // window into a larger one, and its `.buffer` would then bring in foreign bytes.
    const said = new Float32Array(new Uint8Array(raw).buffer);
    // A new array is all zeros, so what `said` does not fill is the silent pause.
    const part = new Float32Array(said.length + Math.round(pause * SAMPLE_RATE));
    part.set(said);
    parts.push(part);
    // The cue ends with the voice and not with the pause. Two seconds of speech and a pause of 0.5
    // give a cue from 0 to 2, and the next one starts at 2.5.
    cues.push({ text, from: now, to: now + said.length / SAMPLE_RATE });
    now += part.length / SAMPLE_RATE;
  }
  const samples = new Float32Array(parts.reduce((sum, part) => sum + part.length, 0));
  let place = 0;
  for (const part of parts) {
    samples.set(part, place);
    place += part.length;
  }
  return { samples, cues };
}

/** A low hum, a bell at the third second and the horn at the fourth. */
function engine(seconds: number): Float32Array {
  // Two notes a second, swinging between -36 and -35. At 60 beats a minute a beat is a second, so
  // each lasts until the next begins.
  const hum = Array.from({ length: seconds * 2 }, (_, index) => ({
    at: index / 2,
    beats: 0.5,
    pitch: -36 + (index % 2),
    loudness: 0.5,
    sound: 'swell' as const,
  }));
  const bell = [3, 3.4].map((at) => ({
    at,
    beats: 1,
    pitch: 19,
    loudness: 0.8,
    sound: 'pluck' as const,
  }));
  const horn = [-20, -13].map((pitch) => ({
    at: 4,
    beats: 1.4,
    pitch,
    loudness: 0.9,
    sound: 'swell' as const,
  }));
  return play([...hum, ...bell, ...horn], 60, seconds);
}

/** A soft note each time that the beam comes round. */
function pulse(seconds: number): Float32Array {
  // Six seconds give four notes, at 0, 1.5, 3 and 4.5, with the pitches 0, -5, 0 and -5.
  const notes = Array.from({ length: Math.floor(seconds / 1.5) }, (_, index) => ({
    at: index * 1.5,
    beats: 1.2,
    pitch: index % 2 ? -5 : 0,
    loudness: 0.5,
    sound: 'swell' as const,
  }));
  return play(notes, 60, seconds);
}

/**
 * The name is the file's only key in the work folder: a second call with the same one overwrites
 * the first.
 */
function write(name: string, samples: Float32Array): string {
  const path = join(work, `${name}.wav`);
  writeFileSync(path, toWav(samples));
  return path;
}

// Films

async function filmPresenter(name: string, lines: Line[]): Promise<void> {
  // The speech comes first because its length sets that of the film and its loudness drives the
  // picture.
  const { samples, cues } = speak(lines);
  const frame = SAMPLE_RATE / FRAMES_A_SECOND;
  // The root mean square of the samples that sound during one frame, scaled to between 0 and 1:
  // 0.1 gives 0.5, and 0.2 or more gives 1. Dividing by at least 1 keeps an empty stretch at 0
  // instead of NaN.
  const loudnessAt = (time: number) => {
    const start = Math.round(time * SAMPLE_RATE);
    const part = samples.subarray(start, start + frame);
    const power = part.reduce((sum, sample) => sum + sample * sample, 0) / (part.length || 1);
    return Math.min(1, Math.sqrt(power) * 5);
  };
  const draw = (time: number) => presenter(time, loudnessAt(time));
  await film(name, samples.length / SAMPLE_RATE, draw, samples);
  writeCaptions(name, cues, captain);
}

/**
 * Draws each frame into a numbered JPEG, then has ffmpeg join them with the sound.
 */
async function film(
  name: string,
  seconds: number,
  frameAt: (time: number) => string,
  sound: Float32Array,
): Promise<void> {
  // A part of a frame at the end still gets a picture: 2.03 seconds make 40.6 frames, so 41 are
  // drawn.
  for (let frame = 0; frame < seconds * FRAMES_A_SECOND; frame += 1) {
    // The four digits have to match the `%04d` that ffmpeg reads the frames by.
    const file = `${name}-${String(frame).padStart(4, '0')}.jpg`;
    // Better quality than a still gets, as the video encoder compresses the frames again.
    await draw(page, frameAt(frame / FRAMES_A_SECOND), join(work, file), 96);
  }
  // `-framerate` belongs to the input behind it and must come before that. No scene cuts add
  // keyframes, so they stay ten frames apart, and `+faststart` moves the index to the front so
  // that playback can begin before the whole file is there.
  ffmpeg(
    ...['-framerate', `${FRAMES_A_SECOND}`, '-i', join(work, `${name}-%04d.jpg`)],
    ...['-i', write(name, sound), '-c:v', 'libx264', '-profile:v', 'main', '-pix_fmt', 'yuv420p'],
    ...['-preset', 'veryslow', '-crf', '31', '-tune', 'animation'],
    ...['-g', `${FRAMES_TO_A_KEYFRAME}`, '-sc_threshold', '0'],
    ...['-c:a', 'aac', '-b:a', '40k', '-movflags', '+faststart', join(MEDIA, `${name}.mp4`)],
  );
}

/**
 * Sizes the page to the drawing, so the screenshot has exactly its pixels. The drawing must state
 * `width` and `height` side by side as whole numbers. Calls share the page and have to be awaited
 * one by one.
 */
async function draw(onPage: Page, drawing: string, path: string, quality = 82): Promise<void> {
  const [, width, height] = /width="(\d+)" height="(\d+)"/.exec(drawing) ?? [];
  await onPage.setViewportSize({ width: Number(width), height: Number(height) });
  await onPage.evaluate((markup) => {
    document.body.innerHTML = markup;
  }, drawing);
  await onPage.screenshot({ path, type: 'jpeg', quality });
}

// Captions

function writeCaptions(name: string, cues: Cue[], voice?: string): void {
  // A bare ampersand would begin an escape in WebVTT. With a voice, the text is wrapped in a tag
  // that names the speaker.
  const blocks = cues.map(({ text, from, to }) => {
    const content = text.replaceAll('&', '&amp;');
    return `${clock(from)} --> ${clock(to)}\n${voice ? `<v ${voice}>${content}</v>` : content}`;
  });
  writeFileSync(join(MEDIA, `${name}.vtt`), `${['WEBVTT', ...blocks].join('\n\n')}\n`);
}

/**
 * Borrows the time of day from an ISO date: 2.5 becomes `00:00:02.500`. This holds for less than
 * 24 hours.
 */
function clock(seconds: number): string {
  return new Date(Math.round(seconds * 1000)).toISOString().slice(11, 23);
}
