/*
 * Holds `Scene` models and can list those that aren't message scenes.
 */
import { extend } from '../../helpers/extend.ts';
import { Scene } from '../../models/presentation/Scene.ts';
import { BaseCollection } from '../BaseCollection.ts';

export class Scenes extends BaseCollection<Scene> {
  static {
    extend(this, { model: Scene });
  }

  getNonMessageScenes(): Scene[] {
    // Only a plain `true` excludes a scene; undefined keeps it.
    return this.filter((scene) => scene.isMessageScene() !== true);
  }
}
