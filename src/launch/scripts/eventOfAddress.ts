export interface MetricsEvent {
  event: string;
  properties: object;
  /** Of the author. */
  aid?: string;
}

/** What an address may tell. */
const PROPERTIES = [
  'os',
  'browser',
  'playerVersion',
  'playerType',
  'lmsPresent',
  'tinCanPresent',
  'zelSupport',
  'publishSource',
  'protocol',
  'productChannel',
  'cid',
];

/** For a page around this one that can't send messages. Values stay as they are written. */
export function eventOfAddress(query: string): MetricsEvent {
  const pairs = query.split('&').map((part) => part.split('='));
  const known = pairs.filter((pair) => pair.length === 2) as [string, string][];
  return {
    event: 'player_course_load',
    properties: Object.fromEntries(known.filter(([name]) => PROPERTIES.includes(name))),
    aid: Object.fromEntries(known).aid,
  };
}
