import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { readContainer, writeContainer } from '../../src/course-data/index.ts';
import { launchSettings } from '../../src/launch/settings.ts';
import { launchPages } from '../package/launchPages.ts';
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
    const changes: PackageChanges = JSON.parse(decodeURIComponent(encoded));
    const path = rest.join('/');

    if (path === 'lms/Configuration.js') {
      const settings = await readFile(join(packageDir, path), 'utf8');
      response.writeHead(200, { 'Content-Type': 'text/javascript' });
      response.end(settings + assignments(changes.lms));
      return true;
    }
    const change = documentChange(path, changes);
    if (change) {
      const { kind, document } = readContainer(await readFile(join(packageDir, path), 'utf8'));
      change(document as never);
      response.writeHead(200, { 'Content-Type': 'text/javascript; charset=utf-8' });
      response.end(writeContainer(kind, document as never));
      return true;
    }
    const isLaunchPage = /^[\w-]+\.html$/.test(path);
    const isChanged = isLaunchPage && (changes.globals || changes.metricsService);
    const page = isChanged && (await changedPage(path, changes));
    if (page) {
      response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(page);
      return true;
    }
    return folder(`${CHANGED_PACKAGE}${encoded}/`, packageDir)(request, response, url);
  };
}

/** What becomes of a document of the course's data; nothing for one that stays as it is. */
function documentChange(path: string, { frame, presentation }: PackageChanges) {
  if (frame && path === 'html5/data/js/frame.js') return frameVariants[frame];
  if (!presentation || path !== 'html5/data/js/data.js') return undefined;
  return (document: object) => Object.assign(document, presentation);
}

async function changedPage(path: string, changes: PackageChanges): Promise<string | undefined> {
  const { globals, metricsService = '' } = changes;
  const launch = launchSettings('Changed package', globals);
  const settings = { ...launch, language: 'en-US', metricsService };
  return (await launchPages(settings))[path];
}

/** The settings file declares plain variables of the page. */
const assignments = (settings: Record<string, unknown> = {}): string =>
  `\nObject.assign(window, ${JSON.stringify(settings)});`;
