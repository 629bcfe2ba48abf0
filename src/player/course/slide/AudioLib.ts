/*
 * Joins the playback states of several sounds into one resume text and gives them back in the same
 * order.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import { handOut } from '../resumeText/RecordReader.ts';
import { Audio } from './Audio.ts';

/** The sounds of a layer, or of the course. */
export class AudioLib extends BaseCollection<Audio> {
  static {
    extend(this, { model: Audio });
  }

  getResumeData(isForced?: boolean): string {
    // Records carry no name. A sound with nothing to save still adds its chunk, so that those
    // behind it keep their places.
    return this.map((audio) => Chunk.create(audio.getResumeData(isForced))).join('');
  }

  setResumeData(text: string, isForced?: boolean): void {
    handOut(text, this.toArray(), (audio, record) => audio.setResumeData(record, isForced));
  }

  resetBeforeView(): void {
    for (const audio of this) audio.resetBeforeView();
  }
}
