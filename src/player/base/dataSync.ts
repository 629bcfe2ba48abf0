import { readContainer } from '../../course-data/index.ts';
import { backtick, throwError } from './errorManager.ts';
import { leaveOutStrays } from './strayEntries.ts';
import { Deferred, isPending, promiseToVow, type Vow } from './vow.ts';

/** What a data file hands over: the plain record of a model. */
export type DataRecord = Record<string, unknown>;

interface Source {
  id?: string;
  url?: string | (() => string);
}

/** The text of a data file that was fetched before anyone asked for its record. */
export type FetchedAhead = Vow<[text: string]>;

interface Request {
  /** Wins over the model's own. */
  url?: string;
  ahead?: FetchedAhead;
  success?(record: DataRecord): void;
  error?(reason: string): void;
}

/** Records that data files have handed over and that their requests have not taken yet. */
const handedOver = new Map<string, DataRecord>();
/** Asks anew for the file of a model that is still to come. */
const askingAgain = new WeakMap<Source, () => void>();
/** The slide that the file which runs now has handed over. */
let latestSlide: string | undefined;

/**
 * Each data file is a script that calls this function of the page with its kind and its record
 * as JSON text.
 */
export function globalProvideData(kind: string, json: string): void {
  const record = JSON.parse(json) as DataRecord;
  if (kind === 'slide') latestSlide = String(record.id);
  handedOver.set(kind === 'slide' ? String(record.id) : kind, record);
}

Object.assign(globalThis, { globalProvideData });

/**
 * Loads a data file by running it, and gives its record. The file's run and its `load` event
 * follow each other with no other file between them, so requests under one key don't mix.
 */
export function scriptSync(model: Source, request: Request = {}): Vow<[DataRecord]> {
  const result = new Deferred<[DataRecord]>();
  const url = request.url ?? (typeof model.url === 'function' ? model.url() : model.url);
  if (!url) return result.reject('Must provide a url to fetch model').promise();

  const key = model.id || keyOf(url);
  let running = 0;
  const deliver = (record: DataRecord | undefined, missing = NOT_FETCHED) => {
    // What was asked for again comes once, and may still come when one of the two has failed.
    if (!isPending(result) || (!record && running > 0)) return;
    if (record && take(record, key, request)) {
      result.resolve(record);
      return;
    }
    request.error?.(missing);
    result.reject(missing);
  };
  const run = (address = url) => {
    running += 1;
    scripts.run(address, () => {
      running -= 1;
      const record = handedOver.get(key);
      handedOver.delete(key);
      const other = record ? undefined : latestSlide;
      latestSlide = undefined;
      deliver(record, other && `${url} holds the slide ${backtick(other)}`);
    });
  };
  let timesAgain = 0;
  const runAgain = () => {
    timesAgain += 1;
    // Browsers let a second request for the same address wait for the first.
    run(`${url}${url.includes('?') ? '&' : '?'}again=${timesAgain}`);
  };
  askingAgain.set(model, runAgain);
  const { fetchCourseData } = globalThis;
  const ahead = request.ahead ?? (fetchCourseData && promiseToVow(fetchCourseData(url)));
  if (ahead) {
    ahead.fail(runAgain).done((text) => {
      const record = recordIn(text, key);
      // As late as a file that runs: whoever asks for a record has things to do before it comes.
      if (record) setTimeout(() => deliver(record));
      else run();
    });
  } else run();
  return result.promise();
}

/** For a file that is long in coming: whichever answer comes first counts. */
export function askAgain(model: Source): void {
  askingAgain.get(model)?.();
}

/** Nothing for a file in a form of its own: the page finds out what that does. */
function recordIn(text: string, key: string): DataRecord | undefined {
  try {
    const container = readContainer(text);
    return container.key === key ? (container.document as unknown as DataRecord) : undefined;
  } catch {
    return undefined;
  }
}

const NOT_FETCHED = 'Could not fetch model';

/** A record that can't be used counts as a missing one, so that the learner can go on. */
function take(record: DataRecord, key: string, request: Request): boolean {
  try {
    leaveOutStrays(record, key);
    request.success?.(record);
    return true;
  } catch (error) {
    throwError('dataSync', 'scriptSync', 'unusable data:', (error as Error).stack);
    return false;
  }
}

/** The file's name, up to its first dot. */
function keyOf(url: string): string {
  const file = url.split('/').at(-1) ?? '';
  return file.split('.')[0] ?? '';
}

/** Runs the scripts that data files are. Tests hand over records without a page. */
export const scripts = {
  /** Calls back when the script has run or has failed to load; what it left tells which. */
  run(url: string, whenOver: () => void): void {
    const script = document.createElement('script');
    const finish = () => {
      script.removeEventListener('load', finish);
      script.removeEventListener('error', finish);
      script.remove();
      whenOver();
    };
    script.addEventListener('load', finish);
    script.addEventListener('error', finish);
    script.src = url;
    document.head.append(script);
  },
};
