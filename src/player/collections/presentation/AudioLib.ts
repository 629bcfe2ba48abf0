import { extend } from '../../helpers/extend.ts';
import { Audio } from '../../models/presentation/Audio.ts';
import { BaseCollection } from '../BaseCollection.ts';

/** The sounds of a layer, or of the course. */
export class AudioLib extends BaseCollection<Audio> {
  static {
    extend(this, { model: Audio });
  }

  resetBeforeView(): void {
    for (const audio of this) audio.resetBeforeView();
  }
}
