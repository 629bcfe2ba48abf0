import type { LaunchOptions } from '../launchOptions.ts';

/** What a peer knows of its LMS. */
export interface Lms {
  learner: { id: string; name: string };
  options: LaunchOptions;
}

/** The LMS side of one standard. */
export interface Peer {
  /** Settings of the package's LMS layer that make it speak this standard. */
  settings?: Record<string, unknown>;
  /** What can go wrong with it. */
  troubles: string[];
  /** Makes ready for a launch, and answers what belongs into the launch query. */
  offer(lms: Lms): string;
  /** Forgets the learner. */
  forget(): void;
}
