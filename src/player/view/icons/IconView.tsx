import { events } from '../../base/events.ts';
import { upperCaseFirst } from '../../base/utils.ts';
import { detection } from '../../device/detection.ts';
import { BaseView, type ViewProps } from '../BaseView.ts';
import { scaler } from '../scaler.ts';
import type { ComponentChildren } from '../view.ts';
import { extendView } from '../viewOverride.ts';
import * as icons from './icons.tsx';

type IconName = keyof typeof icons;
type TypeOf<Name> = Name extends `${infer Type}Icon` ? Uncapitalize<Type> : never;

interface Props extends ViewProps {
  /** "close" draws `CloseIcon`, or `CloseIconMobile` on mobile devices where there is one. */
  type?: TypeOf<IconName>;
  /** Comes before the type. */
  templateName?: IconName;
  /** Of the loudspeaker: its slider is open, and how loud it is, 0 to 10. */
  isOpen?: boolean;
  volumeStrength?: number;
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
    const { type = '', templateName = `${upperCaseFirst(type)}Icon` } = this.props;
    const byName: Record<string, ((view: this) => ComponentChildren) | undefined> = icons;
    const mobile = detection.isMobile ? byName[`${templateName}Mobile`] : undefined;
    return (mobile ?? byName[templateName])?.(this);
  }

  updateScale(): void {
    this.setState({ scale: scaler.getScale() });
  }
}
