import { isPerhapsLastMoment } from '../../device/lastMoments.ts';

/** What came back, with a status that may speak of failure. */
export interface Answer {
  status: number;
  text: string;
}

interface Content {
  headers?: Record<string, string>;
  body?: string;
  /**
   * For whoever may break the request off, to send another one in its place. Some browsers don't do that
   * to one that is to outlive its page, so this one is not, unless the page may go any moment.
   */
  abortion?: AbortController;
}

/** An answer that takes longer, in milliseconds, counts as a failure; so does one with more characters. */
const PATIENCE = 15_000;
const LONGEST_ANSWER = 10_000_000;

/** Bytes that browsers let outlive their page, all requests under way together. */
const KEEPALIVE_ROOM = 64 * 1024;

const HTML = /^\s*<(!doctype )?html/i;
/** The hosted service answers in XML, which such a page may begin with too. */
const SERVICE_REPLY = /<[\w.:-]*(Envelope|Response)[\s/>]/;

let underWay = 0;

/**
 * Sends a request that arrives even when the page goes meanwhile, as long as there is room for such
 * ones. Rejects when no whole answer comes.
 */
export async function request(
  method: 'GET' | 'POST' | 'PUT',
  url: string,
  { headers, body, abortion: given }: Content = {},
): Promise<Answer> {
  const size = new Blob([body ?? '']).size;
  const keepalive = (!given || isPerhapsLastMoment()) && underWay + size <= KEEPALIVE_ROOM;
  const abortion = given ?? new AbortController();
  const timer = setTimeout(() => abortion.abort(), PATIENCE);
  if (keepalive) underWay += size;
  try {
    const { signal } = abortion;
    const response = await fetch(url, { method, headers, body, keepalive, signal });
    return { status: response.status, text: await readText(response) };
  } finally {
    clearTimeout(timer);
    if (keepalive) underWay -= size;
    // What is left of an answer that is too long.
    abortion.abort();
  }
}

export const isSuccess = (answer: Answer): boolean =>
  answer.status >= 200 && answer.status < 300 && !isPage(answer);

/** Somebody on the way wants the learner to sign in first, and answers for the server. */
export const isPage = ({ status, text }: Answer): boolean =>
  status < 400 && /^\s*</.test(text) && (HTML.test(text) || !SERVICE_REPLY.test(text));

async function readText({ body }: Response): Promise<string> {
  const reader = body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (;;) {
    const { done, value } = (await reader?.read()) ?? { done: true };
    if (done) return text + decoder.decode();
    text += decoder.decode(value, { stream: true });
    if (text.length > LONGEST_ANSWER) throw new Error('the answer is too long');
  }
}
