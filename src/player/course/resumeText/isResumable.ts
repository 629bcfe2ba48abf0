import type { Model } from '../../base/Model.ts';

/** A model that may take part in the resume data. */
interface Resumable extends Model {
  shouldResume?(): boolean;
  getResumeData(): string;
}

export function isResumable(model: Model): boolean {
  return (model as Resumable).shouldResume?.() ?? model.get('resume') === true;
}

/** Everything when it is forced; otherwise what is meant to be resumed. */
export function getResumeableFilter(isForced?: boolean): (model: Model) => boolean {
  return isForced ? () => true : isResumable;
}
