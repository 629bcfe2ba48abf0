/*
 * Draws an annotation as SVG or as a bordered box, and keeps its entrance in step with the
 * timeline of its layer. Show and hide actions of the model start and end the motion, while the
 * timeline's events pause it, resume it or move it to another time. The markup and the entrance
 * depend on each other: the entrance finds its elements by the class names that the markup gives
 * them, so the style and arrow style of the record must lead both to the same shape.
 */
import type { SlideObjectOf } from '../../../../course-data/index.ts';
import { events } from '../../../base/events.ts';
import { pxify, toRgba } from '../../../base/utils.ts';
import type { ActionContext } from '../../../course/actions/ActionContext.ts';
import type { Timeline } from '../../../course/slide/Timeline.ts';
import { buildUrl } from '../../../drawing/svgUtils.ts';
import { transformScale } from '../../../drawing/transforms.ts';
import { BaseView } from '../../../view/BaseView.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { InnardProps } from '../innard.ts';
import { AnnotationMotion } from './AnnotationMotion.ts';
import { entranceOf } from './entrances.ts';
import { ColourDefinitions, colourOf, GlossyShape } from './GlossyShape.tsx';
import { glyphs } from './glyphs.ts';

/** Points at something on the slide: an arrow, a check, a cross, a frame or a spotlight. */
export class AnnotationSlideObjectView extends BaseView<InnardProps> {
  /**
   * This block runs while the class is being defined. It can name `markup`, which stands further
   * down, because function declarations are hoisted; a const arrow function would not be ready
   * yet.
   */
  static {
    extendView(this, {
      displayName: 'AnnotationSlideObject',
      template: markup,
      shortEvents: { model: { 'action:show': 'onActionShow', 'action:hide': 'onActionHide' } },
    });
  }

  declare private motion: AnnotationMotion;
  declare private timeline: Timeline;

  override willMount(): void {
    const record = recordOf(this);
    // The motion calls this function at the first show, and again at the first show after a hide,
    // because the elements it needs don't exist before mounting. Without a child element there is
    // no entrance, and the motion's other methods then do nothing.
    this.motion = new AnnotationMotion(record.loopcount ?? 1, () => {
      const root = this.el?.firstElementChild as HTMLElement | undefined;
      const { style, animationtype: type, arrowstyle: glyph } = record;
      return root && entranceOf(root, { style, type, glyph });
    });
  }

  override didMount(): void {
    this.timeline = this.props.model.getLayer().timeline();
    const { PLAYING, PAUSED, HELD, AFTER_SEEK_UPDATE } = events.timeline;
    this.listenTo(this.timeline, PLAYING, () => this.motion.resume());
    this.listenTo(this.timeline, PAUSED, () => this.motion.pause());
    // Only a motion that is running at this moment hands over a way to go on. One that is paused
    // or has ended must not be started by the end of the hold.
    this.listenTo(
      this.timeline,
      HELD,
      (keep) => this.motion.isRunning() && keep(() => this.motion.resume()),
    );
    this.listenTo(this.timeline, AFTER_SEEK_UPDATE, (time: number) =>
      this.motion.seek(time, this.timeline.isPlaying()),
    );
  }

  override willUnmount(): void {
    this.motion.hide();
  }

  /** A trigger knows no time: it shows the object now. */
  onActionShow(_action: unknown, context?: ActionContext): void {
    // Later seeks are measured from this time: shown at 1000 and moved to 2100, the entrance is
    // 1.1 s old. A second show without a hide in between keeps the same tween.
    this.motion.show(context?.time ?? this.timeline.elapsedTime());
  }

  onActionHide(): void {
    this.motion.hide();
  }
}

type AnnotationRecord = SlideObjectOf<'annotation'>;

const recordOf = ({ props }: AnnotationSlideObjectView): AnnotationRecord =>
  props.model.attributes as unknown as AnnotationRecord;

/** Annotations are drawn in slide pixels, and scaled as a whole. */
function markup(view: AnnotationSlideObjectView) {
  const { winScale } = view.props;
  return (
    <div class="annotation" style={{ transform: transformScale(winScale) }}>
      {shapeOf(view)}
    </div>
  );
}

function shapeOf(view: AnnotationSlideObjectView) {
  const record = recordOf(view);
  const { style, arrowstyle = '', animationtype, colors = [], rotation } = record;
  // All masks and gradients of this annotation begin with this id. References by id reach across
  // the whole page, so two annotations must not share one.
  const id = `annotation-${record.id}`;
  if (style === 'rectangle') return frame(record);
  if (style === 'spotlight') return spotlight(view, id);
  // A plain lookup would also find inherited members, such as `toString`, for an unknown arrow
  // style.
  const glyph = Object.hasOwn(glyphs, arrowstyle) ? glyphs[arrowstyle] : undefined;
  if (!glyph || style !== 'arrow') return null;
  // Must name the same glyphs as `drawings` in entrances.ts, which moves the mask windows that are
  // rendered only when this is true.
  const isDrawn = animationtype === 'draw' && /^(check|cross)$/.test(arrowstyle);
  return <GlossyShape {...{ id, glyph, rotation, isDrawn }} colours={colors} />;
}

function frame({ colors, borderwidth, boxradius, width, height }: AnnotationRecord) {
  const [colour] = colors?.find(({ name }) => name === 'bordercolor')?.fill.colors ?? [];
  const style = {
    borderColor: colour && toRgba(colour.rgb, colour.alpha),
    borderWidth: pxify(borderwidth ?? 0),
    borderRadius: pxify(boxradius ?? 0),
    width: pxify(width),
    height: pxify(height),
  };
  return <div class="annotation-rectangle" style={style} />;
}

/** Dims all of the slide but a box. */
function spotlight(view: AnnotationSlideObjectView, id: string) {
  const { xPos: x, yPos: y, width, height, boxradius, borderwidth, colors = [] } = recordOf(view);
  const slide = view.props.model.getSlide();
  const size = { width: slide.get('width'), height: slide.get('height') };
  const hole = { x, y, width, height, rx: boxradius, ry: boxradius };
  // The SVG is as large as the slide and shifted back by the object's own place, so slide
  // coordinates hold inside it. For an object at 120, 80 it starts at -120, -80, and the hole at
  // 120, 80 lies over the object. The mask's black box cuts that hole out of the dimming.
  return (
    <svg
      class="annotation-spotlight"
      {...size}
      viewBox={`0 0 ${size.width} ${size.height}`}
      style={{ left: pxify(-x), top: pxify(-y) }}
      aria-hidden="true"
    >
      <defs>
        <mask id={`${id}-hole`}>
          <rect {...size} fill="#fff" />
          <rect {...hole} fill="#000" />
        </mask>
        <ColourDefinitions id={id} colours={colors} />
      </defs>
      <rect
        class="annotation-overlay"
        {...size}
        fill={colourOf(id, 'fillcolor')}
        mask={buildUrl(`${id}-hole`)}
      />
      <rect
        class="annotation-border"
        {...hole}
        pathLength="1"
        fill="none"
        stroke={colourOf(id, 'bordercolor')}
        stroke-width={borderwidth}
      />
    </svg>
  );
}
