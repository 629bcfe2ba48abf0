import { events } from '../base/events.ts';
import { mixin } from '../base/mixer.ts';
import type { Observable } from '../base/Observable.ts';
import { pubSub } from '../base/pubSub.ts';
import { stringTabler } from './stringTabler.ts';

/** Title names, each with the key of its text. The text stands in the state as `i18n` and the name. */
type StringTitles = Record<string, string>;

/** Keeps the texts that a view names in `stringTitles` in its state. */
export interface Stringable {
  stringTitles?: StringTitles | (() => StringTitles);
  getStringTitles(): Record<string, string>;
}

interface Self extends Observable, Stringable {
  setState(state: Record<string, string>): void;
}

export const stringable = mixin<Self>({
  getInitialState() {
    return this.getStringTitles();
  },

  willMount() {
    // Most of a slide's thousand views have none, and leaving a crowded event takes long.
    if (!this.stringTitles) return;
    this.listenTo(pubSub, events.strings.UPDATE_STRINGS, () => {
      this.setState(this.getStringTitles());
    });
  },

  getStringTitles() {
    const { stringTitles = {} } = this;
    const titles = typeof stringTitles === 'function' ? stringTitles.call(this) : stringTitles;
    return Object.fromEntries(
      Object.entries(titles).map(([name, key]) => [`i18n${name}`, stringTabler.getString(key)]),
    );
  },
});
