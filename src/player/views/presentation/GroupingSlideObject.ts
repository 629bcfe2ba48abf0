/*
 * Gives an object made of others its view, and leaves it to a shared helper to say where the focus
 * goes. StateGroupSlideObject asks the same helper, so a change there affects both kinds of group.
 */
import type { Tabbable } from '../../helpers/keyManager.ts';
import { getGroupFocusTarget } from '../../helpers/slideObjectUtils.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import type { GroupingSlideObject as GroupModel } from '../../models/presentation/GroupingSlideObject.ts';
import { BaseView } from '../BaseView.ts';
import type { InnardProps } from './slideObject/innard.ts';

export interface GroupProps extends InnardProps {
  model: GroupModel;
}

/** An object made of others. */
export class GroupingSlideObject extends BaseView<GroupProps> {
  static {
    extendView(this, { displayName: 'GroupingSlideObject' });
  }

  override getFocusTarget(): Tabbable | undefined {
    return getGroupFocusTarget(this) as Tabbable | undefined;
  }
}
