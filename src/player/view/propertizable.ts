import type { Model } from '../base/Model.ts';
import { mixin } from '../base/mixer.ts';
import type { ObjectProps } from '../course/objects/objectProps.ts';
import type { BaseView } from './BaseView.ts';

/** Mirrors the player properties of a view's model into the view's state, under the same names. */
export interface Propertizable {
  playerPropsModel?: Model;
  /** Writes to the model; the state follows as the model tells of the change. */
  setPlayerProp<N extends keyof ObjectProps>(name: N, value: ObjectProps[N]): void;
}

interface Propertized {
  playerProps?: Model;
  createPlayerProps?(): unknown;
  prop?(name: string, value: unknown): unknown;
}

interface Self extends BaseView, Propertizable {
  constructProps(): Self;
  onUpdatePlayerProps(): void;
}

export const propertizable = mixin<Self>({
  getInitialState() {
    this.constructProps();
    return { ...this.playerPropsModel?.attributes };
  },

  constructProps() {
    const model = this.props.model as Propertized | undefined;
    if (model && !model.playerProps) model.createPlayerProps?.();
    this.playerPropsModel = model?.playerProps;
    if (this.playerPropsModel) {
      this.listenTo(this.playerPropsModel, 'change', this.onUpdatePlayerProps);
    }
    return this;
  },

  onUpdatePlayerProps() {
    if (this.isMounted) this.setState({ ...this.playerPropsModel?.attributes });
  },

  setPlayerProp(name: string, value: unknown) {
    (this.props.model as Propertized | undefined)?.prop?.(name, value);
  },
});
