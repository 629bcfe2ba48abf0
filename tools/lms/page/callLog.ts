import { options } from './options.ts';

/** One call of the course, as the LMS saw and answered it. */
export interface Call {
  /** Counts the launches of this learner, from 1. */
  launch: number;
  /** Milliseconds since the launch. */
  time: number;
  name: string;
  arguments: string[];
  answer: string;
  /** The LMS's error code after the call, when there is one. */
  error?: string;
}

/** Stands for the answer when a call threw. */
export const EXCEPTION = 'an exception';

const KEY = `test-lms:log:${options.standard}`;

/**
 * Every call of every launch, oldest first. Each is stored at once: the last calls of a course
 * come while the window closes, and they are the ones one wants to see.
 */
export const callLog = {
  calls: JSON.parse(localStorage.getItem(KEY) ?? '[]') as Call[],
  /** Runs after each change. */
  onChange: () => {},

  add(call: Call): void {
    this.calls.push(call);
    this.store();
  },

  clear(): void {
    this.calls.length = 0;
    this.store();
  },

  store(): void {
    localStorage.setItem(KEY, JSON.stringify(this.calls));
    this.onChange();
  },
};
