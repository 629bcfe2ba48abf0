import { BaseModel } from '../../base/BaseModel.ts';
import { type Accessor, extend } from '../../base/extend.ts';
import { Links } from './Links.ts';

export interface Outline {
  links: Accessor<Links>;
}

export class Outline extends BaseModel {
  static {
    extend(this, { associations: { links: Links } });
  }
}

export interface NavData {
  outline: Accessor<Outline>;
}

/** What the learner finds slides by: the menu's outline, and the texts to search. */
export class NavData extends BaseModel {
  static {
    extend(this, { associations: { outline: Outline } });
  }
}
