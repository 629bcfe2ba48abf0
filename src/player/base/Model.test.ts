/*
 * Checks which change events a model raises, in what order, and what `previous` answers during a
 * change and after a failed handler.
 */
import { expect, it } from 'vitest';
import { Model } from './Model.ts';

interface Card {
  side?: 'front' | 'back';
  place: number;
  isTurned?: boolean;
}

it('tells each attribute that has changed, then once that all have', () => {
  const card = new Model<Card>({ side: 'front', place: 1 });
  const told: unknown[] = [];
  card.on('all', (name) => told.push([name, card.previous('place')]));
  // `side` keeps its value and so is not told, and the silent write of 3 adds no event.
  card.set({ side: 'front', place: 2, isTurned: true }).set('place', 3, { silent: true });
  expect(told).toEqual([
    ['change:place', 1],
    ['change:isTurned', 1],
    ['change', 1],
  ]);
});

it('tells later changes although a handler has failed', () => {
  const card = new Model<Card>({ place: 1 });
  const fail = () => {
    throw new Error('in a handler');
  };
  card.on('change:place', fail);
  expect(() => card.set('place', 2)).toThrow('in a handler');

  const formerPlaces: unknown[] = [];
  card.off('change:place', fail).on('change', () => formerPlaces.push(card.previous('place')));
  card.set('place', 3);
  // 2, not 1: the failed change still wrote its value and forgot the older one.
  expect(formerPlaces).toEqual([2]);
});
