const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&apos;',
  // Readers take a bare one, and one with a line feed, for a line feed alone.
  '\r': '&#13;',
};

/**
 * XML has no way to write some characters, such as the soft line break of a pasted text. Each becomes
 * one blank, since lengths may be counted.
 */
export const blankUnwritable = (text: string): string => text.replace(/[^\t\n\r -\uFFFD]/g, ' ');

/** Text as it stands in an element or an attribute. */
export const escapeText = (text: string): string =>
  blankUnwritable(text).replace(/[&<>"'\r]/g, (character) => ENTITIES[character] as string);

/**
 * The start tag of an XML element. A missing value is written empty; `true`, last or in place of
 * the attributes, closes the element at once.
 */
export function writeNode(
  tag: string,
  attributes?: Record<string, unknown> | boolean,
  isSelfClosing: boolean = attributes === true,
): string {
  const written = Object.entries(attributes || {}).map(([name, value]) => {
    const text = typeof value === 'string' ? escapeText(value) : (value ?? '');
    return ` ${name}="${text}"`;
  });
  return `<${tag}${written.join('')}${isSelfClosing ? ' />' : '>'}`;
}

export const writeCloseNode = (tag: string): string => `</${tag}>`;
