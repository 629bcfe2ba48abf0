import type { BaseModel } from '../../base/BaseModel.ts';
import { backtick, warn } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { mixin } from '../../base/mixer.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import type { SlideDraws } from '../scenes/SlideDraws.ts';
import type { Slide } from '../slide/Slide.ts';
import type { Slides } from '../slide/Slides.ts';
import type { Variables } from '../variables/Variables.ts';
import { type SlideRecords, takeApart, writeOwners } from './recordOwners.ts';
import { resumer } from './resumer.ts';

/** Keeps the records of the slides that the learner has left. */
export interface SceneOrDrawResumable {
  /** In chunks, for the slides that take part, in their order. */
  slideRecords: Map<Slide, string>;
  /** Its slides are others now: each begins without a record. */
  listSlides(): void;
  /** Files the slide's record. */
  keepSlideData(slide: Slide): void;
  /** A slide was left: its record is filed, and the course is stored. */
  saveSlideData(slide: Slide): void;
  writeVariables(): string;
  /** Without the records of some, but for their questions: the scores lie there. */
  writeSlides(forgotten?: ReadonlySet<Slide>): string;
  /** Whose the records before are, where `said` has any. */
  writeOwners(said: string): string;
  /** `places` has the slides as they were then, where some of them may be gone. */
  readSlides(own: SlideRecords, places?: readonly (Slide | undefined)[]): void;
  getResumeData(forgotten?: ReadonlySet<Slide>): string;
  setResumeData(text: string): void;
  clearResumeData(): void;
}

interface Self extends BaseModel, SceneOrDrawResumable {
  slides(): Slides;
  variables(): Variables;
  slidedraws?(): SlideDraws;
  usedRefs?: Set<string>;
}

const NOTHING = Chunk.create('');

export const sceneOrDrawResumable = mixin<Self>({
  init() {
    this.slideRecords = new Map();
    // The frame is known by then, and no slide's own file is there yet to say otherwise.
    this.listenToOnce(pubSub, events.data.INITIALIZED, this.listSlides);
  },

  listSlides() {
    const slides = this.slides().filter(takesPart);
    this.slideRecords = new Map(slides.map((slide) => [slide, NOTHING]));
  },

  keepSlideData(slide: Slide) {
    if (this.slideRecords.has(slide)) {
      this.slideRecords.set(slide, Chunk.create(slide.getResumeData()));
    }
  },

  saveSlideData(slide: Slide) {
    this.keepSlideData(slide);
    resumer.savePresentationData(slide.getScene());
  },

  writeVariables() {
    const variables = this.variables();
    return variables.length > 0 ? Chunk.create(variables.getResumeDataOrReturn('')) : '';
  },

  writeSlides(forgotten?: ReadonlySet<Slide>) {
    return [...this.slideRecords]
      .map(([slide, record]) => (forgotten?.has(slide) ? shorten(slide, record) : record))
      .join('');
  },

  writeOwners(said: string) {
    return writeOwners(
      this.slides().map((slide) => this.slideRecords.has(slide)),
      said,
    );
  },

  readSlides({ records, owners }: SlideRecords, places?: readonly (Slide | undefined)[]) {
    const slides = places ?? this.slides().toArray();
    const present = [...this.slideRecords.keys()];
    if (!owners && records.length !== present.length) {
      report(backtick(this.id), 'has other slides than when it was saved');
    }
    (owners?.map((place) => slides[place]) ?? present).forEach((slide, place) => {
      if (!slide || !this.slideRecords.has(slide)) return;
      const record = records[place] ?? '';
      slide.setResumeData(record);
      this.slideRecords.set(slide, Chunk.create(record));
    });
  },

  getResumeData(forgotten?: ReadonlySet<Slide>) {
    const draws = this.slidedraws?.().map((draw) => Chunk.create(draw.getResumeData(forgotten)));
    const ofDraws = (draws ?? []).join('');
    const own = this.writeVariables() + this.writeSlides(forgotten);
    return own + this.writeOwners(own + ofDraws) + ofDraws;
  },

  setResumeData(text: string) {
    if (!text) return;
    const variables = this.variables();
    const draws = this.slidedraws?.().toArray() ?? [];
    const { before, own, behind } = takeApart(text, variables.length > 0 ? 1 : 0, draws.length);
    variables.setResumeData(before[0] ?? '');
    this.readSlides(own);
    // Nobody has seen what was drawn for a fresh start.
    this.usedRefs?.clear();
    draws.forEach((draw, place) => {
      draw.setResumeData(behind[place] ?? '');
    });
  },

  clearResumeData() {
    for (const slide of this.slideRecords.keys()) this.slideRecords.set(slide, NOTHING);
    for (const draw of this.slidedraws?.() ?? []) draw.clearResumeData();
  },
});

function shorten(slide: Slide, record: string): string {
  const results = new Chunk(new Chunk(record).encodedString).encodedString;
  return slide.hasInteractions() && results ? Chunk.create(Chunk.create(results)) : NOTHING;
}

const report = warn('sceneOrDrawResumable')('setResumeData');

/** The slide comes back as it was left, or at least its questions do. */
function takesPart(slide: Slide): boolean {
  const controls = playerGlobals.player?.controlOptions().controls();
  return (
    slide.get('resume') === true ||
    slide.hasInteractions() ||
    Boolean(controls?.get('readonlyOnce'))
  );
}
