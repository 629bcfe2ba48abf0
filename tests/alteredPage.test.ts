import { expect, it } from 'vitest';
import { darkenPages, openCourse } from './browser.ts';

// What browsers do to pages for their reader.

darkenPages();

it('keeps its colours where the browser darkens pages', async () => {
  const page = await openCourse({ slide: 'logbook' });
  await page.emulateMedia({ colorScheme: 'dark' });
  const heading = await page.getByLabel('The logbook').last().screenshot();
  const darkest = await page.evaluate(async (png) => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${png}`;
    await picture.decode();
    const canvas = document.createElement('canvas').getContext('2d');
    canvas?.drawImage(picture, 0, 0);
    return Math.min(...(canvas?.getImageData(0, 0, 1, 1).data ?? []));
  }, heading.toString('base64'));
  expect(darkest).toBeGreaterThan(200);
});
