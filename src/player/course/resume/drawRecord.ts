import { Chunk } from '../resumeText/Chunk.ts';
import { unsignedField } from '../resumeText/fields.ts';
import type { SlideDraw } from '../scenes/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import { takeApart } from './recordOwners.ts';

/** Which slides of the bank were drawn, in their order, and then what was done on them. */
export function writeDraw(draw: SlideDraw, forgotten?: ReadonlySet<Slide>): string {
  const bank = draw.sliderefs().map(({ id }) => id);
  const places = draw.slides().map(({ id }) => unsignedField(bank.indexOf(id ?? '')));
  const [slides, variables] = [draw.writeSlides(forgotten), draw.writeVariables()];
  const owners = draw.writeOwners(slides + variables);
  return Chunk.create(places.join('')) + slides + owners + variables;
}

/** A bank that has lost the slides since leaves the learner with those that have just been drawn. */
export function readDraw(draw: SlideDraw, text: string): void {
  const bank = draw.sliderefs();
  const variables = draw.variables();
  const { before, own, behind } = takeApart(text, 1, variables.length > 0 ? 1 : 0);
  const drawn = (before[0]?.match(/../g) ?? []).map(
    (digits) => bank[Chunk.fromUnsignedString64(digits)],
  );
  const entries = drawn.filter((entry) => entry !== undefined);
  if (entries.length === 0) return;
  draw.generateSlides(entries);
  variables.setResumeData(behind[0] ?? '');
  draw.readSlides(
    own,
    drawn.map((entry) => entry && draw.slides().get(entry.id)),
  );
}
