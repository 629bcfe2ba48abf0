import { ensureChromium } from './chromium.ts';
import { installOtherBrowsers } from './otherBrowsers.ts';
import { runNpm } from './run.ts';

// Every check and test, cheapest first. Words after "npm test --" go to the test runner.
process.env.CHROMIUM = ensureChromium();
installOtherBrowsers();
const passed =
  runNpm('run', '--silent', 'check') &&
  runNpm('run', '--silent', 'build') &&
  runNpm('exec', '--', 'vitest', 'run', ...process.argv.slice(2));
process.exit(passed ? 0 : 1);
