import { BaseCollection } from '../../base/BaseCollection.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import { backtick, nameOf, throwError } from '../../base/errorManager.ts';
import { extend } from '../../base/extend.ts';
import { Animation } from './Animation.ts';

const report = throwError('Animations');

export class Animations extends BaseCollection<Animation> {
  static {
    extend(this, { model: Animation });
  }

  /** For an action that names it. One that does not exist leaves nothing to wait for. */
  named(id: string | undefined): Animation | undefined {
    const animation = this.get(id);
    if (!animation) {
      // Those of the base layer are the slide's.
      const owner = (this.parent as BaseModel | undefined)?.getClosestThisRef();
      const name = nameOf(owner as BaseModel | undefined);
      report('named', `no animation ${backtick(id)} on ${name}, done without`);
    }
    return animation;
  }
}
