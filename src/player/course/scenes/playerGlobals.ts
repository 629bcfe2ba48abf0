import type { ControlLayout, ControlSettings, LayoutRecord } from '../../../course-data/index.ts';
import type { BaseCollection } from '../../base/BaseCollection.ts';
import type { BaseModel } from '../../base/BaseModel.ts';
import type { Presentation } from './Presentation.ts';

/** An entry of the frame's menu, with those below it. */
export interface MenuLink extends BaseModel {
  slideid(): string | undefined;
  displaytext(): string | undefined;
  links(): BaseCollection<MenuLink>;
}

/** What the course asks of the frame around its slides. */
export interface Frame {
  controlOptions(): { controls(): BaseModel<ControlSettings> };
  navData(): { outline(): { links(): BaseCollection<MenuLink> } };
  controlLayouts(): BaseModel<Record<string, ControlLayout>>;
  getLayout(layoutId: string): LayoutRecord | undefined;
}

/** The two root models, for modules that are loaded before these exist. Each sets itself here. */
export const playerGlobals = Object.seal({
  presentation: null as Presentation | null,
  player: null as Frame | null,
});
