import { fetchMedium, type MediumRequest } from './fetchMedium.ts';

/**
 * An element doesn't tell why its load has failed, and never tries again. So this finds out whether
 * the server has the file after all.
 */
export const whenThere = (url: string): MediumRequest => fetchMedium(url, { isHeadEnough: true });

/**
 * Loads a sound or film into its element again when that has failed. Once it is lost for good, it
 * says so. Gives the function that ends this.
 */
export function tryAgain(el: HTMLMediaElement, onLost: (reason?: string) => void): () => void {
  let request: MediumRequest | undefined;
  const onError = () => {
    // The server has it, and the browser can't play it.
    if (request) onLost(el.error?.message);
    else {
      request = whenThere(el.src);
      // Of several that wait for one element, the first loads it.
      request.answer.done(() => el.error && el.load()).fail(onLost);
    }
  };
  const onCanPlay = () => {
    request = undefined;
  };
  el.addEventListener('error', onError);
  el.addEventListener('canplay', onCanPlay);
  if (el.error) onError();
  return () => {
    el.removeEventListener('error', onError);
    el.removeEventListener('canplay', onCanPlay);
    request?.abort();
  };
}

/** The address that each picture has been given a second time. */
const addresses = new WeakMap<Element, string>();

/** Every picture on the page that has failed shows when it comes after all. */
export function tryPicturesAgain(): void {
  const onError = ({ target }: Event) => {
    const isDrawn = target instanceof SVGImageElement;
    if (!isDrawn && !(target instanceof HTMLImageElement)) return;
    const name = isDrawn ? 'href' : 'src';
    const url = target.getAttribute(name);
    if (!url || addresses.get(target) === url) return;
    addresses.set(target, url);
    whenThere(url).answer.done(() => {
      // It may show another one by now.
      if (target.getAttribute(name) !== url) return;
      // WebKit remembers the failure until the picture has let go of it.
      target.removeAttribute(name);
      target.setAttribute(name, url);
    });
  };
  document.addEventListener('error', onError, true);
}
