/*
 * Shows the picture of the object's current state and, if there is zoom data, an area with an icon
 * that opens a larger one. Clicks, taps and action keys all lead to zoom, which either asks for an
 * external window or renders a ZoomImageView into the presentation canvas, outside this view's own
 * markup. Because of that the view has to remove the large picture itself when it unmounts and
 * render it again when the slide is positioned anew.
 */
import type { ZoomData } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { assetManager } from '../../media/assetManager.ts';
import { BaseView } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { render } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import { touchHelper } from '../gestures/touchHelper.ts';
import type { InnardProps } from './innard.ts';
import { releaseByKey } from './keyRelease.ts';
import { ZoomImageView } from './ZoomImageView.tsx';

/** A picture, which may have a larger one behind it. */
export class ImageSlideObjectView extends BaseView<InnardProps> {
  static {
    extendView(this, {
      displayName: 'ImageSlideObject',
      template: markup,
      subscriptions: { [events.slideContainer.POSITIONED]: 'onPositioned' },
    });
  }

  /**
   * Set by the ref in renderZoomImage, and undefined again once the canvas has been emptied.
   */
  declare private zoomImage?: ZoomImageView;
  declare private stopTaps?: () => void;

  override didMount(): void {
    // The area is rendered only with zoom data, so a plain picture listens to no taps.
    const zoomArea = this.refs.zoomArea as HTMLElement | undefined;
    if (zoomArea) this.stopTaps = touchHelper.tap(zoomArea, () => this.zoom());
  }

  /** Or the large picture would lie over the next slide. */
  override willUnmount(): void {
    this.stopTaps?.();
    // Empties the shared canvas only if this view has a picture in it, so that another object's
    // picture stays.
    if (this.zoomImage) render(null, getCanvas());
  }

  get zoomData(): ZoomData | undefined {
    return this.props.model.get('zoomdata');
  }

  onClick(event: MouseEvent): void {
    // A touch on the area has already zoomed through the tap, and the click that the browser sends
    // after it must not do so again.
    if (!dom.isEchoOfTouch(event)) this.zoom();
  }

  zoom(): void {
    const { zoomData } = this;
    if (!zoomData) return;
    const url = assetManager.getAssetUrl(zoomData.imagedata.assetId);
    // In this case the picture is left to a window of its own, and nothing is drawn on the canvas.
    if (this.props.model.get('zoomtype') === 'htmlwindow') {
      const action = { kind: 'open_url', url, window: '_blank', windowsize: 'default' } as const;
      const context = { context: this.props.model };
      pubSub.trigger(events.window.OPEN_EXTERNAL, action, context, 'PREVIEW_ZOOM_IMAGE');
      return;
    }
    // Clears whatever lies there, so that the large picture starts as a new component and not as
    // an update of an earlier one.
    render(null, getCanvas());
    this.renderZoomImage();
    // Rendering has set the ref by now. It stays empty if the view is no longer mounted, and then
    // nothing zooms.
    this.zoomImage?.zoomIn();
  }

  /** Space and Enter do what a click does: while the picture is large, they only close it. */
  override actionKeyCallback(): boolean {
    // Closing comes first and returns early, so the key that closes the picture runs no release
    // triggers.
    if (this.zoomImage?.isZoomingIn) {
      this.zoomImage.zoomOut();
      return true;
    }
    // The object's own release is handled before the picture opens over it.
    releaseByKey(this.props.model);
    this.zoom();
    return true;
  }

  innardRelease(): void {
    if (this.zoomImage?.isZoomingIn) this.zoomImage.zoomOut();
    this.props.parent.el?.blur();
  }

  onPositioned(): void {
    // The size depends on the slide's scale, so a picture that is open is rendered again once the
    // page is ready. The same component is updated and stays open.
    if (this.zoomImage?.isVisible()) this.htmlReady(() => this.renderZoomImage());
  }

  private renderZoomImage(): void {
    const { model } = this.props;
    const { zoomData } = this;
    // The call from onPositioned is delayed, and the view may have gone in the meantime.
    if (!zoomData || !this.isMounted) return;
    // With a total scale of 0.5 the factor below is 2, so a picture 400 wide is given a width of
    // 800.
    const { width, height } = zoomData.html5data;
    // Page pixels for one of the slide.
    const scale = 1 / model.getSlide().calculateTotalScale();
    render(
      <ZoomImageView
        ref={(view: ZoomImageView | null) => {
          // The ref is called with null when the picture is removed, which clears the field.
          this.zoomImage = view ?? undefined;
        }}
        url={assetManager.getAssetUrl(zoomData.imagedata.assetId)}
        width={width * scale}
        height={height * scale}
        zoomArea={this.refs.zoomArea as HTMLElement}
        fitsSlide={Boolean(this.props.model.get('zoomslide'))}
        onOpened={() => model.executePlayerEvent('onzoomopened')}
        onClosing={() => model.executePlayerEvent('onzoomclosed')}
      />,
      getCanvas(),
    );
  }
}

const getCanvas = (): Element => document.querySelector('#presentation-canvas') as Element;

const pixels = (length: number): string => `${length}px`;

function markup(view: ImageSlideObjectView) {
  const { model, winScale } = view.props;
  const state = model.getCurrentStateData();
  const place = state?.html5data;
  // The state's own position wins, then the model's offset, then 0. A position of 0 in the state
  // counts as given.
  const x = (place?.xPos ?? model.xOffset() ?? 0) * winScale;
  const y = (place?.yPos ?? model.yOffset() ?? 0) * winScale;
  const assetId = state?.imagedata?.assetId;
  // The picture keeps its unscaled width and height and is scaled by a transform, whereas x and y
  // have been multiplied already.
  return (
    <div
      class="image-container slideobject-maskable"
      data-accepts="events"
      style={{ transform: `translate(${pixels(x)}, ${pixels(y)})` }}
    >
      {assetId !== undefined && (
        <img
          class="image-picture"
          src={assetManager.getAssetUrl(assetId)}
          width={place?.width}
          height={place?.height}
          alt=""
          style={{ transform: `scale(${winScale})` }}
          onClick={(event) => view.onClick(event)}
        />
      )}
      {view.zoomData && <ZoomArea view={view} x={x} y={y} />}
    </div>
  );
}

/** The icon stands upright in its place, however the object is turned. */
function ZoomArea({ view, x, y }: { view: ImageSlideObjectView; x: number; y: number }) {
  const { winScale, playerProps } = view.props;
  const { width, height, Rotation } = playerProps as Record<string, number>;
  // The container has been moved by x, so that is taken off again: a button at 50 with a scale of
  // 2 and an x of 30 gets 70, which lands at 100.
  const left = (view.props.model.get('btnxpos') ?? 0) * winScale - x;
  const top = (view.props.model.get('btnypos') ?? 0) * winScale - y;
  // The icon is turned by the opposite of the object's rotation, so 90 degrees become -90 and
  // cancel out.
  return (
    <div
      ref={view.ref('zoomArea')}
      class="zoom eventable"
      style={{ width: pixels((width ?? 0) * winScale), height: pixels((height ?? 0) * winScale) }}
      onClick={(event) => view.onClick(event)}
    >
      <img
        class="zoom-icon"
        src={view.props.model.get('zoomiconurl')}
        alt=""
        style={{
          left: pixels(left),
          top: pixels(top),
          transform: `translate(-50%, -50%) rotate(${-(Rotation ?? 0)}deg)`,
        }}
      />
    </div>
  );
}
