import { tryQuestion } from '../questions/tryQuestion.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { writeFields } from '../resumeText/fields.ts';
import { handOut, RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from '../slide/Slide.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';
import { writeMotions } from './motionsRecord.ts';
import type { Wish } from './ReturnReplay.ts';
import { readWait, writeWait } from './waitRecord.ts';

/** What a slide keeps in any case: the layers whose timelines have ended, and its questions. */
export function writeResults(slide: Slide): string {
  const ended = slide.layerTimelinesCompleted;
  const layers = [ended.length, ...ended].map(Chunk.ofPosition).join('');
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

/** How the slide looks. */
export function writeView(slide: Slide, isForced: boolean): string {
  const base = slide.getBaseLayer();
  const layers = slide.slideLayers();
  const parts = [
    base.timeline().getResumeData(),
    base.getObjectsResumeData(isForced),
    layers.getResumeData(isForced),
    layers.getActiveLayersResumeData(),
    base.audiolib().getResumeData(isForced),
    slide.variables().getResumeDataOrReturn(''),
  ];
  const lateParts = [
    slide.frameControls.getResumeData(),
    layers.getReachedTimes(),
    writeMotions(slide, isForced),
    base.isHeldBack() ? '1' : '',
    writeWait(base),
  ];
  return writeFields(parts, lateParts);
}

/**
 * Tells whether the slide still has the objects that it had then. Records are known by their places
 * only: in another version of the course nobody can say whose they are.
 */
export function fitsView(slide: Slide, text: string, isForced: boolean): boolean {
  const [, objects = '', ofLayers = ''] = new RecordReader(text).chunks();
  const layers = slide.slideLayers().getKept(isForced);
  const records = new RecordReader(ofLayers).chunks();
  return (
    fitsObjects(slide.getBaseLayer(), objects, isForced) &&
    records.length === layers.length &&
    layers.every((layer, place) => {
      const [, ofObjects = ''] = new RecordReader(records[place] ?? '').chunks();
      return !records[place] || fitsObjects(layer, ofObjects, isForced);
    })
  );
}

const fitsObjects = (layer: SlideLayer, text: string, isForced: boolean): boolean =>
  new RecordReader(text).chunks().length === layer.getRecordedObjects(isForced).length;

/**
 * The cues on the way run again, first those of the slide, then those of its layers. They may ask for
 * what was there, and may change it: the records are applied in between and, for good, after them. The
 * open layers come last. What they do as they open they do anew, like the slide itself.
 *
 * Gives what was moving, for when everything has its place.
 */
export function readView(slide: Slide, text: string, isForced: boolean): string {
  const base = slide.getBaseLayer();
  const layers = slide.slideLayers();
  const reader = new RecordReader(text);
  takeUp(slide, base.timeline().setResumeData(reader.chunk()));
  const [objects = '', ofLayers = '', openLayers = '', sounds = '', variables = '', ...late] =
    reader.chunks();
  const [freedControls = '', reachedTimes = '', motions = '', wasHeldBack = '', wait = ''] = late;
  const restoreObjects = () => {
    slide.variables().restore(variables);
    base.setObjectsResumeData(objects, isForced);
  };
  const open = layers.findOpenLayers(openLayers);
  restoreObjects();
  base.audiolib().setResumeData(sounds, isForced);
  layers.setResumeData(ofLayers, isForced);
  restoreObjects();
  for (const layer of layers.getNonBaseLayers()) layer.restoreObjects(isForced);
  slide.frameControls.deferCuesOf(base.timeline());
  slide.frameControls.setResumeData(freedControls);
  readWait(base, wait);
  layers.reopen(open, reachedTimes);
  // The learner has yet to do something on it when the layers have closed.
  if (wasHeldBack && base.timeline().isHalted()) base.shouldPlayOnCloseLayer = false;
  return motions;
}

/**
 * A slide that has led the learner on, or whose film has, would do so again as soon as they are back: it
 * plays again. So does one of an earlier launch whose timeline leads on, since nobody knows whether it has.
 */
function takeUp(slide: Slide, wishes: Wish[]): void {
  const leadsOn = slide.hasLedAway !== false && wishes.some(({ isDeparture }) => isDeparture);
  if (leadsOn || slide.filmHasLedOn) {
    slide.getBaseLayer().timeline().resetResume();
  } else if (slide.visit && !slide.pauseForResume) slide.visit.wishes = wishes;
}
