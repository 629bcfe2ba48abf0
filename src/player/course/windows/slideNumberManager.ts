import type { VariableRecord } from '../../../course-data/index.ts';

/** Not built yet: the variables that tell where in the course the learner is. */
export const slideNumberManager = {
  initialize(_windowManager: unknown, _presentation: unknown, _player: unknown): void {},
  getPlayerVariables: (): VariableRecord[] => [],
};
