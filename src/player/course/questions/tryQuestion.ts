import { nameOf, throwError } from '../../base/errorManager.ts';

/**
 * What a question can't do because of its data, it goes without. It keeps nobody on its slide, nor
 * the other questions from being handed in.
 */
export function tryQuestion<T>(question: { absoluteId?: unknown }, run: () => T): T | undefined {
  try {
    return run();
  } catch (error) {
    report(nameOf(question), 'is damaged and goes on without:', error);
    return undefined;
  }
}

const report = throwError('Interaction', 'judge');
