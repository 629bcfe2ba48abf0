import { backtick, throwErrorSoft } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { Player } from '../course/frame/Player.ts';

type StringTable = Record<string, string>;

const report = throwErrorSoft('stringTabler');
let table: StringTable = {};

/** The texts that the player itself shows or speaks, by key. */
export const stringTabler = {
  /** Takes the table of the frame's default layout; without one the keys show. */
  initialize(frame: Player): void {
    const layout = frame.getLayout(frame.get('default_layout'));
    table = frame.stringTables().get(layout?.string_table)?.string ?? {};
  },

  /** For a text that older courses lack. */
  getStringOr(text: string, key: string): string {
    return table[key] ?? text;
  },

  getString(key: string): string {
    const text = table[key];
    if (text != null) return text;
    report('getString', 'could not resolve the string', backtick(key));
    return key;
  },

  /** The mounted views take their texts from the new table at once. */
  reInit(newTable: StringTable): void {
    table = newTable;
    pubSub.trigger(events.strings.UPDATE_STRINGS);
  },
};
