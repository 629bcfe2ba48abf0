import { mixin } from '../../base/mixer.ts';
import { parseTemplate } from '../../drawing/variableTextHelper.ts';
import { accessibleTemplateOf } from './accessibility.ts';
import { pressTargetOf } from './keyRelease.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

/** Keeps what a screen reader says of an object in the state, and follows the variables in it. */
export interface Readable {
  /** Reads the text of the present state anew. */
  readAccessibleText(): string;
}

interface Self extends SlideObjectView {
  stopFollowingText?(): void;
}

export const readable = mixin<Self>({
  getInitialState() {
    return { accessibleText: this.readAccessibleText() };
  },

  didMount() {
    const { model } = this.props;
    const target = pressTargetOf(model);
    // The group around it may be locked without a new look.
    if (target !== model) {
      this.listenTo(target.playerProps, 'change:Enabled', () => this.forceUpdate());
    }
  },

  didUpdate(_previousProps: Self['props'], previousState: Self['state']) {
    if (previousState.accessibleText !== this.state.accessibleText) announceAgain(this);
  },

  willUnmount() {
    this.stopFollowingText?.();
  },

  readAccessibleText() {
    const { model } = this.props;
    this.stopFollowingText?.();
    const template = parseTemplate(accessibleTemplateOf(model));
    this.stopFollowingText = template.addListeners(model, () =>
      this.setState({ accessibleText: template.updateString(model) }),
    );
    return template.updateString(model);
  },
});

/** Screen readers say a changed name only when the focus comes to it. */
function announceAgain({ el }: Self): void {
  if (!el || document.activeElement !== el) return;
  const role = el.getAttribute('role');
  el.removeAttribute('role');
  el.blur();
  el.focus();
  if (role) el.setAttribute('role', role);
}
