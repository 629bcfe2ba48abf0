/*
 * Draws the objects of a group inside one element and leaves their own drawing to members. It
 * passes on the handlers it was given, and asks a shared helper which element takes the focus for
 * the group.
 */
import type { GroupingSlideObject } from '../../course/objects/GroupingSlideObject.ts';
import { BaseView } from '../../view/BaseView.ts';
import { getGroupFocusTarget } from '../../view/dom/slideObjectUtils.ts';
import type { Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';
import { members } from './members.tsx';

export interface GroupProps extends InnardProps {
  model: GroupingSlideObject;
}

/** An object made of others. */
export class GroupingSlideObjectView extends BaseView<GroupProps> {
  static {
    extendView(this, { displayName: 'GroupingSlideObject', template: markup });
  }

  /** Its class hides the objects in it. */
  onToggled(): void {}

  override getFocusTarget(): Tabbable | undefined {
    return getGroupFocusTarget(this) as Tabbable | undefined;
  }
}

function markup(view: GroupingSlideObjectView) {
  // The scroll handlers have to reach the members, or a scroll area around the group would not
  // learn that something inside it is about to take the focus and could not restore its position.
  const { checkElso, onElsoAction, onScrollFocus, onBeforeScrollFocus } = view.props;
  const handlers = { checkElso, onElsoAction, onScrollFocus, onBeforeScrollFocus };
  return <div class="group">{members(view, handlers)}</div>;
}
