/*
 * Joins the records of a scene's or draw's slides into one text and takes such a text apart again.
 * Records carry no slide id, so position alone tells whose they are: variables first, then the
 * slides that take part, then draws. Writing and reading must therefore agree on which slides take
 * part.
 */
import type { SlideDraws } from '../../../../collections/presentation/SlideDraws.ts';
import type { Slides } from '../../../../collections/presentation/Slides.ts';
import type { Variables } from '../../../../collections/presentation/Variables.ts';
import { mixin } from '../../../../helpers/mixer.ts';
import { playerGlobals } from '../../../../helpers/playerGlobals.ts';
import { Chunk } from '../../../../helpers/resume/Chunk.ts';
import { resumer } from '../../../../helpers/resume/resumer.ts';
import type { BaseModel } from '../../../BaseModel.ts';
import type { Scene } from '../../Scene.ts';
import type { Slide } from '../../Slide.ts';

/** Keeps the records of the slides that the learner has left. */
export interface SceneOrDrawResumable {
  /** A slide was left: its record is filed, and the course is stored. */
  saveSlideData(slide: Slide): void;
  getResumeData(): string;
  setResumeData(text: string): void;
  clearResumeData(): void;
}

interface Self extends BaseModel, SceneOrDrawResumable {
  slideRecords: Map<Slide, string>;
  slides(): Slides;
  variables(): Variables;
  slidedraws?(): SlideDraws;
}

/**
 * Stands in for a slide without a filed record, so that later records don't move to the wrong
 * slide. With slides A and C taking part and only C left so far, the text is this chunk, then C's.
 */
const NOTHING = Chunk.create('');

export const sceneOrDrawResumable = mixin<Self>({
  init() {
    this.slideRecords = new Map();
  },

  saveSlideData(slide: Slide) {
    if (takesPart(slide)) this.slideRecords.set(slide, Chunk.create(slide.getResumeData()));
    resumer.savePresentationData(this as unknown as Scene);
  },

  getResumeData() {
    return [
      this.variables().length > 0 ? Chunk.create(this.variables().getResumeDataOrReturn('')) : '',
      ...this.slides()
        .filter(takesPart)
        .map((slide) => this.slideRecords.get(slide) ?? NOTHING),
      // Draws are not built yet: each holds its place.
      ...(this.slidedraws?.().map(() => NOTHING) ?? []),
    ].join('');
  },

  setResumeData(text: string) {
    if (!text) return;
    let chunk = new Chunk(text);
    // Each call uses up one chunk, so calls must follow the order of writing.
    const take = (): string => {
      const { encodedString } = chunk;
      chunk = chunk.reChunk();
      return encodedString;
    };
    if (this.variables().length > 0) this.variables().setResumeData(take());
    for (const slide of this.slides().filter(takesPart)) {
      const record = take();
      slide.setResumeData(record);
      // Filed again at once, so a slide that isn't visited in this launch keeps its record at the
      // next save.
      this.slideRecords.set(slide, Chunk.create(record));
    }
  },

  clearResumeData() {
    this.slideRecords.clear();
  },
});

/** The slide comes back as it was left, or at least its questions do. */
function takesPart(slide: Slide): boolean {
  // Without a player, only the slide's own setting and its interactions decide.
  const controls = playerGlobals.player?.controlOptions().controls();
  return (
    slide.get('resume') === true ||
    slide.hasInteractions() ||
    Boolean(controls?.get('readonlyOnce'))
  );
}
