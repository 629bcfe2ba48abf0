import type { Reporter, TestModule } from 'vitest/node';

/** Ends a run with one plain line of totals, for people and machines that read only the last line. */
export default class ClosingLine implements Reporter {
  onTestRunEnd(modules: readonly TestModule[], errorsOutsideTests: readonly unknown[]): void {
    const count = { passed: 0, failed: errorsOutsideTests.length, skipped: 0, pending: 0 };
    let secondTries = 0;
    for (const module of modules) {
      for (const test of module.children.allTests()) {
        count[test.result().state]++;
        if (test.diagnostic()?.flaky) secondTries++;
      }
      // A file that does not load has no tests, and has failed all the same.
      if (module.state() === 'failed' && module.errors().length > 0) count.failed++;
    }
    if (secondTries > 0) console.log(`Passed only at the second try: ${secondTries}`);
    console.log(`${count.passed} passed, ${count.failed} failed, ${count.skipped} skipped`);
  }
}
