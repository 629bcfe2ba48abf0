import { extendView } from '../../helpers/viewOverride.ts';
import { detection } from '../../polyfills/detection.ts';
import { BaseView } from '../BaseView.ts';
import type { InnardProps } from './slideObject/innard.ts';

/** A button in the course's own style, as messages have them. */
export class ButtonSlideObject extends BaseView<InnardProps> {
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
