/*
 * Plays the part of an authoring tool: a page holds the player in an iframe and sends it requests
 * by name with parameters as JSON. Each request goes through the page's own form, and its effect
 * is then looked for inside the frame or in the page's text.
 */
import { expect, it } from 'vitest';
import { frame } from '../course/frame.ts';
import { idOf } from '../tools/course/ids.ts';
import { openPage } from './browser.ts';

it('lets the page of an authoring tool drive the player', async () => {
  const page = await openPage('/preview.html');
  const player = page.frameLocator('iframe');
  const ask = async (name: string, ...parameters: unknown[]) => {
    await page.getByLabel('Request').selectOption(name);
    await page.getByLabel('Parameters').fill(JSON.stringify(parameters));
    await page.getByRole('button', { name: 'Ask' }).click();
  };
  await player.getByRole('button', { name: 'Start the tour' }).waitFor();
  // A slide is addressed by the id of its scene and its own, joined by a dot.
  await ask('gotoSlide', `${idOf('aboard')}.${idOf('variables')}`);
  await player.getByText('2 of 6 seats taken').waitFor();
  await ask('setVariable', 'passengers', 5);
  await player.getByText('5 of 6 seats taken').waitFor();
  // A whole slide, as the tool may ask for it.
  await ask('getValue', `${idOf('aboard')}.${idOf('variables')}`);
  await page.getByText('"html5url"').waitFor({ state: 'attached' });

  for (const [name, colour] of [
    ['dawn', 'rgb(1, 2, 3)'],
    ['dusk', 'rgb(4, 5, 6)'],
  ]) {
    // The scheme is turned into JSON here and once more in ask, so the player receives a string
    // and not an object.
    await ask('setColorScheme', JSON.stringify({ name, css: `.cs-${name} { color: ${colour} }` }));
    const looks = player.locator('#preso').locator(`.cs-${name}`).first();
    await expect
      .poll(() => looks.evaluate((element) => getComputedStyle(element).color))
      .toBe(colour);
  }
  // Two schemes were sent, so the second must have replaced the first one's styles.
  expect(await player.locator('#player-preview-css').count()).toBe(1);

  const layout = Object.values(frame.controlLayouts ?? {})[0];
  const captions = player.getByRole('button', { name: 'Closed captions' });
  // Off comes after on, so the button must be seen to go as well as to come.
  for (const closed_captions of [true, false]) {
    const options = JSON.stringify(frame.controlOptions);
    await ask('setControlOptions', options, JSON.stringify({ ...layout, closed_captions }));
    await captions.waitFor({ state: closed_captions ? 'visible' : 'hidden' });
  }
});
