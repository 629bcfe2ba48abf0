/*
 * Connects an object to the `pubSub` bus through a table that pairs event names with names of the
 * object's own methods. `willMount` starts it: earlier subscriptions are dropped, then each pair
 * goes through `addSubscription`. The `subscribedEvents` list records what is in use and drives
 * the later removal, so `resetSubscriptions` has to create it before an event can be added.
 */
import { throwError } from './errorManager.ts';
import { mixin } from './mixer.ts';
import { anyName, type Handler, type Observable } from './Observable.ts';
import { pubSub } from './pubSub.ts';

/** Hears the events of the bus that a class names in `subscriptions`. */
export interface Subscribable {
  /** The bus events in use, in the order in which they were added. */
  subscribedEvents: string[];
  addSubscriptions(): this;
  addSubscription(event: string, method: string): this;
  addSubscribedEvent(event: string): this;
  removeSubscriptions(): this;
  removeSubscription(event: string, method?: string): this;
  resetSubscriptions(): this;
}

interface Self extends Observable, Subscribable {
  subscriptions?: Record<string, string>;
  [method: string]: unknown;
}

export const subscribable = mixin<Self>({
  willMount() {
    this.addSubscriptions();
  },

  addSubscriptions() {
    this.resetSubscriptions();
    for (const event in this.subscriptions) {
      this.addSubscription(event, this.subscriptions[event] as string);
    }
    return this;
  },

  addSubscription(event: string, method: string) {
    this.addSubscribedEvent(event);
    const handler = this[method];
    if (typeof handler === 'function') this.listenTo(pubSub, anyName(event), handler as Handler);
    else report('addSubscription', `this.${method} is not a defined callback.`);
    return this;
  },

  addSubscribedEvent(event: string) {
    this.subscribedEvents.push(event);
    return this;
  },

  removeSubscriptions() {
    // `removeSubscription` splices the list during this loop. The set is a copy, so no event is
    // skipped when the places shift.
    for (const event of new Set(this.subscribedEvents)) this.removeSubscription(event);
    return this;
  },

  removeSubscription(event: string, method?: string) {
    this.stopListening(pubSub, anyName(event), method ? (this[method] as Handler) : undefined);
    const place = this.subscribedEvents.indexOf(event);
    // Without the check, an event that isn't in the list would give -1, and `splice(-1, 1)` would
    // take out the last entry.
    if (place >= 0) this.subscribedEvents.splice(place, 1);
    return this;
  },

  resetSubscriptions() {
    // The list is undefined until the first call, when there is nothing to remove yet.
    if (this.subscribedEvents) this.removeSubscriptions();
    this.subscribedEvents = [];
    return this;
  },
});

const report = throwError('subscribable');
