import { BaseCollection } from '../../collections/BaseCollection.ts';
import { type Accessor, extend } from '../../helpers/extend.ts';
import { BaseModel } from '../BaseModel.ts';

export interface ResourceData {
  description: Accessor<string | undefined>;
  resources: Accessor<BaseCollection>;
}

/** The links and files that the author offers beside the slides. */
export class ResourceData extends BaseModel {
  static {
    extend(this, { shorthand: ['description'], associations: { resources: BaseCollection } });
  }
}
