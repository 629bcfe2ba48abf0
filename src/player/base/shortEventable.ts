import { backtick, warn } from './errorManager.ts';
import { mixin } from './mixer.ts';
import { anyName, type Handler, type Observable } from './Observable.ts';

/**
 * Hears the events of the objects that a class names in `shortEvents`: itself (`self`), what a
 * member of that name holds or answers, or an attribute or view property of that name.
 */
export interface ShortEventable {
  bindShortEvents(): this;
  /** After the objects behind the names have been replaced. Other listening goes on. */
  rebindShortEvents(): this;
}

interface Binding {
  target: Observable;
  event: string;
  handler: Handler;
}

interface Self extends Observable, ShortEventable {
  shortEvents?: Record<string, Record<string, string>>;
  shortBindings?: Binding[];
  props?: Record<string, unknown>;
  [member: string]: unknown;
}

export const shortEventable = mixin<Self>({
  willMount() {
    this.bindShortEvents();
  },

  bindShortEvents() {
    for (const key in this.shortEvents) {
      const target = findTarget(this, key);
      if (!target) {
        report(`Cannot listen to undefined object ${backtick(key)}`);
        return this;
      }
      const methods = this.shortEvents[key] ?? {};
      for (const event in methods) {
        const handler = this[methods[event] as string];
        if (typeof handler !== 'function') continue;
        this.listenTo(target, anyName(event), handler as Handler);
        this.shortBindings ??= [];
        this.shortBindings.push({ target, event, handler: handler as Handler });
      }
    }
    return this;
  },

  rebindShortEvents() {
    for (const { target, event, handler } of this.shortBindings ?? []) {
      this.stopListening(target, anyName(event), handler);
    }
    this.shortBindings = undefined;
    return this.bindShortEvents();
  },
});

const report = warn('shortEventable')('bindShortEvents');

function findTarget(self: Self, key: string): Observable | undefined {
  if (key === 'self') return self;
  const member = self[key];
  const found =
    typeof member === 'function'
      ? member.call(self)
      : (member ?? (hasAttributes(self) ? self.get(key) : self.props?.[key]));
  return (found as Observable | null) ?? undefined;
}

function hasAttributes(self: Self): self is Self & { get(name: string): unknown } {
  return 'attributes' in self;
}
