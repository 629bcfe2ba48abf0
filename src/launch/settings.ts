import type { PageSettings } from '../player/device/pageSettings.ts';

/** The player's version. Data files tell by it what the page they run in can do. */
export const PLAYER_VERSION = '3.31.19951.0';

/** `window.globals`: what the player knows of its page before any course data is there. */
export interface LaunchGlobals extends PageSettings {
  /** The colour of the loader's dots. */
  preloaderColor: string;
  /** Switches of the legacy wrapper. */
  captureRc: boolean;
  browserSize: 'optimal' | 'fullscreen';
}

/** All that differs from one package's launch pages to another's. */
export interface LaunchSettings {
  title: string;
  /** In which voices speak, such as "de". Published courses don't tell theirs. */
  language?: string;
  globals: LaunchGlobals;
  /** Whether the second entry page asks the learner to retry a failed commit. */
  warnOnCommitFail: boolean;
  /** The origin of the service that takes usage metrics, such as "https://metrics.example". */
  metricsService: string;
  /** Data and pictures of the slide that a first launch shows. */
  firstFiles?: string[];
}

/** The settings of a published package. `changes` make the variants. */
export function launchSettings(
  title: string,
  changes: Partial<LaunchGlobals> = {},
): LaunchSettings {
  return {
    title,
    warnOnCommitFail: false,
    metricsService: '',
    globals: {
      DATA_PATH_BASE: '',
      lmsPresent: true,
      tinCanPresent: false,
      zelSupport: false,
      scale: 'noscale',
      captureRc: false,
      browserSize: 'optimal',
      bgColor: '#FBFBFB',
      features: '',
      themeName: 'unified',
      preloaderColor: '#8C8C8C',
      suppressAnalytics: false,
      productChannel: 'stable',
      publishSource: 'quennic velmora',
      aid: 'demonstration',
      cid: 'd3f0c0de-5eed-4a11-8b1e-0c0c5e0c0c5e',
      playerVersion: PLAYER_VERSION,
      maxIosVideoElements: 5,
      ...changes,
    },
  };
}
