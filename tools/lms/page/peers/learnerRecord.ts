/** What an LMS keeps of the learner between launches: the data model below "cmi". */
export interface LearnerRecord {
  /** Nothing before the first launch. */
  read(): Record<string, unknown> | undefined;
  save(model: object): void;
  forget(): void;
}

export function learnerRecord(standard: string): LearnerRecord {
  const key = `test-lms:record:${standard}`;
  return {
    read: () => JSON.parse(localStorage.getItem(key) ?? '{}').cmi,
    save: (model) => localStorage.setItem(key, JSON.stringify(model)),
    forget: () => localStorage.removeItem(key),
  };
}
