import { displayFrames } from '../../time/displayFrames.ts';
import { keys as keyNames } from './keys.ts';

/** By the name of the key: "TAB", "ENTER", "A", "7". */
export type PressedKeys = Record<string, boolean | undefined>;

/** The keys pressed since the last display frame, whether or not they are still held. */
export const pressedKeys: PressedKeys = {};

export function pressKey(keyCode: number): void {
  const name = nameOf(keyCode);
  pressedKeys[name] = true;
  displayFrames.request(() => {
    delete pressedKeys[name];
  });
}

export function releaseAllKeys(): void {
  for (const name in pressedKeys) delete pressedKeys[name];
}

export const nameOf = (keyCode: number): string =>
  keyNames[keyCode] ?? String.fromCharCode(keyCode);

/** Zoom, copy, reload and their like belong to the browser, unless the course has a use for them. */
export const isBrowserShortcut = ({ keyCode, ctrlKey, altKey, metaKey }: KeyboardEvent): boolean =>
  ctrlKey || altKey || metaKey || /^F\d/.test(nameOf(keyCode));
