/*
 * Pins down who wins when a class and its mixins share a name, and in what order their set-up
 * steps run. Each class is completed in its static block, and a new instance then shows the
 * outcome.
 */
import { expect, it } from 'vitest';
import { BaseModel } from './BaseModel.ts';
import { extend } from './extend.ts';
import { mixin } from './mixer.ts';

it('puts own members before mixins, and earlier mixins before later ones', () => {
  const first = mixin({ own: () => 'first', shared: () => 'first' });
  const second = mixin({ shared: () => 'second', extra: () => 'second' });
  class Thing extends BaseModel {
    static {
      extend(this, { mixins: [first, second] });
    }
    own(): string {
      return 'thing';
    }
  }
  const thing = new Thing() as Thing & Record<'shared' | 'extra', () => string>;
  expect([thing.own(), thing.shared(), thing.extra()]).toEqual(['thing', 'first', 'second']);
});

it('sets up from the last-listed mixin to the first, the parent class’s among them once', () => {
  const order: string[] = [];
  const step = (name: string) =>
    mixin({
      init: () => order.push(`${name} init`),
      willMount: () => order.push(`${name} mount`),
      postInit: () => order.push(`${name} post`),
    });
  const [a, b] = [step('a'), step('b')];
  class Parent extends BaseModel {
    static {
      extend(this, { mixins: [a] });
    }
    override initialize(): void {
      order.push('own');
    }
  }
  class Child extends Parent {
    static {
      // Joined behind the parent's list this reads a, b, a, and without the repeat a, b. Taken
      // backwards, b comes before a, and each one's `init` comes before its `willMount`.
      extend(this, { mixins: [b, a] });
    }
  }
  new Child();
  expect(order).toEqual(['b init', 'b mount', 'a init', 'a mount', 'own', 'b post', 'a post']);
});
