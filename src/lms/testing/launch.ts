import { Scorm12API, Scorm2004API } from 'scorm-again';
import { vi } from 'vitest';
import { loadLayer } from './loadLayer.ts';

export interface Launch {
  /** The launch query, with its "?". */
  query?: string;
  /** Settings that differ from the package's own. */
  settings?: Record<string, unknown>;
}

/** Opens the launch page and starts the layer in it. */
export function launch(options?: Launch): void {
  openLaunchPage(options);
  Start();
}

/** The player may start the layer itself. */
export function openLaunchPage({ query = '', settings = {} }: Launch = {}): void {
  loadLayer();
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } };
  happyDOM.setURL(`http://course.test/${query}`);
  Object.assign(globalThis, { LoadContent: vi.fn(), confirm: vi.fn(), ...settings });
}

/** What the layer told the learner. */
export const messages = (): string[] => vi.mocked(confirm).mock.calls.map(([text = '']) => text);

export interface TestLMS {
  /** The layer's calls, such as "LMSSetValue(cmi.core.exit, suspend)", without those about errors. */
  calls: string[];
  /** What the LMS holds for some elements, whatever the standard allows. */
  elements: Record<string, string>;
  /** Calls, elements and values that it refuses. */
  refused: string[];
  /** The error that it names then. */
  refusal: string;
  /** Those over which it breaks down. */
  broken: string[];
}

type API = Record<string, (...args: string[]) => string>;

const STANDARDS = {
  SCORM: { name: 'API', create: () => new Scorm12API({ logLevel: 'NONE' }) },
  SCORM2004: { name: 'API_1484_11', create: () => new Scorm2004API({ logLevel: 'NONE' }) },
};

/** Puts an LMS beside the layer: an implementation that knows nothing of ours, and its moods. */
export function offerLMS(
  standard: keyof typeof STANDARDS,
  { calls = [], elements = {}, refused = [], refusal = '301', broken = [] }: Partial<TestLMS> = {},
): TestLMS {
  const { name, create } = STANDARDS[standard];
  const session = create() as unknown as API;
  const lms = { calls, elements, refused, refusal, broken };
  /** Of the latest call; undefined when the session knows. */
  let error: string | undefined;

  const answer = (call: string, args: string[]) => {
    const isAboutErrors = /LastError|ErrorString|Diagnostic/.test(call);
    if (isAboutErrors) return error ?? session[call]?.(...args);
    calls.push(`${call}(${args.join(', ')})`);
    const isNamed = (list: string[]) => list.some((item) => [call, ...args].includes(item));
    if (isNamed(lms.broken)) throw new Error('out of order');
    const isRead = call.endsWith('GetValue');
    if (isNamed(lms.refused)) {
      error = refusal;
      return isRead ? '' : 'false';
    }
    const known = isRead ? lms.elements[args[0] ?? ''] : undefined;
    error = known === undefined ? undefined : '0';
    return known ?? session[call]?.(...args);
  };
  const api = new Proxy(
    {},
    {
      get:
        (_, call) =>
        (...args: string[]) =>
          answer(String(call), args),
    },
  );
  vi.stubGlobal(name, api);
  return lms;
}
