/*
 * Draws a SlideObjectView for each object of a group's model, with the refs obj0, obj1 and so on.
 * The handlers are spread first, so they can't replace the model, parent or scale set after them.
 */
import type { BaseView } from '../../view/BaseView.ts';
import type { GroupProps } from './GroupingSlideObjectView.tsx';
import type { ContainedProps } from './innard.ts';
import { SlideObjectView } from './SlideObjectView.tsx';

/** The objects of a group. */
export function members<State>(
  view: BaseView<GroupProps, State>,
  handlers: Partial<ContainedProps>,
) {
  const { model, winScale, slideVisible, slideFrame } = view.props;
  return model
    .objects()
    .map((object, index) => (
      <SlideObjectView
        {...handlers}
        key={object.absoluteId}
        ref={view.ref(`obj${index}`)}
        model={object}
        parent={view}
        winScale={winScale}
        slideVisible={slideVisible}
        slideFrame={slideFrame}
      />
    ));
}
