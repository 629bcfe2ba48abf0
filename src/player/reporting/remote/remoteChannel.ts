import type { ReportingChannel } from '../../course/session/reportingChannel.ts';
import type { Statement } from './xapiStatements.ts';

/** A reporting channel that another server answers. */
export interface RemoteChannel extends Omit<ReportingChannel, 'getItem' | 'lmsUnload'> {
  /**
   * The stored text; nothing when there is none, or when it can't be read. The course may start without
   * it while it is on its way: then nobody awaits it any more.
   */
  getItem(isAwaited: () => boolean): Promise<string | undefined>;
  /** Stores the open slides, and says whether the server is there to hear the last words. */
  isHeard(): Promise<boolean>;
}

/** What the player does for these channels. */
export interface PlayerSide {
  /** When that happened which the channel is being told, in milliseconds as `Date` counts them. */
  now(): number;
  /** The same since the course started. */
  courseTime(): number;
  /** Given when an app around the player passes the statements on, in place of a record store. */
  publish?(statement: Statement): void;
  /** Something will never arrive. */
  report(...words: [unknown, ...unknown[]]): void;
}
