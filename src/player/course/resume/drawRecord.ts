import type { SlideDraw } from '../questions/SlideDraw.ts';
import type { Slide } from '../slide/Slide.ts';
import { Chunk } from './Chunk.ts';
import { unsignedField } from './fields.ts';
import { RecordReader } from './RecordReader.ts';

/** Which slides of the bank were drawn, in their order, and then what was done on them. */
export function writeDraw(draw: SlideDraw, forgotten?: ReadonlySet<Slide>): string {
  const bank = draw.sliderefs().map(({ id }) => id);
  const places = draw.slides().map(({ id }) => unsignedField(bank.indexOf(id ?? '')));
  return Chunk.create(places.join('')) + draw.writeSlides(forgotten) + draw.writeVariables();
}

/** A bank that has lost the slides since leaves the learner with those that have just been drawn. */
export function readDraw(draw: SlideDraw, text: string): void {
  const bank = draw.sliderefs();
  const [places = '', ...records] = new RecordReader(text).chunks();
  const entries = (places.match(/../g) ?? []).flatMap((digits) => {
    const entry = bank[Chunk.fromUnsignedString64(digits)];
    return entry ? [entry] : [];
  });
  if (entries.length === 0) return;
  draw.generateSlides(entries);
  if (draw.variables().length > 0) draw.variables().setResumeData(records.pop() ?? '');
  draw.readSlides(records);
}
