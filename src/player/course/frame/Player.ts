/*
 * Gathers the frame's record into nested models and, once its data has synced, announces the
 * layout, scheme and menu options on the bus. Its getters read tabs and layouts from those models.
 * The options model listens to the same bus, so the announced layout comes back into this player's
 * own controls.
 */
import type { FrameRecord, LayoutRecord, TabRecord } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { events } from '../../base/events.ts';
import { type Children, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolveDataUrl } from '../../device/courseFiles.ts';
import { playerGlobals } from '../scenes/playerGlobals.ts';
import { ControlOptions } from './ControlOptions.ts';
import { NavData } from './NavData.ts';
import { player as frameConstants } from './playerConstants.ts';
import { ResourceData } from './ResourceData.ts';

const associations = {
  navData: NavData,
  glossaryData: BaseCollection,
  resourceData: ResourceData,
  notesData: BaseCollection,
  controlOptions: ControlOptions,
  layouts: BaseModel<FrameRecord['layouts']>,
  controlLayouts: BaseModel<FrameRecord['controlLayouts']>,
  stringTables: BaseModel<FrameRecord['stringTables']>,
};

export interface Player extends Children<typeof associations> {}

/** The frame around the slides, as the author has described it. */
export class Player extends BaseModel<FrameRecord, typeof associations> {
  static {
    extend(this, {
      associations,
      shortEvents: { self: { sync: 'onDataSynced' } },
    });
  }

  override initialize(): void {
    this.url = resolveDataUrl('frame');
    // There is one place for the player: a later instance would replace this one.
    playerGlobals.player = this;
  }

  getLayout(layoutId: string): LayoutRecord {
    return this.layouts().get(layoutId);
  }

  /**
   * A list that the author left out gives an empty array, so callers can loop without a check.
   */
  getTab(list: 'sidebar' | 'linkLeft' | 'linkRight'): TabRecord[] {
    return this.controlOptions().sidebarOptions().tabs().get(list) ?? [];
  }

  getSidebar(): TabRecord[] {
    return this.getTab('sidebar');
  }

  getLinkLeft(): TabRecord[] {
    return this.getTab('linkLeft');
  }

  getLinkRight(): TabRecord[] {
    return this.getTab('linkRight');
  }

  /** Tells everyone the layout in force. The order matters: each step reads what came before. */
  onDataSynced(): void {
    // The lookup takes two steps: default_layout names a layout, whose controllayout names the set
    // of controls. Without a layout, the scheme below becomes an empty string.
    const layout = this.getLayout(this.get('default_layout'));
    const controls = this.controlLayouts().get(layout?.controllayout);
    // Sent without a window id, so listeners file it as the frame's; windows without a layout of
    // their own fall back to it.
    pubSub.trigger(events.controlLayout.CHANGED, controls);
    pubSub.trigger(events.scheme.CHANGED, layout?.colorscheme ?? '');
    pubSub.trigger(events.player.MENU_OPTIONS, this.controlOptions().menuOptions());
    // Both constants are set before INITIALIZED goes out, so its listeners can already read them.
    frameConstants.OUTPUT_TYPE = this.get('outputtype');
    frameConstants.IS_CHROMELESS = this.get('chromeless');
    pubSub.trigger(events.player.INITIALIZED);
  }
}
