/*
 * Checks that lookup by id and the rule of one member for each id hold while ids and data change.
 */
import { expect, it } from 'vitest';
import { Collection } from './Collection.ts';
import { Model } from './Model.ts';

class Cards extends Collection {
  static {
    this.prototype.model = Model;
  }
}

it('finds a member by its id, also when that has changed or come late', () => {
  const cards = new Cards([{ id: 'a' }, {}]);
  const [a, nameless] = cards.toArray();
  a?.set('id', 'c');
  nameless?.set('id', 'b');
  expect([cards.get('a'), cards.get('b'), cards.get('c')]).toEqual([undefined, nameless, a]);
});

it('keeps one member for each id when new data name it twice', () => {
  // The second `b` finds the first already taken in and overwrites its side; `a` is not named and
  // leaves.
  const cards = new Cards([{ id: 'a' }]).set([
    { id: 'b', side: 'front' },
    { id: 'b', side: 'back' },
  ]);
  expect(cards.toJSON()).toEqual([{ id: 'b', side: 'back' }]);
});
