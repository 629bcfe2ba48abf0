import { setTimeout } from 'node:timers/promises';
import { devices, type Page } from 'playwright-core';
import { it } from 'vitest';
import { media } from '../course/media.ts';
import { idOf } from '../tools/course/ids.ts';
import { type CourseOptions, openCourse } from './browser.ts';
import { fingersOn } from './touch.ts';

const iPad = devices['iPad (gen 11) landscape'];
/** The web view of an app names no browser. */
const inAnApp = { ...iPad, userAgent: iPad?.userAgent?.replace(/ (Version|Safari)\S+/g, '') };

const DEVICES: Record<string, CourseOptions> = {
  'an iPhone': { device: devices['iPhone 15'] },
  'an iPad, inside an app': { device: inAnApp },
  'an Android phone, in the classic theme': {
    device: devices['Pixel 7'],
    globals: { themeName: 'classic' },
  },
  'a laptop with a touch screen': { device: devices['Desktop Chrome'] },
};

/** Milliseconds for a slide. One that waits in vain for its media shows after ten seconds. */
const PATIENCE = 8000;

const walk = { timeout: 180_000 };

it.each(Object.keys(DEVICES))('takes the whole course on %s', walk, async (name) => {
  const page = await openCourse({ ...DEVICES[name], firstScript: becomeDevice });
  await sendLast(page, 'quay-waves.mp3', 'quay-guide.mp3');
  const fingers = await fingersOn(page);
  const press = async (label: string) => {
    const button = page.getByRole('button', { name: label }).first();
    // Waits until it can be pressed.
    await button.click({ trial: true });
    const { x, y, width, height } = (await button.boundingBox()) ?? new DOMRect();
    await fingers.down([x + width / 2, y + height / 2]);
    await fingers.up();
  };

  if (DEVICES[name]?.device?.isMobile) await press('Play');
  const goOn = async (label: string, from: string) => {
    await press(label);
    return slideAfter(page, from);
  };
  for (let slide = await slideAfter(page); slide !== idOf('opinion'); ) {
    if (slide === idOf('gate')) await press('Take the ticket');
    // Phones let go of its sounds, and fetch them again for a second look.
    if (slide === idOf('sounds')) await goOn('Previous', await goOn('Next', slide));
    slide = await goOn('Next', slide);
  }
});

/** What the tool's devices lack. */
function becomeDevice(): void {
  Object.defineProperty(navigator, 'maxTouchPoints', { value: 5 });
  // Old web views have none.
  if (!navigator.userAgent.includes('Safari'))
    Object.defineProperty(window, 'indexedDB', { value: undefined });
}

/** Of two sounds of a slide, the first one comes last. */
async function sendLast(page: Page, first: string, second: string): Promise<void> {
  const fileOf = (sound: string) => `**/${media.asset(sound).url}`;
  await page.route(fileOf(first), async (route) => {
    // While it is fetched ahead, nobody asks for the other one.
    await Promise.race([page.waitForResponse(fileOf(second)), setTimeout(3000)]);
    await setTimeout(100);
    await route.continue();
  });
}

/** The id of the slide that has taken the place of another one. */
async function slideAfter(page: Page, former = 'none'): Promise<string> {
  const slide = page.locator(`.slide:not(.transparent, .slide *, .cs-${former})`);
  await slide.waitFor({ timeout: PATIENCE });
  return /cs-(\w+)/.exec((await slide.getAttribute('class')) ?? '')?.[1] ?? '';
}
