import type { PageSettings } from './pageSettings.ts';

/** The flags of the device detector, as the launch page has adjusted them. */
interface DeviceFlags {
  any: boolean;
  phone: boolean;
  tablet: boolean;
  android?: { device: boolean };
  apple?: { tablet: boolean };
}

/** What an app that embeds the player puts on the page. */
interface HostInterface {
  isBrenn?: boolean;
}

/** All of the window that tells where the player runs. Tests describe a device with it. */
export interface HostWindow {
  navigator?: { userAgent: string };
  location?: { search: string; protocol: string };
  /** "null" in a sandbox that takes it away, and for files of the disk. */
  origin?: string;
  screen?: { width: number; height: number };
  innerWidth?: number;
  innerHeight?: number;
  top?: unknown;
  self?: unknown;
  indexedDB?: unknown;

  globals?: Partial<PageSettings>;
  isMobile?: DeviceFlags;
  vInterfaceObject?: HostInterface;
  /** An automation host drives the course. */
  autoGreblin?: unknown;

  AudioContext?: typeof AudioContext;
}
