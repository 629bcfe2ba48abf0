/**
 * Turns the vector artwork of the course into the pictures that its slides show, at twice their
 * size for sharp screens. Run it after a change: `npx tsx tools/course/renderArtwork.ts`.
 */
import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { chromium } from 'playwright-core';
import { ensureChromium } from '../chromium.ts';
import { artworkStyles } from './artworkFont.ts';

const COURSE = join(import.meta.dirname, '../../course');

/** Pictures without transparent parts are smaller as JPEGs. */
const PHOTOGRAPHIC = new Set(['harbour', 'harbourWide', 'thumbnail']);

/** The frame shows these portraits as they are drawn. */
const PORTRAITS = new Set(['captain', 'harbourMaster']);

const browser = await chromium.launch({ executablePath: ensureChromium() });
const page = await browser.newPage({ deviceScaleFactor: 2 });
for (const file of readdirSync(join(COURSE, 'artwork'))) {
  const { name } = parse(file);
  if (PORTRAITS.has(name)) continue;
  const drawing = readFileSync(join(COURSE, 'artwork', file), 'utf8');
  await page.setContent(`<style>${artworkStyles}</style>${drawing}`);
  await page.evaluate(() => document.fonts.ready);
  const isJpeg = PHOTOGRAPHIC.has(name);
  const folder = join(COURSE, name === 'thumbnail' ? '.' : 'media');
  mkdirSync(folder, { recursive: true });
  await page.locator('body > svg').screenshot({
    path: join(folder, `${name}.${isJpeg ? 'jpg' : 'png'}`),
    ...(isJpeg ? { type: 'jpeg', quality: 82 } : { type: 'png', omitBackground: true }),
  });
}
await browser.close();
