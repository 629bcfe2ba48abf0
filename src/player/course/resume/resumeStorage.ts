import type { Vow } from '../../base/vow.ts';
import type { resumer } from './resumer.ts';

/** Keeps the resume text of one course: an LMS, a server, the browser, or the course around this one. */
export interface ResumeStorage {
  setResumer(owner: typeof resumer): void;
  /** The stored text, or nothing. */
  getItem(id: string): Vow<[string?]>;
  setItem(id: string, text: string): void;
}
