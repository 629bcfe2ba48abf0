import type { TriggerOf } from '../../../course-data/index.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import type { Model } from '../../base/Model.ts';
import { mixin } from '../../base/mixer.ts';
import { anyName, type Handler, Observable } from '../../base/Observable.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import type { Propertizable } from '../variables/propertizable.ts';
import type { Eventable } from './eventable.ts';

/** What ends one listener: `model.stopListening(watched, event, callback)`. */
export interface ListenerRemoval {
  model: Observable;
  /** Nothing when the variable does not exist. */
  watched?: Observable;
  event: string;
  callback: Handler;
  /** What has changed until now is no change, if it lies on this slide or layer. */
  overlook?(place: object): void;
}

/** Has triggers that run when a variable or a player property changes. */
export interface VarPropListenable {
  /** Installs them: variables first, each kind by its priority. */
  setVarAndPropListeners(): ListenerRemoval[];
}

type Self = BaseModel & Eventable;
type VariableTrigger = TriggerOf<'onvarchanged'>;
type PropTrigger = TriggerOf<'onpropchanged'>;

export const varPropListenable = mixin<Self>({
  setVarAndPropListeners() {
    const ofVariables = byPriority(this.getEvents('onvarchanged') as VariableTrigger[]);
    const ofProps = byPriority(this.getEvents('onpropchanged') as PropTrigger[]);
    return [
      ...ofVariables.map((trigger) => watchVariable(this, trigger)),
      ...ofProps.flatMap((trigger) => watchProp(this, trigger)),
    ];
  },
});

/** The highest first, and equal ones from the last to the first. */
function byPriority<T extends { priority?: number }>(triggers: readonly T[]): T[] {
  return [...triggers].sort((a, b) => (a.priority ?? 0) - (b.priority ?? 0)).reverse();
}

function watchVariable(model: Self, trigger: VariableTrigger): ListenerRemoval {
  const event = 'change:value';
  const found = model.resolvePath(trigger.varname);
  const watched = found instanceof Observable ? found : undefined;
  const callback = () => fire(model, trigger);
  if (watched) model.listenTo(watched, anyName(event), callback);
  return { model, watched, event, callback };
}

function watchProp(model: Self, trigger: PropTrigger): ListenerRemoval[] {
  const { objRef, propname } = trigger;
  const owner = model.resolvePath<BaseModel & Propertizable>(objRef);
  if (!owner?.playerProps) return [];
  const watched: Model = owner.playerProps;

  const event = `change:${propname}`;
  let seen = watched.get(propname);
  const overlook = (place: object) => {
    if (owner.getClosestAncestor((each) => each === place, true)) seen = watched.get(propname);
  };
  // What has changed and changed back by the next frame, nobody has seen.
  const callback = () =>
    displayFrames.request(() => {
      const present = watched.get(propname);
      if (present === seen) return;
      seen = present;
      fire(model, trigger);
    });
  model.listenTo(watched, anyName(event), callback);
  return [{ model, watched, event, callback, overlook }];
}

function fire(model: Self, trigger: VariableTrigger | PropTrigger): void {
  model.executeFilteredPlayerEvent((each) => each === trigger, trigger.kind);
}
