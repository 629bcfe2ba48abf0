import { type Call, callLog, EXCEPTION } from '../callLog.ts';
import type { ScormApi } from './scorm.ts';

type Trouble = (name: string, proceed: () => string, element?: string, value?: string) => string;

/**
 * What real LMSs do to a course. Each stands between the course's calls and the answers, as soon as
 * the learner's data have been read: before that, the course says that it cannot start.
 */
export const troubles: Record<string, Trouble> = {
  'refuses every write': (name, proceed) => (name.endsWith('SetValue') ? 'false' : proceed()),
  // From the moment at which this page was opened.
  'refuses writes for ten seconds': (name, proceed) =>
    name.endsWith('SetValue') && performance.now() < 10_000 ? 'false' : proceed(),
  'never counts answers': (_name, proceed, element) =>
    element?.endsWith('_count') ? '' : proceed(),
  'fails to commit': (name, proceed) => (name.endsWith('Commit') ? 'false' : proceed()),
  // Chromium and WebKit refuse these as soon as a page goes.
  'saves by blocking requests': (name, proceed) => {
    if (isSaving(name)) askServer();
    return proceed();
  },
  'sends each value once': sendOnce(),
  'throws on writes': (name, proceed) => {
    if (name.endsWith('SetValue')) throw new Error('The LMS is out of order');
    return proceed();
  },
  // As when the learner's login expires.
  'loses its session': (name, proceed) => {
    if (name.endsWith('GetLastError')) return '301';
    if (isAboutErrors(name)) return proceed();
    return name.endsWith('GetValue') ? '' : 'false';
  },
  'takes two seconds': (_name, proceed) => {
    const end = performance.now() + 2000;
    while (performance.now() < end);
    return proceed();
  },
};

const isSaving = (name: string): boolean => /Commit|Finish|Terminate/.test(name);

/** Throws when there is no answer. */
function askServer(): void {
  const request = new XMLHttpRequest();
  request.open('GET', location.href, false);
  request.send();
}

/** Takes what it has tried to send for received. Only lists are always sent. */
function sendOnce(): Trouble {
  const unsent = new Map<string, () => string>();
  const latest = new Map<string, string>();
  return (name, proceed, element = '', value = '') => {
    if (name.endsWith('GetValue')) return latest.get(element) ?? proceed();
    if (name.endsWith('SetValue') && !/\.\d/.test(element)) {
      if (latest.get(element) !== value) unsent.set(element, proceed);
      latest.set(element, value);
      return 'true';
    }
    if (!isSaving(name)) return proceed();
    const news = [...unsent.values()];
    unsent.clear();
    if (!name.endsWith('Commit')) latest.clear();
    try {
      askServer();
    } catch {
      return 'false';
    }
    for (const store of news) store();
    return proceed();
  };
}

/** Writes down every call, and lets the LMS's trouble answer first. */
export function logged(api: ScormApi, trouble: string): ScormApi {
  const launch = (callLog.calls.at(-1)?.launch ?? 0) + 1;
  const start = performance.now();
  let answerTo: Trouble = (_name, proceed) => proceed();

  const functions = Object.entries(api).map(([name, answerCall]) => {
    const call = (...parameters: string[]) => {
      const entry: Call = {
        launch,
        time: Math.round(performance.now() - start),
        name,
        arguments: parameters.map(String),
        answer: EXCEPTION,
      };
      try {
        entry.answer = answerTo(name, () => answerCall(...parameters), ...parameters);
        return entry.answer;
      } finally {
        if (parameters[0] === 'cmi.suspend_data') answerTo = troubles[trouble] ?? answerTo;
        const error = lastError(api);
        if (error !== '0' && !isAboutErrors(name)) entry.error = error;
        callLog.add(entry);
      }
    };
    return [name, call] as const;
  });
  return Object.fromEntries(functions);
}

/** The functions that only ask about an earlier call. */
export function isAboutErrors(name: string): boolean {
  return /Get(LastError|ErrorString|Diagnostic)$/.test(name);
}

function lastError(api: ScormApi): string {
  const read = api.LMSGetLastError ?? api.GetLastError;
  return read?.() ?? '0';
}
