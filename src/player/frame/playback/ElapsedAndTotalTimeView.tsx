import type { Presentation } from '../../course/Presentation.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  presentation: Presentation;
}

/** How far the course has played, and how long it is. */
export class ElapsedAndTotalTimeView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'ElapsedAndTotalTime', template: markup });
  }
}

function markup(_view: ElapsedAndTotalTimeView) {
  return <span class="elapsed-and-total-time" />;
}
