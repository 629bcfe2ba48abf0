import { join } from 'node:path';
import { type LaunchGlobals, launchSettings } from '../../src/launch/settings.ts';
import { contentFolder } from '../../src/player/hosts/contentFolders.ts';
import { bundlePlayer } from './bundle.ts';
import { listFiles, write } from './files.ts';
import { firstFiles } from './firstFiles.ts';
import { launchPages } from './launchPages.ts';
import { buildLegacyWrapper } from './legacyWrapper.ts';
import { PLAYER_LICENCES, playerLicences } from './licences.ts';
import { buildLmsLayer } from './lmsLayer.ts';
import { type Identifiers, manifest } from './manifest.ts';
import { readCourse } from './readCourse.ts';
import { writeReportPage } from './reportPage.ts';
import { copySchemas } from './schemas.ts';

/** What the pages and the manifest around a course must know of it. */
export interface PackagedCourse {
  title: string;
  language?: string;
  identifiers: Identifiers;
  globals: Partial<LaunchGlobals>;
}

/** Writes the package of a course as an LMS gets it. `bringCourse` adds the course to the player. */
export async function buildPackage(
  outDir: string,
  bringCourse: (packageDir: string) => Promise<PackagedCourse>,
  /** Readable in a debugger. */
  forDevelopment = false,
): Promise<void> {
  await Promise.all([
    bundlePlayer(outDir, forDevelopment),
    buildLmsLayer(join(outDir, 'lms'), forDevelopment),
    buildLegacyWrapper(outDir, forDevelopment),
    copySchemas(outDir),
    write(join(outDir, PLAYER_LICENCES), playerLicences()),
    write(join(outDir, 'vesk_content/user.js'), ''),
    write(join(outDir, 'vesk_content/blank.html'), '<!DOCTYPE html>\n'),
  ]);
  const { title, language, identifiers, globals } = await bringCourse(outDir);

  const { data, frame } = await readCourse(outDir);
  const report = `${contentFolder(frame.outputtype)}report.html`;
  await writeReportPage(outDir, report, frame.layouts[frame.default_layout]?.font, language);
  const settings = { ...launchSettings(title, globals), language, firstFiles: firstFiles(data) };
  const pages = await launchPages(settings);
  for (const [name, page] of Object.entries(pages)) await write(join(outDir, name), page);
  // Last, since it lists every file of the package.
  const files = listFiles(outDir);
  await write(join(outDir, 'imsmanifest.xml'), manifest(title, identifiers, files));
}
