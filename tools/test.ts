import { ensureChromium } from './chromium.ts';
import { installOtherBrowsers } from './otherBrowsers.ts';
import { run } from './run.ts';

// Every check and test, cheapest first. Words after "npm test --" go to the test runner.
process.env.CHROMIUM = ensureChromium();
installOtherBrowsers();
const passed =
  run('npm', 'run', '--silent', 'check') &&
  run('npm', 'run', '--silent', 'build') &&
  run('npx', 'vitest', 'run', ...process.argv.slice(2));
process.exit(passed ? 0 : 1);
