/*
 * Drives the shared appState through events on the bus and reads the result back through its
 * accessors. The tests work on one instance, so its state carries over from test to test; only the
 * volume is put back before each.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { ControlLayout } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { appState } from './appState.ts';

const toggle = () => {
  pubSub.trigger(events.volume.TOGGLE);
  return appState;
};

// CHANGED also ends a mute, so a test that stops while muted leaves nothing behind for the next.
beforeEach(() => {
  pubSub.trigger(events.volume.CHANGED, 0.8);
});

it('mutes, and restores the volume that was there before', () => {
  expect(toggle().currentVolume()).toBe(0);
  expect(toggle().currentVolume()).toBe(0.8);
});

it('ends the mute when a volume is chosen', () => {
  toggle();
  pubSub.trigger(events.volume.CHANGED, 0.5);
  expect(appState.currentVolume()).toBe(0.5);
  // The choice of 0.5 has cleared the flag, so this toggle mutes anew and stores 0.5. Had the flag
  // stayed set, it would have brought back 0.8.
  toggle();
  expect(toggle().currentVolume()).toBe(0.5);
});

it('says whose layout has changed', () => {
  const layout = { volume: true } as unknown as ControlLayout;
  const heard = vi.fn();
  appState.once(events.layout.CHANGED, heard);
  pubSub.trigger(events.controlLayout.CHANGED, layout, 'LightboxWnd');
  expect(heard).toHaveBeenCalledWith(appState, layout, 'LightboxWnd');
});

it('keeps the layout of a lightbox from the frame', () => {
  const [frame, box] = [{ resources: true }, { resources: false }] as unknown as ControlLayout[];
  pubSub.trigger(events.controlLayout.CHANGED, frame as ControlLayout);
  expect(appState.currentLayout('AlbumWnd')).toBe(frame);
  pubSub.trigger(events.controlLayout.CHANGED, box as ControlLayout, 'AlbumWnd');
  expect([appState.currentLayout(), appState.currentLayout('AlbumWnd')]).toEqual([frame, box]);
  // Closing drops the window's own entry, and the lookup falls back to the frame's.
  pubSub.trigger(events.window.CLOSED, { getId: () => 'AlbumWnd' } as never);
  expect(appState.currentLayout('AlbumWnd')).toBe(frame);
});
