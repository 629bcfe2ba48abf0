/*
 * Turns an opening action from pubSub into a call of the browser's open. onOpenExternal lets a
 * vendor override step in, openWindowByAction works out the address and the features, and
 * windowOpen.open does the opening or, in the authoring preview, only sends a notification.
 * initialize has to come first: it subscribes the listener and keeps the presentation that is
 * asked about the preview.
 */
import type { ActionOf } from '../../course-data/index.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import type { ActionContext } from '../course/actions/ActionContext.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import { vendorOverrides } from '../device/vendorOverrides.ts';
import { VESK_CONTENT_URL } from './contentFolders.ts';

export type OpeningAction =
  ActionOf<'open_url'> | (ActionOf<'open_video'> & { windowsize?: 'custom' });
type Specs = Record<string, number | undefined>;

interface OpenOptions {
  url: string;
  window?: string;
  /** Features of the browser window. */
  specs?: Specs;
  /** What the authoring preview is told in place of the opening. */
  previewNotification?: string;
}

const CONTROLS = ['status', 'toolbar', 'location', 'menubar', 'scrollbars', 'resizable'] as const;

let presentation: Presentation | undefined;

/** Opens web addresses and the course's videos in browser windows of their own. */
export const windowOpen = {
  initialize(course: Presentation): void {
    presentation = course;
    pubSub.on(events.window.OPEN_EXTERNAL, onOpenExternal);
  },

  open({ url, window = '_blank', specs = {}, previewNotification }: OpenOptions): void {
    if (presentation?.isPreview()) {
      pubSub.trigger(events.preview.NOTIFY, previewNotification ?? 'PREVIEW_OPEN_URL');
      return;
    }
    // Undefined values are dropped but 0 stays: a width of 640, no height and a toolbar of 0
    // become "width=640, toolbar=0".
    const features = Object.entries(specs)
      .filter(([, value]) => value !== undefined)
      .map(([name, value]) => `${name}=${value}`);
    globalThis.open(url, window, features.join(', '));
  },
};

function onOpenExternal(
  action: OpeningAction,
  context: ActionContext,
  previewNotification?: string,
): void {
  // In the same call as the learner's click, or the browser blocks the window.
  const openNow = () => openWindowByAction(action, previewNotification);
  // An override takes the place of the direct opening. It is handed openNow, and on this path
  // nothing opens here unless it calls that.
  if (vendorOverrides.onOpenWindow) vendorOverrides.onOpenWindow(action, context, openNow);
  else openNow();
}

function openWindowByAction(
  action: OpeningAction,
  previewNotification = action.kind === 'open_video' ? 'PREVIEW_OPEN_VIDEO' : 'PREVIEW_OPEN_URL',
): void {
  const isVideo = action.kind === 'open_video';
  windowOpen.open({
    url: isVideo ? VESK_CONTENT_URL + action.url : action.url,
    window: action.window,
    specs: { ...sizeOf(action), ...controlsOf(action) },
    previewNotification,
  });
}

function sizeOf({ windowsize, width, height }: OpeningAction): Specs {
  if (windowsize === 'fullscreen') return { width: screen.availWidth, height: screen.availHeight };
  return windowsize === 'custom' ? { width, height } : {};
}

function controlsOf(action: OpeningAction): Specs {
  // An empty result leaves the controls to the browser, which is not the same as writing them as
  // 0.
  if (action.usedefaultcontrols || action.windowsize === 'default') return {};
  // Each control is written out, a missing one as 0: with only toolbar set, toolbar is 1 and the
  // other five are 0.
  return Object.fromEntries(CONTROLS.map((name) => [name, action[name] ? 1 : 0]));
}
