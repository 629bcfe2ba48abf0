import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

/** Takes who works by keyboard back to the first object of the slide. It shows while focused. */
export class SkipLinkView extends BaseView<ViewProps, { i18nskip: string }> {
  static {
    extendView(this, {
      displayName: 'SkipLink',
      template: markup,
      mixins: [tabStop],
      stringTitles: { skip: 'acc_skipnavigation' },
    });
  }

  /** The next Tab leads to the first item of all. */
  skip(): void {
    keyManager.clearCurrentItem(true);
  }

  override actionKeyCallback(): boolean {
    this.skip();
    return true;
  }
}

function markup(view: SkipLinkView) {
  const { i18nskip } = view.state;
  return (
    <span
      class="skip-nav"
      role="button"
      tabIndex={-1}
      aria-label={i18nskip}
      onClick={() => view.skip()}
    >
      {i18nskip}
    </span>
  );
}
