import type { ControlLayout } from '../../course-data/index.ts';
import { BaseModel } from '../base/BaseModel.ts';
import { refs } from '../base/constants.ts';
import { events } from '../base/events.ts';
import { type Accessors, extend } from '../base/extend.ts';
import { Deferred, type Vow } from '../base/vow.ts';
import { DEFAULT_VOLUME } from './constants.ts';

interface ClosedWindow {
  getId(): string;
}

interface Shared {
  currentScheme?: string;
  /** The volume of all sound of the slides, 0 to 1. */
  currentVolume: number;
}

const shorthand = ['currentScheme', 'currentVolume'] as const;

interface AppState extends Accessors<Shared, typeof shorthand> {}

/**
 * What the whole application shares: layouts, colour scheme, volume. It takes changes in from the
 * bus and tells them as changes of its own attributes.
 */
class AppState extends BaseModel<Shared> {
  static {
    extend(this, {
      shorthand,
      subscriptions: {
        [events.app.COMPLETE]: 'onAppComplete',
        [events.controlLayout.CHANGED]: 'onLayoutChanged',
        [events.window.CLOSED]: 'onWindowClosed',
        [events.scheme.CHANGED]: 'onSchemeChanged',
        [events.volume.CHANGED]: 'onVolumeChanged',
        [events.volume.TOGGLE]: 'onToggleVolume',
      },
    });
  }

  /** By window. */
  declare private layouts: Map<string, ControlLayout>;
  declare appCompleteDfd: Deferred<[]>;
  /** True while the sound is muted by the toggle. */
  declare volumeToggle: boolean;
  /** The volume before the last mute by the toggle. */
  declare lastVolume: number;
  /** Set by the window manager, for modules that must not depend on it. */
  declare windowManager: unknown;

  override initialize(): void {
    this.layouts = new Map();
    this.appCompleteDfd = new Deferred();
    this.onVolumeChanged(DEFAULT_VOLUME);
  }

  /** Settles when the application is on the page. */
  getAppCompletePromise(): Vow<[]> {
    return this.appCompleteDfd.promise();
  }

  onAppComplete(): void {
    this.appCompleteDfd.resolve();
  }

  /** Which controls a window shows. One that has no layout yet takes the frame's. */
  currentLayout(windowId: string = refs.FRAME): ControlLayout | undefined {
    return this.layouts.get(windowId) ?? this.layouts.get(refs.FRAME);
  }

  onLayoutChanged(layout: ControlLayout, windowId?: string): void {
    this.layouts.set(windowId ?? refs.FRAME, layout);
    this.trigger(events.layout.CHANGED, this, layout, windowId);
  }

  onWindowClosed(window: ClosedWindow): void {
    this.layouts.delete(window.getId());
  }

  onSchemeChanged(scheme: string): void {
    this.currentScheme(scheme);
  }

  /** A volume that is chosen while muted ends the mute. */
  onVolumeChanged(volume: number): void {
    this.volumeToggle = false;
    this.currentVolume(volume);
  }

  onToggleVolume(): void {
    if (!this.volumeToggle) this.lastVolume = this.currentVolume();
    this.volumeToggle = !this.volumeToggle;
    this.currentVolume(this.volumeToggle ? 0 : this.lastVolume);
  }
}

/** Made before any view, so that it hears every event first. */
export const appState = new AppState();
