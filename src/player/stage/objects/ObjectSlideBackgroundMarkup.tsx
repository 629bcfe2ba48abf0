/*
 * Draws a pattern as large as the slide that reuses the slide's background by its id, placed by
 * the transform of the view.
 */
import type { ObjectSlideBackgroundView } from './ObjectSlideBackgroundView.ts';

export function ObjectSlideBackground(view: ObjectSlideBackgroundView) {
  const slide = view.props.model.getSlide();
  return (
    <pattern
      id={view.props.id}
      patternUnits="userSpaceOnUse"
      width={slide.get('width')}
      height={slide.get('height')}
      patternTransform={view.transform()}
    >
      <use href={`#slide-bg-${slide.id}`} />
    </pattern>
  );
}
