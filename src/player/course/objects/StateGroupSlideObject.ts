import type {
  ActionOf,
  ActionState,
  ObjectRef,
  SlideObjectOf,
} from '../../../course-data/index.ts';
import { type Accessors, extend } from '../../base/extend.ts';
import { resolver } from '../../base/resolver.ts';
import type { ActionContext } from '../actions/ActionContext.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { GroupingSlideObject } from './GroupingSlideObject.ts';

const shorthand = ['actionstates'] as const;

export interface StateGroupSlideObject
  extends Accessors<SlideObjectOf<'stategroup'>, typeof shorthand> {}

/** A group that changes its looks by what its states do to its objects. */
export class StateGroupSlideObject extends GroupingSlideObject {
  static {
    extend(this, { shorthand });
  }

  /** A name that the group lacks changes nothing. */
  override setState({ stateRef }: ActionOf<'setobjstate'>, data: ActionContext): void {
    const state = this.getStateFromName(resolver.getRef(stateRef, data.context, data));
    if (!state) return;
    this.prop('ObjectState', state.name);
    actionManager.executeActions(state.actions ?? [], { ...data, context: this });
  }

  override getStates(): readonly ActionState[] {
    return this.actionstates() ?? [];
  }

  /** The objects that can be clicked for the group in its present state. */
  getClickDef(): ObjectRef[] | undefined {
    return this.getStateFromVar()?.clickdef;
  }

  getIsExpandingLabel(): boolean {
    return this.objects().some((child) => child.isKind('expandinglabel'));
  }
}
