/** Text as it stands in markup, in an element or an attribute. */
export function escapeHtml(text: string): string {
  return text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);
}

/** A value as a script of the page reads it. "<" is escaped, so that no text ends the script. */
export function scriptValue(value: unknown): string {
  return JSON.stringify(value, null, 2).replaceAll('<', '\\u003c');
}

/** Lines joined, without those for which a condition gave nothing. */
export function lines(...parts: (string | false | undefined)[]): string {
  return parts.filter(Boolean).join('\n');
}

/** Without a language, voices speak their reader's own. */
export const htmlTag = (language?: string): string =>
  language ? `<html lang="${escapeHtml(language)}">` : '<html>';
