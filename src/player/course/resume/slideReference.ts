import { Chunk } from '../resumeText/Chunk.ts';
import type { RecordReader } from '../resumeText/RecordReader.ts';
import type { Slide } from '../slide/Slide.ts';
import { slidesController } from '../windows/slidesController.ts';

const IN_SCENE = '0';
const IN_DRAW = '1';

/** A slide by its positions in the course: of a scene, or of a question-bank draw. */
export function writeSlideReference(slide: Slide): string {
  const draw = slide.getSlideDraw();
  const places = [slide, slide.getScene(), ...(draw ? [draw] : [])];
  return (draw ? IN_DRAW : IN_SCENE) + places.map((at) => Chunk.ofPosition(at.index())).join('');
}

/** Nothing when the course has no slide there any more. */
export function readSlideReference(reader: RecordReader): Slide | undefined {
  const isInDraw = reader.characters(1) === IN_DRAW;
  const slide = reader.number();
  const scene = reader.number();
  return isInDraw
    ? slidesController.getDrawFromIndices(reader.number(), scene, slide)
    : slidesController.getSlideFromIndices(scene, slide);
}
