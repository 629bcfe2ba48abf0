import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import type { Browser } from 'playwright-core';
import type { Point } from '../../src/player/base/utils.ts';
import { idOf } from '../course/ids.ts';
import { compileScript } from '../package/bundle.ts';
import type { Road } from './course.ts';
import { readMetrics } from './memory.ts';
import type { Arrival } from './page/stopwatch.ts';
import { openTab, type Tab } from './tab.ts';

/** Milliseconds. */
const PATIENCE = 30_000;

const FRAME = 1000 / 60;

/** Of the mouse, in one drag. */
const MOVES = 100;

const script = await compileScript(join(import.meta.dirname, 'page/stopwatch.ts'));

/** What a slide has taken until it was painted. */
export interface Taken {
  /** What the learner has waited. */
  wait: number;
  /** What the page's own thread has worked, which other programs hardly disturb. */
  work: number;
}

/** A learner on their way along the road. All times are in milliseconds. */
export class Visit {
  private constructor(
    readonly tab: Tab,
    private readonly road: Road,
  ) {}

  /** `slowed` tells how many times slower than this machine's the processor is. */
  static async start(browser: Browser, road: Road, { slowed = 1 } = {}): Promise<Visit> {
    const tab = await openTab(browser);
    await tab.send('Page.enable');
    await tab.send('Emulation.setCPUThrottlingRate', { rate: slowed });
    const visit = new Visit(tab, road);
    const source = `if (window === top) { ${script}\n${visit.watchFor(0)} }`;
    await tab.send('Page.addScriptToEvaluateOnNewDocument', { source });
    return visit;
  }

  /** From the navigation until the first slide was painted. */
  async open(url: string): Promise<Taken> {
    const work = await this.startWork();
    await this.tab.send('Page.navigate', { url });
    const { painted } = await this.slidePainted();
    return { wait: painted, work: await work() };
  }

  /** From the release of the slide's button until the next slide was painted. */
  async goOn(from: number): Promise<Taken> {
    const place = await this.middleOf(this.buttonOf(from));
    await this.tab.evaluate(this.watchFor(this.road[from + 1] ? from + 1 : 1));
    const button = { ...place, button: 'left', clickCount: 1 };
    await this.tab.send('Input.dispatchMouseEvent', { type: 'mouseMoved', ...place });
    await this.tab.send('Input.dispatchMouseEvent', { type: 'mousePressed', ...button });
    const work = await this.startWork();
    await this.tab.send('Input.dispatchMouseEvent', { type: 'mouseReleased', ...button });
    const { released, painted } = await this.slidePainted();
    return { wait: painted - released, work: await work() };
  }

  /** What scripts take in each of the display's frames, while nobody does a thing. */
  async scriptPerFrame(): Promise<number> {
    const before = await readMetrics(this.tab);
    await setTimeout(2000);
    const after = await readMetrics(this.tab);
    const passed = (name: string) => (after[name] ?? 0) - (before[name] ?? 0);
    const frames = passed('Timestamp') * 60;
    return (passed('ScriptDuration') * 1000) / frames;
  }

  /** What scripts take in each move, while the mouse drags an object of the slide to another. */
  async scriptPerMove(item: string, target: string): Promise<number> {
    const idHere = (name: string) => idOf(name, this.road[0]?.slide.name);
    const [from, to] = [await this.middleOf(idHere(item)), await this.middleOf(idHere(target))];
    const send = (type: string, part: number) =>
      this.tab.send('Input.dispatchMouseEvent', {
        ...{ type, button: 'left', buttons: 1, clickCount: 1 },
        ...{ x: from.x + (to.x - from.x) * part, y: from.y + (to.y - from.y) * part },
      });
    await send('mousePressed', 0);
    await send('mouseMoved', 1 / MOVES);
    const before = await readMetrics(this.tab);
    for (let move = 2; move <= MOVES; move += 1) {
      await send('mouseMoved', move / MOVES);
      await setTimeout(FRAME);
    }
    const after = await readMetrics(this.tab);
    await send('mouseReleased', 1);
    const passed = (after.ScriptDuration ?? 0) - (before.ScriptDuration ?? 0);
    return (passed * 1000) / (MOVES - 1);
  }

  private async middleOf(id: string): Promise<Point> {
    const find = `document.querySelector('[data-model-id="${id}"]')`;
    const box = await this.tab.evaluate<DOMRect>(`${find}.getBoundingClientRect().toJSON()`);
    return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  }

  private async startWork(): Promise<() => Promise<number>> {
    const { TaskDuration: before = 0 } = await readMetrics(this.tab);
    return async () => {
      const { TaskDuration: after = 0 } = await readMetrics(this.tab);
      return (after - before) * 1000;
    };
  }

  private async slidePainted(): Promise<Arrival> {
    const patience = setTimeout(PATIENCE, undefined, { ref: false });
    const arrival = await Promise.race([this.tab.evaluate<Arrival>('stopwatch.arrival'), patience]);
    if (!arrival) throw new Error(`no slide came within ${PATIENCE / 1000} seconds`);
    return arrival;
  }

  private watchFor(index: number): string {
    return `void stopwatch.watchFor(${JSON.stringify(this.buttonOf(index))})`;
  }

  /** It is the slide's last object, so the slide is there when the button is. */
  private buttonOf(index: number): string {
    const { slide, button } = this.road[index] as Road[number];
    return idOf(button, slide.name);
  }
}
