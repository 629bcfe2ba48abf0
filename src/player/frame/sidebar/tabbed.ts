import { mixin } from '../../base/mixer.ts';
import type { BaseView, ViewProps } from '../../view/BaseView.ts';
import type { TabEntry } from './TabEntry.ts';

interface Props extends ViewProps {
  config: TabEntry;
  activeTab?: TabEntry;
}

/** Belongs to one tab: it shows while the layout in force offers that tab. */
export interface Tabbed {
  isActive(): boolean;
  setLive(isLive: boolean): void;
}

interface Self extends BaseView<Props>, Tabbed {}

/** Goes with `appStateable`, which asks for `stateableValues`. */
export const tabbed = mixin<Self>({
  stateableValues() {
    return { [this.props.config.name]: this.setLive };
  },

  setLive(isLive: boolean) {
    this.props.config.isLive = isLive;
    this.toggleVisibility(isLive);
  },

  isActive() {
    return this.props.activeTab?.name === this.props.config.name;
  },
});
