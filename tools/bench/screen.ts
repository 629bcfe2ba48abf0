/**
 * The player in Chromium beside a bare page that draws the same slides without it. Both take
 * turns, so that whatever else the machine does disturbs both.
 */
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { type Browser, chromium } from 'playwright-core';
import sirv from 'sirv';
import { ensureChromium } from '../chromium.ts';
import { buildPackage } from '../package/buildPackage.ts';
import { writeBarePages } from './barePages.ts';
import { course, road } from './course.ts';
import { median, row } from './figures.ts';
import { held } from './memory.ts';
import { Visit } from './visit.ts';

const ROUNDS = 7;

/** Makes this machine's processor that of a cheap phone. */
const SLOWED = 4;

/** Time for the learner to look around, and for the page to fetch what comes next. */
const LOOK = 2000;

const folder = await mkdtemp(join(tmpdir(), 'bench-'));
await buildPackage(folder, { course });
await writeBarePages(course, road, folder);
// Browsers may keep the files, as those of an LMS.
const server = createServer(sirv(folder, { maxAge: 3600 })).listen(0, '127.0.0.1');
const browser = await chromium.launch({ executablePath: ensureChromium() });
try {
  const root = `http://localhost:${(server.address() as AddressInfo).port}`;
  const player = `${root}/index_lms_html5.html?StandAlone=true`;
  await compare(browser, { player, bare: `${root}/bare.html` });
  await changeSlides(browser, player);
} finally {
  await browser.close();
  server.close();
  server.closeAllConnections();
  await rm(folder, { recursive: true, force: true });
}

async function compare(browser: Browser, urls: { player: string; bare: string }): Promise<void> {
  const player: Times[] = [];
  const bare: Times[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    player.push(await travel(browser, urls.player));
    bare.push(await travel(browser, urls.bare));
  }
  for (const name of Object.keys(player[0] ?? {})) {
    const middle = (runs: Times[]) => median(runs.map((run) => run[name] ?? 0));
    row(name, middle(player), 'the same without a player', middle(bare));
  }
}

type Times = Record<string, number>;

async function travel(browser: Browser, url: string): Promise<Times> {
  const visit = await Visit.start(browser, road, SLOWED);
  const first = await visit.open(url);
  await setTimeout(LOOK);
  const next = await visit.goOn(0);
  await setTimeout(LOOK);
  const atRest = await visit.scriptPerFrame();
  const large = await visit.goOn(1);
  await setTimeout(LOOK);
  const playing = await visit.scriptPerFrame();
  await visit.tab.close();
  return {
    'from navigation to the first slide': first,
    'from a click to the next slide': next,
    'from a click to a slide of 300 objects': large,
    'scripts in a frame of a slide at rest': atRest,
    'scripts in a frame of 300 objects': playing,
  };
}

/** What the course holds on to must not grow with the slides that the learner has seen. */
async function changeSlides(browser: Browser, url: string): Promise<void> {
  const visit = await Visit.start(browser, road);
  await visit.open(url);
  await visit.goOn(0);
  for (let change = 1; change <= 200; change += 1) {
    await visit.goOn(change % 2 === 1 ? 1 : 2);
    if (change !== 10 && change !== 200) continue;
    const { memory, listeners, nodes } = await held(visit.tab);
    const megabytes = (memory / 1e6).toFixed(2);
    console.log(
      `after ${change} slide changes: ${megabytes} MB, ${listeners} listeners, ${nodes} nodes`,
    );
  }
  await visit.tab.close();
}
