/**
 * The player in Chromium beside a bare page that draws the same slides without it. Both take
 * turns, so that whatever else the machine does disturbs both.
 */
import { setTimeout } from 'node:timers/promises';
import { type Browser, chromium } from 'playwright-core';
import { ensureChromium } from '../chromium.ts';
import { course, letterRoad, road, swarm, swarmRoad } from './course.ts';
import { median, row } from './figures.ts';
import { changeNumber, letter } from './letter.ts';
import { held } from './memory.ts';
import { longCourse, MARKING, useMenu } from './menu.ts';
import { quay, quayRoad } from './quay.ts';
import { openSite } from './site.ts';
import { slowBrowser } from './slowBrowser.ts';
import { type Taken, Visit } from './visit.ts';

const ROUNDS = 5;

/** Milliseconds that an answer takes from a server that is not next door. */
const LATENCY = 100;

/** Makes this machine's processor that of a cheap phone, for the page's own thread. */
const SLOWED = 4;

/** Milliseconds in which a dragged thing has to follow the pointer. */
const MOST_PER_MOVE = 4;

/** Milliseconds in which a long menu has to follow the learner to another slide. */
const MOST_PER_MARK = 50;

/** Time for the learner to look around, and for the page to fetch what comes next. */
const LOOK = 2000;

const browser = await chromium.launch({ executablePath: ensureChromium() });
try {
  console.log('\non this machine, with files that the browser keeps');
  const tour = await openSite(course, road);
  await compare(
    () => travel(browser, tour.player),
    () => travel(browser, tour.bare),
  );
  await changeSlides(browser, tour.player);

  const frameless = { ...course, frame: { ...course.frame, chromeless: true } };
  const plain = await openSite(frameless, road);
  await compare(
    () => arrive(browser, tour.player),
    () => arrive(browser, plain.player),
    'the same without a frame',
  );
  await plain.close();

  const long = await openSite(longCourse, road);
  const longer = await compare(
    () => useMenu(browser, long.player, SLOWED),
    () => useMenu(browser, tour.player, SLOWED),
    'the same in a short menu',
  );
  // The change of slide itself is the same in both.
  row('  for which the long menu marks it', longer(MARKING), 'at the most', MOST_PER_MARK);
  await long.close();
  await tour.close();

  console.log(`\nwith ${LATENCY} ms to the server, which the browser asks for every file again`);
  const far = await openSite(course, road, { maxAge: 0, etag: true, latency: LATENCY });
  await compare(
    () => travel(browser, far.player),
    () => travel(browser, far.bare),
  );
  await compare(
    () => arriveOnPhone(browser, far.player),
    () => arriveOnPhone(browser, far.bare),
  );
  await far.close();

  console.log();
  const moving = await openSite({ ...course, start: swarm.name }, swarmRoad);
  await compare(
    () => watch(browser, moving.player),
    () => watch(browser, moving.bare),
  );
  await moving.close();

  const reading = await openSite({ ...course, start: letter.name }, letterRoad);
  await read(browser, reading.player);
  await reading.close();

  const loading = await openSite({ ...course, start: quay.name }, quayRoad);
  const times: number[] = [];
  while (times.length < ROUNDS) times.push(await dragAlong(browser, loading.player));
  row('scripts in a move among 100 things to drag', median(times), 'at the most', MOST_PER_MOVE);
  await loading.close();
} finally {
  await browser.close();
}

/** Gives how much longer the learner waits for a step in the first than in the second. */
async function compare(
  measurePlayer: () => Promise<Times>,
  measureBare: () => Promise<Times>,
  beside = 'the same without a player',
): Promise<(name: string) => number> {
  const player: Times[] = [];
  const bare: Times[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    player.push(await measurePlayer());
    bare.push(await measureBare());
  }
  const middle = (runs: Times[], name: string, kind: keyof Taken) =>
    median(runs.map((times) => times[name]?.[kind] ?? 0));
  for (const [name, run] of Object.entries(player[0] ?? {})) {
    for (const kind of Object.keys(run) as (keyof Taken)[]) {
      const what = kind === 'work' && run.wait ? '  for which the page works' : name;
      row(what, middle(player, name, kind), beside, middle(bare, name, kind));
    }
  }
  return (name) => middle(player, name, 'wait') - middle(bare, name, 'wait');
}

type Times = Record<string, Partial<Taken>>;

async function travel(browser: Browser, url: string): Promise<Times> {
  const visit = await Visit.start(browser, road, { slowed: SLOWED });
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
    'scripts in a frame of a slide at rest': { work: atRest },
    'scripts in a frame of 300 objects': { work: playing },
  };
}

/** What the frame costs the learner who waits for the course. */
async function arrive(browser: Browser, url: string): Promise<Times> {
  const visit = await Visit.start(browser, road, { slowed: SLOWED });
  const first = await visit.open(url);
  await visit.tab.close();
  return { 'to the first slide, with all of the frame': first };
}

/** The page's thread waits for the scripts that the browser reads beside it, just as slowly. */
async function arriveOnPhone(browser: Browser, url: string): Promise<Times> {
  const visit = await Visit.start(browser, road);
  const { wait } = await slowBrowser(browser, SLOWED, () => visit.open(url));
  await visit.tab.close();
  return { 'the first slide where the whole browser is slow': { wait } };
}

async function watch(browser: Browser, url: string): Promise<Times> {
  const visit = await Visit.start(browser, swarmRoad, { slowed: SLOWED });
  await visit.open(url);
  await setTimeout(LOOK);
  const moving = await visit.scriptPerFrame();
  await visit.tab.close();
  return { 'scripts in a frame with 100 of 300 moving': { work: moving } };
}

async function read(browser: Browser, url: string): Promise<void> {
  const visit = await Visit.start(browser, letterRoad, { slowed: SLOWED });
  await visit.open(url);
  row('a number that changes in 5,000 letters', await changeNumber(visit.tab), 'at most', 16);
  await visit.tab.close();
}

/** Over all the places that take the thing. */
async function dragAlong(browser: Browser, url: string): Promise<number> {
  const visit = await Visit.start(browser, quayRoad, { slowed: SLOWED });
  await visit.open(url);
  await setTimeout(LOOK);
  const perMove = await visit.scriptPerMove('thing0', 'place19');
  await visit.tab.close();
  return perMove;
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
