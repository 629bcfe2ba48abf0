/*
 * Keeps the course's scenes together and can leave out the message scenes.
 */
import { BaseCollection } from '../../base/BaseCollection.ts';
import { extend } from '../../base/extend.ts';
import { Scene } from './Scene.ts';

export class Scenes extends BaseCollection<Scene> {
  static {
    extend(this, { model: Scene });
  }

  /**
   * A scene without the flag counts as an ordinary one.
   */
  getNonMessageScenes(): Scene[] {
    return this.filter((scene) => scene.isMessageScene() !== true);
  }
}
