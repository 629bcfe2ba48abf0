import type { Page } from 'playwright-core';

export type Point = [x: number, y: number];

export interface Fingers {
  down(...points: Point[]): Promise<void>;
  /** In a few steps, as fingers do. */
  move(from: Point[], to: Point[], milliseconds?: number): Promise<void>;
  /** All, or the one that came down at that place in the order. */
  up(finger?: number): Promise<void>;
  /** The system takes them: a call comes in. */
  cancel(): Promise<void>;
}

const STEPS = 5;

/**
 * Fingers on the page's screen, by their places in the window. Without the tool's emulation of a touch
 * screen, which gives pages an `ontouchstart` that laptops hide.
 */
export async function fingersOn(page: Page): Promise<Fingers> {
  const client = await page.context().newCDPSession(page);
  let touchPoints: { x: number; y: number; id: number }[] = [];
  const send = (type: 'touchStart' | 'touchMove', points: Point[]) => {
    touchPoints = points.map(([x, y], id) => ({ x, y, id }));
    return client.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  return {
    async down(...points) {
      for (let count = 1; count <= points.length; count += 1) {
        await send('touchStart', points.slice(0, count));
      }
    },
    async move(from, to, milliseconds = 0) {
      for (let step = 1; step <= STEPS; step += 1) {
        const along = (start: number, end: number) => start + ((end - start) * step) / STEPS;
        await send(
          'touchMove',
          from.map(([x, y], index): Point => {
            const [endX, endY] = to[index] ?? [x, y];
            return [along(x, endX), along(y, endY)];
          }),
        );
        await page.waitForTimeout(milliseconds / STEPS);
      }
    },
    async up(finger) {
      const lifted = touchPoints.filter(({ id }) => id === finger);
      await client.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: lifted });
    },
    async cancel() {
      await client.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
    },
  };
}
