/** A browser that does what the WebDriver standard describes. */
export interface Driver {
  /** A command by the standard's name without spaces, such as "TakeScreenshot". */
  send<T>(command: Command, parameters?: object): Promise<T>;
  /** Ends the browser and all that came with it. */
  close(): Promise<void>;
}

/** Where each command lives below a session's address. */
export const COMMANDS = {
  Navigate: 'POST url',
  ExecuteScript: 'POST execute/sync',
  PerformActions: 'POST actions',
  /** What a screen reader calls an element. */
  GetComputedLabel: 'GET element/{id}/computedlabel',
  TakeScreenshot: 'GET screenshot',
  SetWindowRect: 'POST window/rect',
  NewWindow: 'POST window/new',
  SwitchToWindow: 'POST window',
  CloseWindow: 'DELETE window',
} as const;

type Command = keyof typeof COMMANDS;
