import type { SlideWindowBackground as Background } from '../../../course-data/index.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';

interface Props extends ViewProps {
  bg: Background;
}

/** What lies behind the slide in the main window. */
export class SlideWindowBackground extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'SlideWindowBackground' });
  }
}
