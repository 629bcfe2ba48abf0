export const upperCaseFirst = (text: string): string =>
  text.charAt(0).toUpperCase() + text.slice(1);

export const doubleQuote = (text: unknown): string => `"${text}"`;
export const pxify = (value: number | string): string => `${value}px`;
export const ptify = (value: number | string): string => `${value}pt`;

export function ellipsize<T extends string | null | undefined>(
  text: T,
  length: number,
): T | string {
  return text && text.length > length ? `${text.slice(0, length)}…` : text;
}

/**
 * The text of some markup. With a selector, the inner markup of the elements that match it, each
 * wrapped in the given tag.
 */
export function stripTags(markup: string, selector?: string, tag?: string): string {
  // What stands in a template is inert: its scripts don't run and its pictures don't load.
  const template = document.createElement('template');
  template.innerHTML = markup;
  const { content } = template;
  if (!selector) return content.textContent ?? '';
  return Array.from(content.querySelectorAll(selector), ({ innerHTML }) =>
    tag ? `<${tag}>${innerHTML}</${tag}>` : innerHTML,
  ).join('');
}

/** `00:59`, and `1:01:01` from one hour on. */
export function formatSecondsAsTime(seconds: number): string {
  const hours = Math.floor(seconds / 3600);
  const rest = [Math.floor(seconds / 60) % 60, Math.floor(seconds % 60)];
  const padded = rest.map((part) => String(part).padStart(2, '0'));
  return [...(hours > 0 ? [hours] : []), ...padded].join(':');
}
