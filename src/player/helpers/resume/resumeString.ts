import type { Presentation } from '../../models/presentation/Presentation.ts';
import { Chunk } from './Chunk.ts';

/**
 * All that is kept of a course, field by field. Texts in this form lie in LMSs for years: fields
 * are neither moved nor dropped, and what has no model yet stands there in its empty form.
 */
export interface ResumeFields {
  viewedSlides: string;
  windows: string;
  /** The record of each scene, in chunks. */
  scenes: readonly string[];
  viewedLinks: string;
}

/** A question group that has neither been evaluated nor completed. */
const EMPTY_QUIZ = Chunk.create('00');
/** A timer that has not started. */
const EMPTY_TIMER = Chunk.create('0000');

export function writeResumeString(fields: ResumeFields, presentation: Presentation): string {
  const variables = presentation.variables();
  const quizzes = presentation.quizzes().map(() => EMPTY_QUIZ);
  return [
    Chunk.create(fields.viewedSlides),
    Chunk.create(fields.windows),
    variables.length > 0 ? Chunk.create(variables.getResumeDataOrReturn('')) : '',
    ...fields.scenes,
    ...(quizzes.length > 0 ? quizzes : [Chunk.create('')]),
    ...presentation.timers().map(() => EMPTY_TIMER),
    Chunk.create(fields.viewedLinks),
  ].join('');
}

/** Gives the contents, without the lengths in front; the variables are set as they are read. */
export function readResumeString(text: string, presentation: Presentation): ResumeFields {
  let chunk = new Chunk(text);
  const take = (): string => {
    const { encodedString } = chunk;
    chunk = chunk.reChunk();
    return encodedString;
  };
  const viewedSlides = take();
  const windows = take();
  if (presentation.variables().length > 0) presentation.variables().setResumeData(take());
  const scenes = presentation.scenes().map(take);
  const withoutModels = Math.max(1, presentation.quizzes().length) + presentation.timers().length;
  for (let passed = 0; passed < withoutModels; passed += 1) take();
  return { viewedSlides, windows, scenes, viewedLinks: take() };
}
