import { detection } from '../../device/detection.ts';
import { mobileChromeKiller } from '../../device/mobileChromeKiller.ts';
import { VectorTextItemView } from '../../drawing/VectorTextItemView.tsx';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';

/** A button in the course's own style, as messages have them. */
export class ButtonSlideObjectView extends BaseView<InnardProps> {
  static {
    extendView(this, { displayName: 'ButtonSlideObject', template: markup });
  }

  /** The answer to the question how to go on is the gesture that browsers wait for. */
  override didMount(): void {
    if (!document.querySelector('.resume-prompt-slide') || !this.el) return;
    const { isMobilePreview, isMobileOrTouchableTheme } = detection;
    if (isMobilePreview) this.el.addEventListener('mousedown', mobileChromeKiller.init);
    else if (isMobileOrTouchableTheme)
      this.el.addEventListener('touchend', mobileChromeKiller.init);
  }

  /** The course's style sheet knows the buttons of its messages by their ids. */
  getClassNames(): string {
    const { model } = this.props;
    const style = model.getSlide().isMessageSlide() ? model.id?.replaceAll('_', '-') : 'button';
    const isStyled = !detection.isMobileOrTouchableTheme;
    return `btn slide-object-button${isStyled ? ` cs-${style}` : ''}`;
  }
}

function markup(view: ButtonSlideObjectView) {
  const { model, winScale } = view.props;
  const text = model.data()?.textdata;
  const label = text?.type === 'vectortext' ? text.vectortext.pr : undefined;
  return (
    // The object around it is the button for the keyboard and for screen readers.
    <div class={view.getClassNames()} style={{ padding: 0 }} data-accepts="events">
      <svg
        class="slide-object-button-text"
        style={{ transform: `scale(${winScale})`, transformOrigin: '0 0' }}
        aria-hidden
      >
        {label && <VectorTextItemView commandsetId={label.i} pathLib={label.l} />}
      </svg>
    </div>
  );
}
