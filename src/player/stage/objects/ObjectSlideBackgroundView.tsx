import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import { transformHelper } from '../geometry/transformHelper.ts';

interface Props extends ViewProps {
  id: string;
  model: SlideObject;
  /** A transform text that comes before the background's own. */
  patternTransform: string;
}

/**
 * Fills a shape with the part of the slide's background that lies under it, wherever the shape
 * stands and however it and its groups are turned.
 */
export class ObjectSlideBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'ObjectSlideBackground', template: markup });
  }

  override willMount(): void {
    this.props.model.forEachAncestor((ancestor) => {
      const { isSlideObject, playerProps } = ancestor as SlideObject;
      if (isSlideObject) this.listenTo(playerProps, 'change', () => this.forceUpdate());
    }, true);
  }

  /** From the slide's space to the shape's. */
  transform(): string {
    const fromSlide = transformHelper.getRelativeMatrix(this).invert();
    return `${this.props.patternTransform} ${fromSlide.toCssTransform(true)}`;
  }
}

function markup(view: ObjectSlideBackgroundView) {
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
