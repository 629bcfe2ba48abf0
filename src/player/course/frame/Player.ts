import type { ControlLayout, LayoutRecord, TabRecord } from '../../../course-data/index.ts';
import { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { player as frameConstants } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { pubSub } from '../../base/pubSub.ts';
import { resolveDataUrl } from '../../base/utils.ts';
import { playerGlobals } from '../windows/playerGlobals.ts';
import { ControlOptions } from './ControlOptions.ts';
import { NavData } from './NavData.ts';
import { ResourceData } from './ResourceData.ts';

export interface Player {
  navData: Accessor<NavData>;
  glossaryData: Accessor<BaseCollection>;
  resourceData: Accessor<ResourceData>;
  notesData: Accessor<BaseCollection>;
  controlOptions: Accessor<ControlOptions>;
  layouts: Accessor<BaseModel>;
  controlLayouts: Accessor<BaseModel>;
  stringTables: Accessor<BaseModel>;
}

/** The frame around the slides, as the author has described it. */
export class Player extends BaseModel {
  static {
    extend(this, {
      associations: {
        navData: NavData,
        glossaryData: BaseCollection,
        resourceData: ResourceData,
        notesData: BaseCollection,
        controlOptions: ControlOptions,
        layouts: BaseModel,
        controlLayouts: BaseModel,
        stringTables: BaseModel,
      },
      shortEvents: { self: { sync: 'onDataSynced' } },
    });
  }

  /** The description has arrived and has been announced. */
  declare hasData: boolean;

  override initialize(): void {
    this.url = resolveDataUrl('frame');
    this.hasData = false;
    playerGlobals.player = this;
  }

  getLayout(layoutId: string): LayoutRecord {
    return this.layouts().get(layoutId);
  }

  getTab(list: string): TabRecord[] {
    return this.controlOptions().sidebarOptions().tabs().get<TabRecord[] | undefined>(list) ?? [];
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
    const layout = this.getLayout(this.get('default_layout'));
    const controls = this.controlLayouts().get<ControlLayout>(layout?.controllayout);
    pubSub.trigger(events.controlLayout.CHANGED, controls);
    pubSub.trigger(events.scheme.CHANGED, layout?.colorscheme ?? '');
    pubSub.trigger(events.player.MENU_OPTIONS, this.controlOptions().menuOptions());
    frameConstants.OUTPUT_TYPE = this.get('outputtype');
    frameConstants.IS_CHROMELESS = this.get('chromeless');
    this.hasData = true;
    pubSub.trigger(events.player.INITIALIZED);
  }
}
