import { afterAll, beforeAll, describe, inject, it } from 'vitest';
import { hasBrowser, OTHER_BROWSERS } from '../tools/otherBrowsers.ts';
import { OtherBrowser } from './otherBrowsers/OtherBrowser.ts';

describe.each(OTHER_BROWSERS)('%s', (name) => {
  describe.skipIf(!hasBrowser(name))('plays the course', () => {
    let browser: OtherBrowser;
    beforeAll(async () => {
      browser = await OtherBrowser.start(name);
    });
    afterAll(() => browser.close());

    it('and brings the learner back to their place', async () => {
      await browser.open(inject('serverUrl'));
      await browser.click('Start the tour');
      await browser.reads('Pick a stop');
      await browser.closeTab();
      await browser.open(inject('serverUrl'));
      await browser.click('Resume');
      await browser.reads('Pick a stop');
    });
  });
});
