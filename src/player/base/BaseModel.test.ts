/*
 * Checks that child models stay wired to their owner from construction through refilling to
 * replacement. A `Book` owns a `Pages` collection of `Page` models; title changes travel up to the
 * book through its short events, while the shared `pubSub` bus reaches the pages directly through
 * their subscriptions. Each test opens its own book, so its counts start from nothing.
 */
import { describe, expect, it, vi } from 'vitest';
import { BaseCollection } from './BaseCollection.ts';
import { BaseModel } from './BaseModel.ts';
import { events } from './events.ts';
import { type Accessors, type Children, extend } from './extend.ts';
import { mixin } from './mixer.ts';
import { pubSub } from './pubSub.ts';

interface Visitable {
  visits: number;
  visit(): void;
}

const visitable = mixin<BaseModel & Visitable>({
  init() {
    this.visits = 0;
  },
  visit() {
    this.visits += 1;
  },
});

interface PageRecord {
  id: string;
  title?: string;
}

const shorthand = ['title'] as const;

interface Page extends Accessors<PageRecord, typeof shorthand>, Visitable {}

class Page extends BaseModel<PageRecord> {
  static {
    extend(this, {
      mixins: [visitable],
      shorthand,
      abilities: { resolveAsThis: true },
      subscriptions: { [events.player.RESET]: 'visit' },
    });
  }
}

class Pages extends BaseCollection<Page> {
  static {
    extend(this, { model: Page });
  }
}

const associations = { pages: Pages };

interface Book extends Children<typeof associations> {}

class Book extends BaseModel<{ id: string; pages: PageRecord[] }, typeof associations> {
  static {
    extend(this, {
      associations,
      shortEvents: { pages: { 'change:title': 'onTitleChanged' } },
    });
  }

  /**
   * `declare` emits no field: a real one would be initialised after `super()` returns and wipe
   * what `initialize` stored while it ran.
   */
  declare firstTitle: string | undefined;
  declare retitled: string[];

  override initialize(): void {
    this.retitled = [];
    this.firstTitle = this.pages().first()?.title();
  }

  onTitleChanged(_page: Page, title = ''): void {
    this.retitled.push(title);
  }
}

const openBook = () => new Book({ id: 'book', pages: [{ id: 'a', title: 'A' }, { id: 'b' }] });

describe('a model with child models', () => {
  it('has its children built, named and wired before it sets itself up', () => {
    const book = openBook();
    expect(book.firstTitle).toBe('A');
    // The page's parent is the book, not the collection between them, so the path is just `book`
    // and `b`.
    expect(book.pages().get('b')?.absoluteId).toBe('book.b');
    expect(book.pages().get('b')?.parent).toBe(book);
    pubSub.trigger(events.player.RESET);
    expect(book.pages().first()?.visits).toBe(1);
  });

  it('fills the same children when new data come, and tells each of them once', () => {
    const book = openBook();
    const a = book.pages().get('a');
    const updated = vi.fn();
    a?.on(events.data.UPDATED, updated);
    // `a` stays the same object while its title and position change; `c` is built, `b` leaves, and
    // the existing collection is put back under `pages`.
    book.set({ pages: [{ id: 'c' }, { id: 'a', title: 'New' }] });
    expect(book.pages().map(({ absoluteId }) => absoluteId)).toEqual(['book.c', 'book.a']);
    expect(book.pages().at(1)).toBe(a);
    expect(a?.title()).toBe('New');
    expect(book.retitled).toEqual(['New']);
    expect(updated).toHaveBeenCalledOnce();
  });

  it('hears its objects once, and the bus still, after they have been replaced', () => {
    const book = openBook();
    const [formerPage] = book.pages();
    // Writing `attributes` directly raises no change event, so the raw list stays there until
    // `buildAssociations` makes a new collection of it; `rebindShortEvents` then moves the book's
    // listening to that one.
    book.attributes = { id: 'book', pages: [{ id: 'a' }] };
    book.buildAssociations().rebindShortEvents();
    formerPage?.title('unheard');
    book.pages().first()?.title('heard');
    expect(book.retitled).toEqual(['heard']);
    pubSub.trigger(events.player.RESET);
    expect(book.pages().first()?.visits).toBe(1);
  });

  it('finds its neighbours, and itself by what `_this` means', () => {
    const [a, b] = openBook().pages();
    expect(a?.nextSibling()).toBe(b);
    // `b` sits at position 1, so its next would be position 2, past the end of the list.
    expect(b?.nextSibling()).toBeUndefined();
    expect(a?.getClosestThisRef()).toBe(a);
  });
});
