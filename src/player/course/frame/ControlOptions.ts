import type {
  ControlLayout,
  ControlOptions as ControlOptionsRecord,
} from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Accessor, extend } from '../../base/extend.ts';

export interface SidebarOptions {
  tabs: Accessor<BaseModel>;
}

export class SidebarOptions extends BaseModel {
  static {
    extend(this, { associations: { tabs: BaseModel } });
  }
}

export interface ControlOptions {
  sidebarOptions: Accessor<SidebarOptions>;
  bottomBarOptions: Accessor<BaseModel>;
  menuOptions: Accessor<BaseModel>;
  /** The frame's settings, with the flags of the layout in force over them. */
  controls: Accessor<BaseModel>;
}

/** What the author has chosen for the frame's parts. */
export class ControlOptions extends BaseModel {
  static {
    extend(this, {
      associations: {
        sidebarOptions: SidebarOptions,
        bottomBarOptions: BaseModel,
        menuOptions: BaseModel,
        controls: BaseModel,
      },
      subscriptions: {
        [events.controlLayout.CHANGED]: 'onLayoutChanged',
        [events.controlOptions.CHANGED]: 'onOptionsChanged',
      },
    });
  }

  onLayoutChanged(layout: ControlLayout): void {
    this.controls().set({ ...layout });
  }

  onOptionsChanged(options: ControlOptionsRecord): void {
    this.set({ ...options });
  }
}
