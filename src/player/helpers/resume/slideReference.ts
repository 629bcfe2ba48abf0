import type { Scene } from '../../models/presentation/Scene.ts';
import type { Slide } from '../../models/presentation/Slide.ts';
import { slidesController } from '../slidesController.ts';
import { Chunk } from './Chunk.ts';

const IN_SCENE = '0';
const IN_DRAW = '1';

const chunkOf = (position: number) => Chunk.create(Chunk.toUnsignedString64(position));

/** A slide by its positions in the course: of a scene, or of a question-bank draw. */
export function writeSlideReference(slide: Slide): string {
  const scene = slide.getScene() as Scene;
  const draw = slide.getSlideDraw();
  if (!draw) return IN_SCENE + chunkOf(slide.index()) + chunkOf(scene.index());
  return IN_DRAW + chunkOf(slide.index()) + chunkOf(scene.index()) + chunkOf(draw.index());
}

/** The slide, when the course still has one there, and the text behind the reference. */
export function readSlideReference(text: string): { slide?: Slide; rest: string } {
  const slideIndex = new Chunk(text.slice(1));
  const sceneIndex = slideIndex.reChunk();
  const [slideAt, sceneAt] = [slideIndex, sceneIndex].map((each) =>
    Number(each.getUnsignedValue()),
  ) as [number, number];
  if (!text.startsWith(IN_DRAW)) {
    return {
      slide: slidesController.getSlideFromIndices(sceneAt, slideAt),
      rest: sceneIndex.remainder,
    };
  }
  const drawIndex = sceneIndex.reChunk();
  const drawAt = Number(drawIndex.getUnsignedValue());
  return {
    slide: slidesController.getDrawFromIndices(drawAt, sceneAt, slideAt),
    rest: drawIndex.remainder,
  };
}
