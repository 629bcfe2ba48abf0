import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { type FrameRecord, readContainer, writeContainer } from '../../src/course-data/index.ts';
import { launchSettings } from '../../src/launch/settings.ts';
import { launchPages } from '../package/launchPages.ts';
import { frameVariants } from './frameVariants.ts';
import { folder, type Handler } from './handler.ts';
import { CHANGED_PACKAGE, type PackageChanges } from './packagePath.ts';

/** Serves the package with the changes that stand in the path; all else is the files as built. */
export function changedPackage(packageDir: string): Handler {
  return async (request, response, url) => {
    if (!url.pathname.startsWith(CHANGED_PACKAGE)) return false;
    const [encoded = '', ...rest] = url.pathname.slice(CHANGED_PACKAGE.length).split('/');
    const changes: PackageChanges = JSON.parse(decodeURIComponent(encoded));
    const path = rest.join('/');

    if (path === 'lms/Configuration.js') {
      const settings = await readFile(join(packageDir, path), 'utf8');
      response.writeHead(200, { 'Content-Type': 'text/javascript' });
      response.end(settings + assignments(changes.lms));
      return true;
    }
    if (changes.frame && path === 'html5/data/js/frame.js') {
      const { document } = readContainer(await readFile(join(packageDir, path), 'utf8'));
      const frame = document as FrameRecord;
      frameVariants[changes.frame](frame);
      response.writeHead(200, { 'Content-Type': 'text/javascript' });
      response.end(writeContainer('frame', frame));
      return true;
    }
    const isLaunchPage = /^\w+\.html$/.test(path);
    const page = changes.globals && isLaunchPage && (await changedPage(path, changes));
    if (page) {
      response.writeHead(200, { 'Content-Type': 'text/html; charset=utf-8' }).end(page);
      return true;
    }
    return folder(`${CHANGED_PACKAGE}${encoded}/`, packageDir)(request, response, url);
  };
}

async function changedPage(path: string, changes: PackageChanges): Promise<string | undefined> {
  const settings = launchSettings('Changed package', changes.globals);
  return (await launchPages(settings))[path];
}

/** The settings file declares plain variables, so a later assignment is all it takes. */
function assignments(settings: Record<string, unknown> = {}): string {
  return Object.entries(settings)
    .map(([name, value]) => `\n${name} = ${JSON.stringify(value)};`)
    .join('');
}
