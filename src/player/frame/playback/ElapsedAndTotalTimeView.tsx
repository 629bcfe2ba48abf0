/*
 * Writes the time that the course has reached, followed by its total length if it has one. Control
 * runs from a started slide to its current timeline, and from there to each tick of that timeline;
 * a timeline announced through events.timeline.CURRENT_TIMELINE takes the same path through
 * follow(). At most one slide and one timeline are listened to at a time, so each switch first
 * drops the former listener.
 */
import { events } from '../../base/events.ts';
import { formatSecondsAsTime, toSeconds } from '../../base/utils.ts';
import type { Presentation } from '../../course/scenes/Presentation.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import type { SlideLayer } from '../../course/slide/SlideLayer.ts';
import type { Timeline } from '../../course/slide/Timeline.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  presentation: Presentation;
}

interface State {
  /** How far the course has played, as it is written. */
  elapsed: string;
}

/** How far the course has played, and how long it is. */
export class ElapsedAndTotalTimeView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'ElapsedAndTotalTime',
      template: markup,
      subscriptions: {
        [events.slide.STARTED]: 'onSlideStarted',
        [events.timeline.CURRENT_TIMELINE]: 'follow',
      },
    });
  }

  declare private slide?: Slide;
  declare private timeline?: Timeline;

  override getInitialState(): State {
    return { elapsed: writeTime(0) };
  }

  onSlideStarted(): void {
    // A slide can start more than once, and without this its listener would be added again each
    // time.
    if (this.slide) this.stopListening(this.slide, 'change:currentTimeline', this.onSlidesTimeline);
    this.slide = windowManager.getCurrentWindowSlide();
    if (!this.slide) return;
    this.listenTo(this.slide, 'change:currentTimeline', this.onSlidesTimeline);
    this.follow(this.slide.currentTimeline());
  }

  onSlidesTimeline(_slide: unknown, timeline: Timeline): void {
    this.follow(timeline);
  }

  /** A layer may leave the time as it is. */
  follow(timeline?: Timeline): void {
    // Must run before the field is overwritten, as the former timeline is known only from there.
    if (this.timeline) this.stopListening(this.timeline, events.timeline.TICK, this.onTick);
    this.timeline = timeline;
    // In 'ignore' mode no listener is added and onTick() is not run, so the text keeps the last
    // time written.
    if (!timeline || modeOf(timeline) === 'ignore') return;
    this.listenTo(timeline, events.timeline.TICK, this.onTick);
    this.onTick();
  }

  onTick(): void {
    const { timeline } = this;
    if (!timeline) return;
    const startTime = layerOf(timeline)?.get('startTime') ?? 0;
    const isStill = modeOf(timeline) === 'pause';
    // In milliseconds: a layer with startTime 60000, halfway through a timeline of 20000, gives
    // 60000 + 10000 = 70000. In 'pause' mode it stays at 60000.
    const played = isStill ? 0 : timeline.progress() * (timeline.duration() ?? 0);
    const elapsed = writeTime(startTime + played);
    // It changes once in sixty frames.
    if (elapsed !== this.state.elapsed) this.setState({ elapsed });
  }
}

const writeTime = (ms: number): string => formatSecondsAsTime(toSeconds(Math.max(0, ms)));

const layerOf = (timeline: Timeline): SlideLayer | undefined =>
  timeline.parent as SlideLayer | undefined;

const modeOf = (timeline: Timeline) => layerOf(timeline)?.get('elapsedTimeMode');

function markup(view: ElapsedAndTotalTimeView) {
  const lessonDuration = view.props.presentation.get('lessonDuration');
  // A missing or zero lessonDuration leaves out the slash as well as the total.
  const total = lessonDuration ? ` / ${writeTime(lessonDuration)}` : '';
  return (
    <span class="elapsed-and-total-time" translate={false}>
      {`(${view.state.elapsed}${total})`}
    </span>
  );
}
