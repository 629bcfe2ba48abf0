import type { SlideWindowBackground as Background } from '../../course-data/index.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  bg: Background;
}

/** What lies behind the slide in the main window. */
export class SlideWindowBackgroundView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideWindowBackground' });
  }
}
