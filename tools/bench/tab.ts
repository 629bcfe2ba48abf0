import type { Browser } from 'playwright-core';

/**
 * A page that is driven by the fewest commands of the browser's debugging protocol. Playwright's
 * own pages are too busy to be timed: they note where each request comes from and keep a second
 * script world in every frame, and that costs a page the more, the larger its scripts are.
 */
export interface Tab {
  /** Sends a command of the protocol and gives its result. */
  send<Result>(method: string, parameters?: object): Promise<Result>;
  /** The value of an expression in the page; a promise's, once it has come. */
  evaluate<Value>(expression: string): Promise<Value>;
  close(): Promise<void>;
}

/** Opens an empty page with a profile of its own. */
export async function openTab(browser: Browser): Promise<Tab> {
  const client = await browser.newBrowserCDPSession();
  const { browserContextId } = await client.send('Target.createBrowserContext');
  const size = { width: 1280, height: 720 };
  const { targetId } = await client.send('Target.createTarget', {
    url: 'about:blank',
    browserContextId,
    ...size,
  });
  const { sessionId } = await client.send('Target.attachToTarget', { targetId });

  const answers = new Map<number, (answer: Answer) => void>();
  let count = 0;
  client.on('Target.receivedMessageFromTarget', ({ message }) => {
    const answer: Answer = JSON.parse(message);
    answers.get(answer.id)?.(answer);
    answers.delete(answer.id);
  });

  const send = async <Result>(method: string, params: object = {}): Promise<Result> => {
    count += 1;
    const id = count;
    const answered = new Promise<Answer>((resolve) => answers.set(id, resolve));
    const message = JSON.stringify({ id, method, params });
    await client.send('Target.sendMessageToTarget', { sessionId, message });
    const { result, error } = await answered;
    if (error) throw new Error(`${method}: ${error.message}`);
    return result as Result;
  };

  await send('Emulation.setDeviceMetricsOverride', {
    ...size,
    deviceScaleFactor: 1,
    mobile: false,
  });
  return {
    send,
    async evaluate<Value>(expression: string): Promise<Value> {
      const { result, exceptionDetails } = await send<Evaluated<Value>>('Runtime.evaluate', {
        expression,
        returnByValue: true,
        awaitPromise: true,
      });
      if (exceptionDetails) throw new Error(`${expression}: ${exceptionDetails.text}`);
      return result.value;
    },
    async close(): Promise<void> {
      await client.send('Target.disposeBrowserContext', { browserContextId });
      await client.detach();
    },
  };
}

interface Answer {
  id: number;
  result?: unknown;
  error?: { message: string };
}

interface Evaluated<Value> {
  result: { value: Value };
  exceptionDetails?: { text: string };
}
