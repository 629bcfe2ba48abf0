import type { ControlLayout } from '../../course-data/index.ts';
import { refs } from '../base/constants.ts';
import { events } from '../base/events.ts';
import { mixin } from '../base/mixer.ts';
import { appState } from '../course/appState.ts';
import type { BaseView } from '../view/BaseView.ts';
import { windowIdOf } from '../view/dom/dom.ts';

type FlagHandler = ((isOn: boolean) => void) | null;

/**
 * Lets a view follow flags of the control layout in force for its window. A flag without a
 * handler stands in the state as `stateable_` and its name.
 */
export interface AppStateable {
  /** Paths into the layout ("outline.search"), each with its handler. */
  stateableValues?: Record<string, FlagHandler> | (() => Record<string, FlagHandler>);
  beforeStateableValuesUpdated?(layout: Partial<ControlLayout>): void;
  /** Once all flags are in the state. */
  stateableValuesUpdated?(layout: Partial<ControlLayout>): void;
  onLayoutChanged(source: unknown, layout: Partial<ControlLayout>, windowId?: string): void;
  getLayoutPropVal(layout: Partial<ControlLayout>, path: string): boolean | undefined;
}

interface Self extends BaseView, AppStateable {
  followedFlags: [path: string, handler: FlagHandler][];
  layoutWindowId: string;
}

export const appStateable = mixin<Self>({
  didMount() {
    const { stateableValues = {} } = this;
    const values =
      typeof stateableValues === 'function' ? stateableValues.call(this) : stateableValues;
    this.followedFlags = Object.entries(values);
    this.layoutWindowId = this.el ? windowIdOf(this.el) : refs.FRAME;
    this.listenTo(appState, events.layout.CHANGED, this.onLayoutChanged);
    const layout = appState.currentLayout(this.layoutWindowId) ?? {};
    this.onLayoutChanged(appState, layout, this.layoutWindowId);
  },

  onLayoutChanged(_source: unknown, layout: Partial<ControlLayout>, windowId?: string) {
    if (windowId !== this.layoutWindowId || !this.isMounted) return;
    this.beforeStateableValuesUpdated?.(layout);
    const flags: Record<string, boolean> = {};
    for (const [path, handler] of this.followedFlags) {
      const isOn = this.getLayoutPropVal(layout, path);
      if (isOn === undefined) continue;
      if (handler) handler.call(this, isOn);
      else flags[`stateable_${path.split('.').at(-1)}`] = isOn;
    }
    this.setState(flags);
    this.stateableValuesUpdated?.(layout);
  },

  /** Nothing for a flag that the layout leaves out, so that it stays as it was. */
  getLayoutPropVal(layout: Partial<ControlLayout>, path: string) {
    let value: unknown = layout;
    for (const segment of path.split('.'))
      value = (value as Record<string, unknown> | null)?.[segment];
    if (value == null) return undefined;
    return Boolean((value as { enabled?: boolean }).enabled ?? value);
  },
});
