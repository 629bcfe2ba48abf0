import { detection } from '../../device/detection.ts';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';

/** A button in the course's own style, as messages have them. */
export class ButtonSlideObjectView extends BaseView<InnardProps> {
  static {
    extendView(this, { displayName: 'ButtonSlideObject' });
  }

  /** The course's style sheet knows the buttons of its messages by their ids. */
  getClassNames(): string {
    const { model } = this.props;
    const style = model.getSlide().isMessageSlide() ? model.id?.replaceAll('_', '-') : 'button';
    const isStyled = !detection.isMobileOrTouchableTheme;
    return `btn slide-object-button${isStyled ? ` cs-${style}` : ''}`;
  }
}
