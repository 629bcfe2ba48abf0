const ENTITIES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&apos;',
};

export const escapeText = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => ENTITIES[character] as string);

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
