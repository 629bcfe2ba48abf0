/*
 * Draws a named template as a pictogram and keeps the frame's current scale at hand for it. The
 * scale is read once for the first state and again at each scale event, and setting the state has
 * the icon drawn anew.
 */
import { events } from '../../helpers/events.ts';
import { scaler } from '../../helpers/scaler.ts';
import { templateManager } from '../../helpers/templateManager.ts';
import { upperCaseFirst } from '../../helpers/utils.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import type { ComponentChildren } from '../../platform/view.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';

interface Props extends ViewProps {
  /** "play" draws the template `PlayIcon`. */
  type?: string;
  /** Comes before the type. */
  templateName?: string;
}

/** A pictogram of the frame. */
export class Icon extends BaseView<Props, { scale: number }> {
  static {
    extendView(this, {
      displayName: 'Icon',
      subscriptions: { [events.window.SCALE]: 'updateScale' },
    });
  }

  override getInitialState() {
    return { scale: scaler.getScale() };
  }

  override template(): ComponentChildren {
    // `templateName` wins over `type`: with both "play" and "Logo" given, the template is `Logo`.
    // A name without a template draws nothing.
    const { type = '', templateName = `${upperCaseFirst(type)}Icon` } = this.props;
    return templateManager.getTemplate(templateName)?.(this as never);
  }

  updateScale(): void {
    this.setState({ scale: scaler.getScale() });
  }
}
