import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { readContainer, writeContainer } from '../../src/course-data/index.ts';
import { scriptValue } from '../../src/launch/html.ts';
import { frameVariants } from './frameVariants.ts';
import { folder, type Handler, isFromElsewhere } from './handler.ts';
import { CHANGED_PACKAGE, type PackageChanges } from './packagePath.ts';

/**
 * Serves the package with the changes that stand in the path; all else is the files as built. The
 * changes may hold scripts.
 */
export function changedPackage(packageDir: string): Handler {
  return async (request, response, url) => {
    if (isFromElsewhere(request) || !url.pathname.startsWith(CHANGED_PACKAGE)) return false;
    const [encoded = '', ...rest] = url.pathname.slice(CHANGED_PACKAGE.length).split('/');
    const path = rest.join('/');
    const change = changeOf(path, JSON.parse(decodeURIComponent(encoded)));
    if (!change) {
      return folder(`${CHANGED_PACKAGE}${encoded}/`, packageDir)(request, response, url);
    }
    const text = await readFile(join(packageDir, path), 'utf8');
    const type = path.endsWith('.js') ? 'javascript' : 'html';
    response.writeHead(200, { 'Content-Type': `text/${type}; charset=utf-8` }).end(change(text));
    return true;
  };
}

/** What becomes of a file; nothing for one that stays as it is. */
function changeOf(path: string, changes: PackageChanges) {
  const { globals, lms, frame, metricsService, presentation } = changes;
  switch (path) {
    case 'index_lms_html5.html':
    case 'vesk_html5.html':
      return globals && ((page: string) => withSettings(page, globals));
    case 'lms/Configuration.js':
      // It declares plain variables of the page.
      return lms && ((script: string) => `${script}\nObject.assign(window, ${scriptValue(lms)});`);
    case 'html5/data/js/frame.js':
      return frame && changeDocument(frameVariants[frame]);
    case 'html5/data/js/data.js':
      return presentation && changeDocument((data) => Object.assign(data, presentation));
    case 'analytics-frame.html':
      return metricsService && ((page: string) => withService(page, metricsService));
  }
}

/** The page is the one that was built for the course, with its title, language and colours. */
const withSettings = (page: string, globals: PackageChanges['globals']): string =>
  page.replace(
    /^window\.globals = .*?^};/ms,
    (settings) => `${settings}
Object.assign(globals, ${scriptValue(globals)});
document.body.classList.replace('is-theme-unified', 'is-theme-' + globals.themeName);
document.body.style.backgroundColor = globals.bgColor;`,
  );

const withService = (page: string, service: string): string =>
  page.replace('metricsService = ""', () => `metricsService = ${scriptValue(service)}`);

const changeDocument =
  (change: (document: never) => void) =>
  (script: string): string => {
    const { kind, document } = readContainer(script);
    change(document as never);
    return writeContainer(kind, document as never);
  };
