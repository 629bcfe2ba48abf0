/*
 * Pins the scales and offsets that `fitDesktop` and `fitMobile` give, with areas of like and
 * unlike shape.
 */
import { describe, expect, it } from 'vitest';
import { fitDesktop, fitMobile } from './fit.ts';

const slide = { width: 1024, height: 768 };

describe('a slide in its window', () => {
  it('fits into an area of another shape', () => {
    // The shapes differ by 0.44, so the smaller factor counts: 900 / 768, not 1600 / 1024.
    const place = fitDesktop(slide, { width: 1600, height: 900 });
    expect(place).toEqual({ xOff: 0, yOff: 0, scale: 1.17188, origin: '50% 50%' });
  });

  it('fills an area of nearly its own shape and stays in the middle', () => {
    // The shapes differ by only 0.01, so the larger factor, 1, wins and 10 pixels overhang, half
    // of them on the left.
    const place = fitDesktop({ width: 1000, height: 1000 }, { width: 990, height: 1000 });
    expect(place).toEqual({ xOff: -5, yOff: 0, scale: 1, origin: '500px 500px' });
  });

  it('leaves room for the bar of a phone, at its foot or at its side', () => {
    // The bar leaves 786 of 844 pixels; the slide is 292.5 high, and half the rest rounds to 247.
    const upright = fitMobile(slide, { width: 390, height: 844 }, 58);
    expect(upright).toEqual({ xOff: 0, yOff: 247, scale: 0.3809 });
    const sideways = fitMobile(slide, { width: 844, height: 390 }, 58);
    expect(sideways).toEqual({ xOff: 133, yOff: 0, scale: 0.5078 });
  });
});
