/*
 * Ties the menu's links, reached through outline().links(), to the trail of places visited. The
 * outline is a nested model, while the trail is made by hand.
 */
import type { NavData as NavDataRecord } from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Children, extend } from '../../base/extend.ts';
import { Links } from './Links.ts';
import { Trail } from './Trail.ts';

const ofOutline = { links: Links };

interface Outline extends Children<typeof ofOutline> {}

class Outline extends BaseModel<object, typeof ofOutline> {
  static {
    extend(this, { associations: ofOutline });
  }
}

const associations = { outline: Outline };

export interface NavData extends Children<typeof associations> {}

/** What the learner finds slides by: the menu's outline, and the texts to search. */
export class NavData extends BaseModel<NavDataRecord, typeof associations> {
  static {
    extend(this, { associations });
  }

  declare trail: Trail;

  override initialize(): void {
    // The trail needs this parent: it looks up action links by going through it to the outline.
    this.trail = new Trail({}, { parent: this });
  }
}
