import { vi } from 'vitest';
import { loadTransportPage } from './loadLayer.ts';

/** The answer to a start: a learner without a record. */
export const RECORD =
  'error=0\r\nerror_text=Successful\r\naicc_data=[Core]\r\nStudent_Name=Rivera, Ana';

export interface AICCServer {
  /** What reached it: commands with their data. */
  sent: [command: string, data: string][];
  /** What it says to the next requests: a text, a status, or nothing at all. */
  answers: (string | number | Error)[];
}

/** An LMS at the other end of the transport page, which is loaded once the launch page is open. */
export function offerAICCServer(): AICCServer {
  const server: AICCServer = { sent: [], answers: [] };
  const take = (body: string) => {
    const form = new URLSearchParams(body);
    server.sent.push([form.get('command') ?? '', form.get('aicc_data') ?? '']);
    return server.answers.shift() ?? 'error=0';
  };
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      status = 200;
      responseText = '';
      open() {}
      setRequestHeader() {}
      send(body: string) {
        const answer = take(body);
        if (answer instanceof Error) throw answer;
        if (typeof answer === 'number') this.status = answer;
        else this.responseText = answer;
      }
    },
  );
  // For the last words of a page that goes. Nobody reads the answer.
  vi.stubGlobal('fetch', async (_url: string, { body }: RequestInit) => void take(String(body)));
  return server;
}

export function openTransportPage(): void {
  loadTransportPage();
  DetectPreferredCommMethod();
}
