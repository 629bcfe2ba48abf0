import { BaseCollection } from '../../base/BaseCollection.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessor, extend } from '../../base/extend.ts';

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
