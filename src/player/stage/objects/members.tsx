import type { GroupingSlideObjectView } from './GroupingSlideObjectView.tsx';
import type { ContainedProps } from './innard.ts';
import { SlideObjectView } from './SlideObjectView.tsx';
import type { StateGroupSlideObjectView } from './StateGroupSlideObjectView.tsx';

/** The objects of a group. */
export function members(
  view: GroupingSlideObjectView | StateGroupSlideObjectView,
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
