/*
 * Draws a box of the background's own size and fills it by type, with a picture from the asset
 * manager or with a vector drawing.
 */
import type { SlideWindowBackground as Background } from '../../course-data/index.ts';
import { pxify } from '../base/utils.ts';
import { assetManager } from '../media/assetManager.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { VectorBackgroundView } from './VectorBackgroundView.tsx';

interface Props extends ViewProps {
  bg: Background;
}

/** What lies behind the slide in the main window. */
export class SlideWindowBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideWindowBackground', template: markup });
  }
}

/**
 * The width and height go in as they are, with no window scale, and the vector drawing likewise
 * falls back to its scale of 1. A background of any other type than these two leaves the box
 * empty.
 */
function markup(view: SlideWindowBackgroundView) {
  const { bg } = view.props;
  return (
    <div
      class="slide-window-background"
      style={{ width: pxify(bg.width), height: pxify(bg.height) }}
    >
      {bg.type === 'swf' && (
        <div
          class="slide-window-background-asset"
          style={{
            backgroundImage: `url('${assetManager.getAssetUrl(bg.imagedata.assetId)}')`,
          }}
        />
      )}
      {bg.type === 'vector' && <VectorBackgroundView vectorData={bg.vectorData} />}
    </div>
  );
}
