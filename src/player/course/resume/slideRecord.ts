import { replays } from '../actions/replay.ts';
import { tryQuestion } from '../questions/tryQuestion.ts';
import type { Slide } from '../slide/Slide.ts';
import { Chunk } from './Chunk.ts';
import { handOut, RecordReader } from './RecordReader.ts';
import { ReturnReplay, type Wish } from './ReturnReplay.ts';

/** What a slide keeps in any case: the layers whose timelines have ended, and its questions. */
export function writeResults(slide: Slide): string {
  const ended = slide.layerTimelinesCompleted;
  const layers = [ended.length, ...ended].map(chunkOf).join('');
  const questions = slide
    .interactions()
    .map((question) => Chunk.create(tryQuestion(question, () => question.getResumeData()) ?? ''));
  return Chunk.create(layers) + questions.join('');
}

export function readResults(slide: Slide, text: string): void {
  const reader = new RecordReader(text);
  const layers = new RecordReader(reader.chunk());
  const count = layers.number();
  slide.layerTimelinesCompleted = layers.chunks().slice(0, count).map(Chunk.fromUnsignedString64);
  handOut(reader.rest, slide.interactions().toArray(), (question, record) => {
    question.resetResponses();
    question.setResumeData(record);
  });
}

/** How the slide looks: each part in a chunk of its own. */
export function writeView(slide: Slide, isForced: boolean): string {
  const base = slide.getBaseLayer();
  const layers = slide.slideLayers();
  return [
    base.timeline().getResumeData(),
    base.getObjectsResumeData(isForced),
    layers.getResumeData(isForced),
    layers.getActiveLayersResumeData(),
    base.audiolib().getResumeData(isForced),
    slide.variables().getResumeDataOrReturn(''),
  ]
    .map((part) => Chunk.create(part))
    .join('');
}

/**
 * The timeline goes first: the cues on its way run again, and what the learner has changed since
 * comes on top. The open layers come last, when everything on them is in place.
 */
export function readView(slide: Slide, text: string, isForced: boolean): void {
  const base = slide.getBaseLayer();
  const layers = slide.slideLayers();
  const reader = new RecordReader(text);
  takeUp(slide, base.timeline().setResumeData(reader.chunk()));
  let openLayers = '';
  // Triggers that watch the objects have heard of all this before.
  replays.run(new ReturnReplay(slide, true), () => {
    base.setObjectsResumeData(reader.chunk(), isForced);
    layers.setResumeData(reader.chunk(), isForced);
    openLayers = reader.chunk();
    base.audiolib().setResumeData(reader.chunk(), isForced);
    slide.variables().setResumeData(reader.chunk());
  });
  layers.restoreActiveLayers(openLayers);
}

/**
 * A slide that has led the learner on would do so again as soon as they are back: it plays again. So does
 * one of an earlier launch, of which that is not known.
 */
function takeUp(slide: Slide, wishes: Wish[]): void {
  if (slide.hasLedAway !== false && wishes.some(({ isDeparture }) => isDeparture)) {
    slide.getBaseLayer().timeline().resetResume();
  } else if (slide.visit && !slide.pauseForResume) slide.visit.wishes = wishes;
}

const chunkOf = (position: number): string => Chunk.create(Chunk.toUnsignedString64(position));
