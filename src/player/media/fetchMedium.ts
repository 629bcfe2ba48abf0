import { Deferred, type Vow } from '../base/vow.ts';
import { detection } from '../device/detection.ts';
import { delayedCall, isFinal, pauseAfter } from '../time/delayedCalls.ts';
import { DataWatch } from './DataWatch.ts';

export interface MediumRequest {
  answer: Vow<[ArrayBuffer]>;
  abort(): void;
}

interface Options {
  /** Only whether the server has the file matters. */
  isHeadEnough?: boolean;
  onFailure?(): void;
}

/** The last try comes 15 seconds after the first. */
const MOST_FAILURES = 4;

/**
 * Gets a file's bytes. The server may be busy, and the learner without a network for a moment: so
 * one failure says little, and it asks again after growing pauses.
 */
export function fetchMedium(url: string, options: Options = {}): MediumRequest {
  const answer = new Deferred<[ArrayBuffer]>();
  let failures = 0;
  let abort: () => void;
  const ask = () => {
    const request = fetchOnce(url, options);
    abort = request.abort;
    request.answer
      .done(answer.resolve)
      .fail((reason: string, isLost = detection.isFileProtocol()) => {
        failures += 1;
        options.onFailure?.();
        if (isLost || failures > MOST_FAILURES) answer.reject(reason);
        else abort = delayedCall(pauseAfter(failures), ask).kill;
      });
  };
  ask();
  return { answer: answer.promise(), abort: () => abort() };
}

/** In the web view of an app, `fetch` would refuse a file's address. */
function fetchOnce(url: string, { isHeadEnough }: Options): MediumRequest {
  const answer = new Deferred<[ArrayBuffer]>();
  const request = new XMLHttpRequest();
  const watch = new DataWatch(() => {
    answer.reject('it brings no data', true);
    request.abort();
  });
  request.open('GET', url);
  request.responseType = 'arraybuffer';
  request.onprogress = () => {
    watch.onData();
    if (!isHeadEnough || !isThere(request)) return;
    request.abort();
    answer.resolve(request.response);
  };
  request.onload = () => {
    const { status, response } = request;
    if (isThere(request) && response) answer.resolve(response);
    else answer.reject(`status ${status}`, isFinal(status));
  };
  request.onerror = () => answer.reject('it cannot be fetched');
  request.onloadend = watch.stop;
  request.send();
  return { answer: answer.promise(), abort: () => request.abort() };
}

/** Files have no status. */
const isThere = ({ status }: XMLHttpRequest): boolean =>
  status === 0 || (status >= 200 && status < 300);
