import type { SlideObjectOf } from '../../src/course-data/index.ts';
import { type Extras, type Place, placed, type StageObject } from './stageObject.ts';

interface WebObject extends Place {
  /** Its address, from the package on. `PAGES` has the pages of the course's own folder. */
  page: string;
  /** What it is, for screen readers. */
  label: string;
  /** A picture that stands for the page until the learner presses it. */
  thumbnail?: number;
  /** The page is a course: it keeps the learner's place with this object, and talks to the slide. */
  isCourse?: boolean;
  extras?: Extras;
}

/** Where the package has the pages of `Course.pages`. */
export const PAGES = 'vesk_content/pages';

/** A web page on the slide. */
export function webObject({
  page,
  label,
  thumbnail,
  isCourse,
  extras,
  ...place
}: WebObject): StageObject {
  const record: SlideObjectOf<'webobject'> = {
    kind: 'webobject',
    ...placed(place, { accType: 'text', resume: isCourse, ...extras }),
    altText: label,
    html5Url: page,
    ...(thumbnail !== undefined && { loadtype: 'onclick', thumbAssetId: thumbnail }),
    ...(isCourse && { objtype: 'TL13' }),
  };
  return record;
}
