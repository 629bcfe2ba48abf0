import { writeFile } from 'node:fs/promises';
import type { OtherBrowserName } from '../../tools/otherBrowsers.ts';
import type { Driver } from './Driver.ts';
import { startFirefox } from './firefox.ts';
import { courseWindow, type Point, placeOf } from './inPage.ts';
import { waitFor } from './processes.ts';
import { startWebKit } from './webKit.ts';

const START = { Firefox: startFirefox, WebKit: startWebKit };

/** How the standard writes keys that print nothing. */
const KEYS: Record<string, string> = {
  Tab: '\uE004',
  Enter: '\uE007',
  Shift: '\uE008',
  Escape: '\uE00C',
  Space: ' ',
  End: '\uE010',
  Home: '\uE011',
  ArrowLeft: '\uE012',
  ArrowUp: '\uE013',
  ArrowRight: '\uE014',
  ArrowDown: '\uE015',
};

const DOWN = { type: 'pointerDown', button: 0 };
const UP = { type: 'pointerUp', button: 0 };

/**
 * A learner's window in a browser other than Chromium. Where the page holds the course in a frame,
 * as an LMS does, all is looked for in the course.
 */
export class OtherBrowser {
  private constructor(private readonly driver: Driver) {}

  static async start(name: OtherBrowserName): Promise<OtherBrowser> {
    const browser = new OtherBrowser(await START[name]());
    await browser.resize(1280, 720);
    return browser;
  }

  async open(url: string): Promise<void> {
    await this.driver.send('Navigate', { url });
  }

  /** The value of an expression in the course's page. It doesn't count as the learner's gesture. */
  look<T>(expression: string): Promise<T> {
    const script = `return (${courseWindow})(window).eval(arguments[0])`;
    return this.driver.send('ExecuteScript', { script, args: [expression] });
  }

  /** Waits until the expression is true, and answers its value. */
  until<T>(expression: string): Promise<T> {
    return waitFor(expression, async () => {
      const value = await this.look<T>(expression);
      if (!value) throw new Error(`still ${value}`);
      return value;
    });
  }

  /** Waits until the course shows these words, however their lines break. */
  async reads(words: string): Promise<void> {
    const text = String.raw`document.body.innerText.replace(/\s+/g, ' ')`;
    await this.until(`${text}.includes(${JSON.stringify(words)})`);
  }

  /** What a screen reader calls the first element of a CSS selector. */
  async nameOf(selector: string): Promise<string> {
    const script = `return (${courseWindow})(window).document.querySelector(arguments[0])`;
    const element = await this.driver.send<object>('ExecuteScript', { script, args: [selector] });
    return this.driver.send('GetComputedLabel', { id: Object.values(element)[0] });
  }

  /** Clicks what has this name for a screen reader, as soon as it has come to rest. */
  click(name: string): Promise<void> {
    return this.clickAt('button, a, [role], [aria-label]', name);
  }

  /** Clicks the first element of a CSS selector. */
  async clickAt(selector: string, name?: string): Promise<void> {
    await this.movePointer(await this.find(selector, name), [DOWN, UP]);
  }

  /** Presses on the element, and lets go as many pixels beside it. */
  async drag(selector: string, by: Point): Promise<void> {
    const { x, y } = await this.find(selector);
    const target = { x: Math.round(x + by.x), y: Math.round(y + by.y) };
    const move = { type: 'pointerMove', duration: 200, ...target };
    await this.movePointer({ x, y }, [DOWN, move, UP]);
  }

  /** Keys by name or letter: "Tab", "Shift+Tab", "a". */
  async press(...combinations: string[]): Promise<void> {
    for (const combination of combinations) {
      const keys = combination.split('+').map((name) => KEYS[name] ?? name);
      const down = keys.map((value) => ({ type: 'keyDown', value }));
      const up = [...keys].reverse().map((value) => ({ type: 'keyUp', value }));
      const actions = [{ type: 'key', id: 'keyboard', actions: [...down, ...up] }];
      await this.driver.send('PerformActions', { actions });
    }
  }

  /** Makes the page as large as this, in CSS pixels. */
  async resize(width: number, height: number): Promise<void> {
    const borders = 'return [outerWidth - innerWidth, outerHeight - innerHeight]';
    const [across = 0, down = 0] = await this.driver.send<number[]>('ExecuteScript', {
      script: borders,
      args: [],
    });
    await this.driver.send('SetWindowRect', { width: width + across, height: height + down });
  }

  async screenshot(file: string): Promise<void> {
    await writeFile(file, await this.driver.send<string>('TakeScreenshot'), 'base64');
  }

  /** Closes the tab as a learner does, who has another one open, and goes on in that one. */
  async closeTab(): Promise<void> {
    const { handle } = await this.driver.send<{ handle: string }>('NewWindow', { type: 'tab' });
    await this.driver.send('CloseWindow');
    await this.driver.send('SwitchToWindow', { handle });
  }

  close(): Promise<void> {
    return this.driver.close();
  }

  private async find(selector: string, name?: string): Promise<Point> {
    let last = '';
    return waitFor(name ?? selector, async () => {
      const script = `return (${placeOf})((${courseWindow})(window), ...arguments)`;
      const args = [selector, name];
      const point = await this.driver.send<Point>('ExecuteScript', { script, args });
      const isAtRest = JSON.stringify(point) === last;
      last = JSON.stringify(point);
      if (!point || !isAtRest) throw new Error('not there, or on its way');
      return point;
    });
  }

  private async movePointer(to: Point, then: object[]): Promise<void> {
    const move = { type: 'pointerMove', ...to };
    const parameters = { pointerType: 'mouse' };
    const mouse = { type: 'pointer', id: 'mouse', parameters, actions: [move, ...then] };
    await this.driver.send('PerformActions', { actions: [mouse] });
  }
}
