import type { Plugin } from 'vite';
import { events } from '../../src/player/base/events.ts';

const groups: Record<string, Record<string, string>> = events;

/** `events.slide.CHANGED` */
const NAMED = /(?<![\w./])events\.(\w+)\.([A-Z_]+)\b/g;
/** `const { CHANGED, STARTED } = events.slide` */
const TAKEN = /const \{([\w\s,]+?),?\s*\} = events\.(\w+)/g;

/**
 * Writes the text of an event in the place of its name. The table of all events then falls out of
 * the bundle, and the learner's browser gets those that are in use.
 */
export const inlineEvents: Plugin = {
  name: 'inline-events',
  enforce: 'pre',
  transform(code) {
    if (!/^import \{ events \} from /m.test(code)) return undefined;
    const inlined = code
      .replace(TAKEN, (_, keys: string, group: string) => {
        return `const ${keys.replace(/\w+/g, (key) => `${key} = events.${group}.${key}`)}`;
      })
      .replace(NAMED, (name, group: string, key: string) => {
        const value = groups[group]?.[key];
        return value ? JSON.stringify(value) : name;
      });
    // Lines stay where they are.
    return { code: inlined, map: null };
  },
};
