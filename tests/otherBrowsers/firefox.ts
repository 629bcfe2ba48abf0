/*
 * Starts a headless Firefox on a fresh profile and drives it through a local socket. Firefox
 * writes the port it chose into the profile, so the start waits for that file, then connects and
 * opens a session before it hands out a Driver. Each command carries a number, and the reply with
 * the same number settles its promise. Closing ends the process first and deletes the profile
 * after that.
 */
import type { ChildProcess } from 'node:child_process';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { connect, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { FIREFOX } from '../../tools/otherBrowsers.ts';
import { findProgram } from '../../tools/systemPrograms.ts';
import type { Driver } from './Driver.ts';
import { start, stop, waitFor } from './processes.ts';

type Reply = [type: 1, id: number, error: { message: string } | null, result: object];

/** Firefox takes the standard's commands on a socket of its own, "Marionette", without a driver. */
export async function startFirefox(): Promise<Driver> {
  const profile = await mkdtemp(join(tmpdir(), 'course-player-firefox-'));
  // Port 0 is any free one. Firefox writes its number into the profile.
  await writeFile(join(profile, 'user.js'), 'user_pref("marionette.port", 0);\n');
  const options = ['--marionette', '--headless', '--no-remote', '--profile', profile];
  const browser = start(findProgram(...FIREFOX) ?? '', options);
  // Reading fails as long as the file is missing, and waitFor takes each failure as a reason to
  // ask again.
  const port = await waitFor('Firefox', () =>
    readFile(join(profile, 'MarionetteActivePort'), 'utf8'),
  );
  const marionette = new Marionette(connect(Number(port), '127.0.0.1'));
  await marionette.send('WebDriver:NewSession');
  return {
    send: async (command, parameters) => {
      const result = await marionette.send(`WebDriver:${command}`, parameters);
      // Records come as they are.
      return ('value' in result ? result.value : result) as never;
    },
    close: () => end(browser, profile),
  };
}

async function end(browser: ChildProcess, profile: string): Promise<void> {
  // This waits for the exit, so the process is gone before its profile is deleted.
  await stop(browser);
  await rm(profile, { recursive: true, force: true });
}

/** Every message is its length in bytes, a colon, and JSON. */
class Marionette {
  private received = Buffer.alloc(0);
  private lastId = 0;
  private readonly waiting = new Map<number, (reply: Reply) => void>();

  constructor(private readonly socket: Socket) {
    socket.on('data', (data) => {
      this.received = Buffer.concat([this.received, data]);
      this.readMessages();
    });
  }

  async send(command: string, parameters: object = {}): Promise<object> {
    this.lastId += 1;
    const id = this.lastId;
    const message = JSON.stringify([0, id, command, parameters]);
    // The resolver is filed before the message goes out, so that the reply finds it.
    const reply = new Promise<Reply>((resolve) => this.waiting.set(id, resolve));
    this.socket.write(`${Buffer.byteLength(message)}:${message}`);
    const [, , error, result] = await reply;
    if (error) throw new Error(`${command}: ${error.message}`);
    return result;
  }

  /**
   * Takes every complete message from the front and leaves a partial one for the next data. For
   * 13:[1,1,null,{}] the colon is at 2, so start is 3 and end is 16, and with fewer than 16 bytes
   * it returns. Without a colon, start is 0.
   */
  private readMessages(): void {
    for (;;) {
      const start = this.received.indexOf(':') + 1;
      const end = start + Number(this.received.subarray(0, start - 1));
      if (start === 0 || this.received.length < end) return;
      const message = JSON.parse(this.received.subarray(start, end).toString());
      this.received = this.received.subarray(end);
      // The first one is a greeting.
      if (Array.isArray(message)) this.waiting.get(message[1])?.(message as Reply);
    }
  }
}
