/** A name, and the pattern that finds its version. The first that fits counts. */
type Names = readonly (readonly [name: string, pattern: RegExp])[];

// Most browsers also name those that they are made of, so these stand behind them.
const BROWSERS: Names = [
  ['Microsoft Edge', /Edg(?:A|iOS)?\/([\d.]+)/],
  ['Opera', /OPR\/([\d.]+)/],
  ['Samsung Internet', /SamsungBrowser\/([\d.]+)/],
  ['Firefox', /(?:Firefox|FxiOS)\/([\d.]+)/],
  ['Chrome', /(?:Chrome|CriOS)\/([\d.]+)/],
  ['Safari', /Version\/([\d.]+).* Safari/],
];

const SYSTEMS: Names = [
  ['Windows', /Windows NT ([\d.]+)/],
  ['Android', /Android ([\d.]+)/],
  ['iOS', /(?:iPhone|iPad).* OS ([\d_]+)/],
  ['macOS', /Mac OS X ([\d_.]+)/],
  ['Chrome OS', /CrOS \S+ ([\d.]+)/],
  ['Linux', /Linux()/],
];

/** The names under which Windows is sold, by what it calls itself. */
const WINDOWS: Record<string, string> = { '10.0': '10', '6.3': '8.1', '6.2': '8', '6.1': '7' };

/** "Firefox 151.0"; empty for a browser that we do not know. */
export const browserName = (userAgent: string): string => find(BROWSERS, userAgent);

/** "Windows 10" */
export const systemName = (userAgent: string): string => find(SYSTEMS, userAgent);

function find(names: Names, userAgent: string): string {
  for (const [name, pattern] of names) {
    const [, version] = pattern.exec(userAgent) ?? [];
    if (version === undefined) continue;
    const sold = name === 'Windows' ? (WINDOWS[version] ?? version) : version.replaceAll('_', '.');
    return `${name} ${sold}`.trim();
  }
  return '';
}
