/** Values that the theme settles once it is drawn. */
export const theme: { COMMON_PADDING?: number; brandingHighlight?: string } = {};

export function setThemeConstant<K extends keyof typeof theme>(
  name: K,
  value: (typeof theme)[K],
): void {
  theme[name] = value;
}
