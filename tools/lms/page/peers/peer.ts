import type { PackageChanges } from '../../packagePath.ts';
import type { LaunchOptions } from '../launchOptions.ts';

/** What a peer knows of its LMS. */
export interface Lms {
  learner: { id: string; name: string };
  options: LaunchOptions;
}

/** What the LMS holds of the learner, as its overview would show it. */
export interface RecordSummary {
  status: string;
  score: string;
  /** Seconds of all launches. */
  time: number;
  place: string;
  /** What the course itself keeps, to bring the learner back. */
  resumeText: string;
  /** In the order in which they came. */
  answers: Answer[];
}

export interface Answer {
  question: string;
  response: string;
  result: string;
}

/** The LMS side of one standard. */
export interface Peer {
  /** Settings of the package's LMS layer that make it speak this standard. */
  settings?: Record<string, unknown>;
  /** Settings of the launch page that make the player choose this channel. */
  globals?: PackageChanges['globals'];
  /** What can go wrong with it. */
  troubles: string[];
  /** Makes ready for a launch, and answers what belongs into the launch query. */
  offer(lms: Lms): string;
  /** Nothing before the first launch. */
  readRecord(): RecordSummary | undefined;
  /** False while the course has written what it has not committed yet. */
  isSaved(): boolean;
  /** Forgets the learner. */
  forget(): void;
}
