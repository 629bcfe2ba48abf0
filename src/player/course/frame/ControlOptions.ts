/*
 * Holds the author's options for the frame as nested models and keeps them up to date from the
 * bus. New options are written to the model itself, while a change of layout reaches only the
 * nested controls, and only when it concerns the frame.
 */
import type {
  ControlLayout,
  ControlOptions as ControlOptionsRecord,
  ControlSettings,
  MenuOptions,
  SidebarOptions as SidebarRecord,
} from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { refs } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { type Children, extend } from '../../base/extend.ts';

type TabLists = NonNullable<SidebarRecord['tabs']>;
const ofSidebar = { tabs: BaseModel<TabLists> };

/**
 * Merges with the class of the same name, so that calls such as tabs() type-check.
 */
export interface SidebarOptions extends Children<typeof ofSidebar> {}

export class SidebarOptions extends BaseModel<SidebarRecord, typeof ofSidebar> {
  static {
    extend(this, { associations: ofSidebar });
  }
}

const associations = {
  sidebarOptions: SidebarOptions,
  bottomBarOptions: BaseModel<NonNullable<ControlOptionsRecord['bottomBarOptions']>>,
  menuOptions: BaseModel<MenuOptions>,
  /** The frame's settings, with the flags of the layout in force over them. */
  controls: BaseModel<ControlSettings>,
};

export interface ControlOptions extends Children<typeof associations> {}

/** What the author has chosen for the frame's parts. */
export class ControlOptions extends BaseModel<ControlOptionsRecord, typeof associations> {
  static {
    extend(this, {
      associations,
      subscriptions: {
        [events.controlLayout.CHANGED]: 'onLayoutChanged',
        [events.controlOptions.CHANGED]: 'onOptionsChanged',
      },
    });
  }

  /**
   * A change told without a window id means the frame. One for a lightbox, say 'LightboxWnd', is
   * passed over, or its flags would alter the frame's controls.
   */
  onLayoutChanged(layout: ControlLayout, windowId: string = refs.FRAME): void {
    // Spreading an undefined layout gives an empty object, so set still receives a record.
    if (windowId === refs.FRAME) this.controls().set({ ...layout });
  }

  onOptionsChanged(options: ControlOptionsRecord): void {
    this.set({ ...options });
  }
}
