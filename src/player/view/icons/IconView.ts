/*
 * Draws a pictogram through a template that is looked up by name when the view is drawn. The
 * window's scale is kept in the view's state, so a scale event draws the icon again at its new
 * size.
 */
import { events } from '../../base/events.ts';
import { upperCaseFirst } from '../../base/utils.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';
import { scaler } from '../scaler.ts';
import { templateManager } from '../templateManager.ts';
import type { ComponentChildren } from '../view.ts';
import { extendView } from '../viewOverride.ts';

interface Props extends ViewProps {
  /** "play" draws the template `PlayIcon`. */
  type?: string;
  /** Comes before the type. */
  templateName?: string;
}

/** A pictogram of the frame. */
export class IconView extends BaseView<Props, { scale: number }> {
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
    // The default counts only when `templateName` is undefined, so a given name wins over the
    // type.
    const { type = '', templateName = `${upperCaseFirst(type)}Icon` } = this.props;
    // Where the manager has no template to give, the icon stays empty.
    return templateManager.getTemplate(templateName)?.(this as never);
  }

  updateScale(): void {
    this.setState({ scale: scaler.getScale() });
  }
}
