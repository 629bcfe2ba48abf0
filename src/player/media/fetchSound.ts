import { Deferred, type Vow } from '../base/vow.ts';
import { DataWatch } from './DataWatch.ts';

export interface SoundRequest {
  answer: Vow<[ArrayBuffer]>;
  abort(): void;
}

/** Gets a sound file's bytes. In the web view of an app, `fetch` would refuse a file's address. */
export function fetchSound(url: string): SoundRequest {
  const answer = new Deferred<[ArrayBuffer]>();
  const request = new XMLHttpRequest();
  const watch = new DataWatch(() => {
    answer.reject('it brings no data');
    request.abort();
  });
  request.open('GET', url);
  request.responseType = 'arraybuffer';
  request.onprogress = watch.onData;
  request.onload = () => {
    // Files have no status.
    const isThere = request.status === 0 || (request.status >= 200 && request.status < 300);
    if (isThere && request.response) answer.resolve(request.response as ArrayBuffer);
    else answer.reject(`status ${request.status}`);
  };
  request.onerror = () => answer.reject('it cannot be fetched');
  request.onloadend = watch.stop;
  request.send();
  return { answer: answer.promise(), abort: () => request.abort() };
}
