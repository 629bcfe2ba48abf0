/*
 * Draws a label as a bubble whose title and content come out in two animated steps. Object
 * actions, seeks on the layer's timeline and the marker's key all end up in LabelSteps, which
 * calls back with the progress to draw, the Expanded property to set and the events to tell. The
 * progress is kept in the view's state, where the markup turns its title part into a scale and its
 * content part into the height of the bubble. Until the label is first shown there is no progress,
 * the root is hidden and commands wait.
 */
import type { ActionOf } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { pxify } from '../../base/utils.ts';
import type { ActionContext } from '../../course/actions/ActionContext.ts';
import type { ExpandingLabelSlideObject } from '../../course/objects/ExpandingLabelSlideObject.ts';
import {
  calcArrowLength,
  calcTranslate,
  calloutDirection,
  labelPath,
} from '../../drawing/expandingLabelHelper.ts';
import { LinearBackgroundGradientView } from '../../drawing/LinearBackgroundGradientView.tsx';
import { buildUrl } from '../../drawing/svgUtils.ts';
import { transformScale, transformTranslate } from '../../drawing/transforms.ts';
import { BaseView } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';
import { type LabelProgress, LabelSteps } from './LabelSteps.ts';
import { members } from './members.tsx';
import { VectorSlideObjectView } from './VectorSlideObjectView.tsx';

interface Props extends InnardProps {
  model: ExpandingLabelSlideObject;
}

interface State {
  /** Nothing before the label has been shown for the first time. */
  progress?: LabelProgress;
}

/** Slide pixels between the label's edge and what it holds. */
const PADDING = { top: 6, side: 6, bottom: 3 };
/**
 * Slide pixels, like the padding, since the outline is drawn in slide units and scaled as a whole.
 */
const RADIUS = 10;

/**
 * A speech bubble that grows out of the tip of its arrow: first its title, which is the object's
 * own drawing, and then the objects that it holds.
 */
export class ExpandingLabelSlideObjectView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'ExpandingLabelSlideObject',
      template: markup,
      shortEvents: { model: { 'action:object_action': 'onObjectAction' } },
    });
  }

  declare private steps: LabelSteps;
  /**
   * True only while toggleByKey runs the marker's press.
   */
  declare private isDeaf: boolean;

  override willMount(): void {
    this.isDeaf = false;
    this.steps = new LabelSteps({
      isTouched: dom.isFinger,
      // Read from the model each time instead of being remembered, because a seek can reset the
      // property without the steps taking part.
      isExpanded: () => Boolean(this.props.model.prop('Expanded')),
      setExpanded: (isExpanded) => this.setExpanded(isExpanded),
      draw: (progress) => this.setState({ progress }),
      tell: (event) => this.tell(event),
    });
  }

  override didMount(): void {
    const timeline = this.props.model.getLayer().timeline();
    // A seek takes the label back, also when its content is only partly out.
    this.listenTo(timeline, events.timeline.BEFORE_SEEK_UPDATE, () => this.hideComplete());
    this.onShown(() => {
      // The callback may come when the view has already gone.
      if (!this.isMounted) return;
      // The state gets a copy, because the tweens change the steps' own object in place. It is set
      // before the waiting commands are let go, so the label starts from a title scale of 0.
      this.setState({ progress: { ...this.steps.progress } });
      this.steps.prepared.resolve();
    });
  }

  override willUnmount(): void {
    // Pauses both tweens, so that no further frame sets the state of a view that has gone.
    this.steps.end();
  }

  onObjectAction({ command }: ActionOf<'object_action'>, context?: ActionContext): void {
    // The event type goes along because the steps treat a finger's rollout differently from other
    // requests to hide.
    if (!this.isDeaf) this.steps.command(command, context?.eventType);
  }

  /**
   * A key presses the marker. What that tells the label is left out: it is meant for a pointer, which
   * has brought out the title before.
   */
  toggleByKey(press: () => void): void {
    // The toggle comes first and the press is heard deaf. For a mouse user with an open label,
    // toggleComplete sets Expanded to false at once, so a togglecontent command from the press
    // would find it closed and bring the content out again.
    this.steps.toggleComplete();
    this.isDeaf = true;
    press();
    this.isDeaf = false;
  }

  hideComplete(): void {
    this.steps.hideComplete();
  }

  private setExpanded(isExpanded: boolean): void {
    const { setPlayerProp, parent } = this.props;
    setPlayerProp('Expanded', isExpanded);
    // Follows the property, so that the parent works out visibility with the new value.
    parent.updateTrueVisibility();
  }

  private tell(event: string): void {
    // Runs those object event triggers of the model that were set up for just this event name.
    this.props.model.executeFilteredPlayerEvent(
      ({ eventName }) => eventName === event,
      'onobjectevent',
    );
    // Visibility is announced when the content starts to go back and when it has fully come out.
    // The other two events, contentin and contentoutcomplete, announce nothing.
    if (event === 'contentout' || event === 'contentincomplete') {
      pubSub.trigger(events.layer.RESOLVED_OBJECT_VISIBILITY);
    }
  }
}

/** The label in slide pixels, from the object's corner. */
function placeOf(model: ExpandingLabelSlideObject) {
  const [width, height] = [model.prop('width'), model.prop('height')];
  const arrow = { x: model.get('arrowxpos') ?? 0, y: model.get('arrowypos') ?? 0 };
  const arrowLength = calcArrowLength(width, height, arrow.x, arrow.y);
  return { width, height, arrow, arrowLength, border: model.get('borderwidth') ?? 0 };
}

type Place = ReturnType<typeof placeOf>;

/** The box of the bubble while so much of the content is out. */
function bubbleBox(place: Place, titleHeight: number, content: number) {
  // With a title 31 high the collapsed box is 31 + 6 + 3 = 40. If the full height is 200 and half
  // of the content is out, the box is 40 + 160 * 0.5 = 120 high.
  const { width, height, arrow } = place;
  const dir = calloutDirection(place, arrow.x, arrow.y);
  const collapsed = titleHeight + PADDING.top + PADDING.bottom;
  // For a top direction the lower edge stays put: with those numbers the box starts at 160, and
  // half way it starts at 80 and is 120 high, so it ends at 200 both times.
  let top = dir.includes('top') ? height - collapsed : 0;
  // At the sides the collapsed box is centred on the arrow and slides towards 0 as it grows. Other
  // directions keep 0 and grow downwards.
  if (dir === 'left' || dir === 'right') top = arrow.y - collapsed / 2;
  return {
    width,
    dir,
    top: top * (1 - content),
    height: collapsed + (height - collapsed) * content,
  };
}

function markup(view: ExpandingLabelSlideObjectView) {
  const { model, winScale, playerProps, onElsoAction } = view.props;
  const { progress } = view.state;
  const place = placeOf(model);
  // Before the first showing the box is measured as collapsed, although nothing of it can be seen
  // yet.
  const box = bubbleBox(place, model.getBounds().height, progress?.content ?? 0);
  const px = (length: number) => pxify(length * winScale);
  // Scaling about the arrow's tip makes the label grow out of that point instead of its corner.
  const root = {
    width: px(place.width),
    height: px(place.height),
    transform: progress && transformScale(progress.title),
    transformOrigin: `${px(place.arrow.x)} ${px(place.arrow.y)}`,
    visibility: progress ? undefined : 'hidden',
  };
  const label = {
    width: px(box.width),
    height: px(box.height),
    transform: transformTranslate(0, px(box.top)),
  };
  // Three CSS values stand for top, both sides and bottom, so at a scale of 1 this is 6px 6px 3px.
  const padding = [PADDING.top, PADDING.side, PADDING.bottom].map(px).join(' ');
  // The outline comes first and so lies behind the text. The members stay in the page while
  // collapsed, and only the class around them changes with Expanded.
  return (
    <div class="expanding-label-container" style={root}>
      {bubble(view, place, box)}
      <div class="expanding-label" style={label}>
        <div class="expanding-label-content" style={{ height: label.height, padding }}>
          <VectorSlideObjectView {...view.props} isInnard />
          <div class={playerProps.Expanded ? 'shown' : 'hidden'}>
            {members(view, { onElsoAction, topOffset: PADDING.top })}
          </div>
        </div>
      </div>
    </div>
  );
}

function bubble(
  view: ExpandingLabelSlideObjectView,
  { width, height, arrow, arrowLength, border }: Place,
  box: ReturnType<typeof bubbleBox>,
) {
  const { model, winScale, playerProps } = view.props;
  const px = (length: number) => pxify(length * winScale);
  // Leaves room for the arrow and for the border on both sides: 200 by 100 with an arrow of 20 and
  // a border of 2 gives 224 by 124.
  const size = [width, height].map((length) => length + arrowLength + 2 * border);
  const { x, y, offX, offY } = calcTranslate(arrow.x, arrow.y);
  // A line with an odd width is crisp between two pixels.
  const inset = border + (border % 2) / 2;
  const fill = model.background()?.fill;
  // Holds the model's id, so that labels on the same page don't take each other's gradient.
  const fillId = `pattern-fill-${model.id}`;
  const outline = { ...box, radius: RADIUS, arrowX: arrow.x, arrowY: arrow.y, arrowLength };
  // The view box is in slide pixels while width and height are scaled, so the path itself needs no
  // scaling: 224 units at a scale of 0.5 cover 112 page pixels.
  return (
    <svg
      class={`expanding-label-path ${playerProps.Expanded ? 'content-shown' : ''}`}
      viewBox={`0 0 ${size.join(' ')}`}
      width={px(size[0] ?? 0)}
      height={px(size[1] ?? 0)}
      style={{ left: px(offX - border), top: px(offY - border) }}
      aria-hidden="true"
    >
      {fill && (
        <defs>
          <LinearBackgroundGradientView patternFillId={fillId} fill={fill} />
        </defs>
      )}
      <path
        d={labelPath(outline)}
        transform={transformTranslate(x + inset, y + inset)}
        fill={fill ? buildUrl(fillId) : 'white'}
        stroke={model.borderColor ?? 'none'}
        stroke-width={border}
      />
    </svg>
  );
}
