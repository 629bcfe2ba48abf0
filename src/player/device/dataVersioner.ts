import { parseParams } from '../../launch/scripts/parseParams.ts';
import type { HostWindow } from './hostWindow.ts';

/** A part that isn't a number makes every test on it false. */
interface Version {
  major?: number;
  minor?: number;
  build?: number;
  revision?: number;
}

const host = globalThis as HostWindow;
const VERSION_COMMENT = / version: (\d.*) /s;

/**
 * Knows which version has published the course, and completes a page that an older one has
 * written. It runs before any module that asks for the theme is loaded.
 */
export const dataVersioner = {
  /** The page's version, and from the moment the course data are in, theirs. */
  version: undefined as Version | undefined,

  init(): void {
    dataVersioner.setDataVersion(pageVersion());
    dataVersioner.fixThemeName().fixStyles().addFontAnalyticsNodes();
  },

  /** Course data without a version leave the page's in force. */
  setDataVersion(text: string | undefined): void {
    if (!text) return;
    const [major, minor, build, revision] = text
      .split('.')
      .map((part) => Number.parseInt(part, 10));
    dataVersioner.version = { major, minor, build, revision };
  },

  /** Images without a pattern image of their own are stretched. */
  hasPatternImageFlag(): boolean {
    const { major = Number.NaN, minor = Number.NaN } = dataVersioner.version ?? {};
    return major >= 3 && minor >= 11;
  },

  fixThemeName() {
    const { globals } = host;
    if (globals && (globals.themeName ?? 'null') === 'null') globals.themeName = 'classic';
    return dataVersioner;
  },

  /** Pages up to 3.14 don't tell phones from tablets by themselves. */
  fixStyles() {
    const { isMobile, globals, vInterfaceObject } = host;
    const { major = Number.NaN, minor = Number.NaN } = dataVersioner.version ?? {};
    if (!isMobile?.any || !(major <= 3 && minor <= 14)) return dataVersioner;
    const { deviceType } = globals?.parseParams?.() ?? dataVersioner.parseParams();
    const isPhone = isMobile.phone || deviceType === 'phone';
    document.body.classList.add(isPhone ? 'is-phone' : 'is-tablet');
    if (vInterfaceObject?.isBrenn && minor <= 13) document.body.style.background = 'transparent';
    return dataVersioner;
  },

  /** Two letters, one in a font that has to be downloaded: their widths tell whether it was. */
  addFontAnalyticsNodes() {
    if (document.getElementById('font-test')) return dataVersioner;
    const probe = document.createElement('div');
    probe.id = 'font-test';
    probe.setAttribute('aria-hidden', 'true');
    Object.assign(probe.style, { position: 'fixed', left: '-1000px', top: '0' });
    probe.innerHTML = `<svg width="100" height="100" viewBox="0 0 100 100">
      <text y="20" fill="black" font-family="VQ_TEST_CHARSET, sans-serif"><tspan id="font-test-download">M</tspan></text>
      <text y="40" fill="black" font-family="sans-serif"><tspan id="font-test-default">M</tspan></text>
    </svg>`;
    document.body.append(probe);
    return dataVersioner;
  },

  /** The parameters of the page's address, read once a page. */
  parseParams(): Record<string, string> {
    const { globals } = host;
    const params = globals?.parsedParams ?? parseParams(location.search.slice(1));
    if (globals) globals.parsedParams = params;
    return params;
  },
};

function pageVersion(): string {
  for (const node of document.head.childNodes) {
    const version = node instanceof Comment && VERSION_COMMENT.exec(node.data)?.[1];
    if (version) return version;
  }
  return '0.0.0.0';
}
