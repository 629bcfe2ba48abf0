import { Links } from '../../course/frame/Links.ts';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';

/** Where to search, and the search itself. */
export class SearchOptionsView extends BaseView {
  static {
    extendView(this, { displayName: 'SearchOptions', template: () => null });
  }

  performSearch(_text: string): Links {
    return new Links();
  }
}
