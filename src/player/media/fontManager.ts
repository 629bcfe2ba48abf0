import type { PresentationRecord } from '../../course-data/index.ts';
import { warn } from '../base/errorManager.ts';
import type { Model } from '../base/Model.ts';
import { after, Deferred, promiseToVow, type Vow } from '../base/vow.ts';

/**
 * Loads the course's own font faces before anything is drawn: glyphs stand at positions that fit
 * these faces only, and a text measured in another one would come out wrong.
 */
export const fontManager = {
  /** Resolves when every face has loaded or failed. Without a face its text is still readable. */
  loadFonts(presentation: Model<Pick<PresentationRecord, 'fontLib'>>): Vow {
    const faces = new Map<string, FontFace>();
    for (const face of document.fonts) faces.set(face.family.replaceAll('"', ''), face);

    const fonts = presentation.get('fontLib') ?? [];
    return after(...fonts.map(({ name }) => load(name, faces.get(name)).fail(report)));
  },
};

const report = warn('fontHelper')('loadFonts');

function load(name: string, face?: FontFace): Vow {
  if (face) return promiseToVow(face.load());
  return new Deferred().reject(`Could not resolve font "${name}"`).promise();
}
