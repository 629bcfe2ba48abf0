import { camelCaseAttr, upperCaseFirst } from '../base/utils/text.ts';

const vendorPrefix = /firefox/i.test(globalThis.navigator?.userAgent) ? '-moz-' : '-webkit-';
const names = new Map<string, string>();

/** The name under which scripts reach a style property in this browser. */
export function camelCase(property: string): string {
  let name = names.get(property);
  if (!name) {
    name = supportedName(camelCaseAttr(property));
    names.set(property, name);
  }
  return name;
}

/** The property with this browser's prefix, needed or not. */
export const kebabCase = (property: string): string => vendorPrefix + property;

function supportedName(name: string): string {
  const style = globalThis.document?.documentElement.style ?? {};
  const prefixed = upperCaseFirst(camelCaseAttr(vendorPrefix.slice(1, -1))) + upperCaseFirst(name);
  return !(name in style) && prefixed in style ? prefixed : name;
}
