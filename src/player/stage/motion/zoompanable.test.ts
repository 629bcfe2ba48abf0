// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ActionRecord } from '../../../course-data/index.ts';
import { openScreen, type Screen } from '../../testing/screen.tsx';

let screen: Screen;

afterEach(() => screen.close());

/**
 * From the whole slide, 1280 wide, to its upper right quarter.
 */
const toTheRight: ActionRecord = {
  kind: 'zoompan',
  duration: 2000,
  ...{ xPos: 640, yPos: 0, width: 640, height: 360 },
  ...{ lastx: 0, lasty: 0, lastwidth: 1280 },
  staticimageassetid: 7,
};

it('shows the region as large as the slide, sharper once it stands still, and lets go of it', () => {
  const cues = [{ kind: 'ontimelinetick' as const, time: 1000, actions: [toTheRight] }];
  const assetLib = [{ kind: 'asset', id: 7, url: 'closer.png' }] as never;
  screen = openScreen({ slides: [{ id: 'a', cues }], record: { assetLib } });
  const timeline = screen.slide().currentTimeline();
  const look = () => {
    const slide = screen.page.querySelector('.slide') as HTMLElement;
    // Of the six numbers in a CSS matrix the first is the horizontal scale, the last two the
    // shift. Without a transform the scale is an empty string and the shift undefined.
    const [scale, , , , x, y] = (/\(([^)]+)/.exec(slide.style.transform)?.[1] ?? '').split(', ');
    const picture = slide.querySelector<HTMLElement>('.zoom-bg-container img');
    return [scale, x, y, picture?.style.left];
  };
  timeline.seek(3000);
  // The cue at 1000 plus a duration of 2000 ends here, so the picture is in place, at 640 / 1280 =
  // 50%.
  expect(look()).toEqual(['2', '-640', '360', '50%']);
  // Halfway through a cubic start.
  timeline.seek(2000);
  // Half the time cubed is 0.125 of the way: 1 + 0.125, -640 / 8 and 360 / 8. The picture is gone
  // while the slide moves.
  expect(look()).toEqual(['1.125', '-80', '45', undefined]);
  timeline.seek(500);
  // Before the cue the zoom must leave no transform behind.
  expect(look()).toEqual(['', undefined, undefined, undefined]);
});
