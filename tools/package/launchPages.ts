/*
 * Makes the launch pages of a package: scripts are compiled and the style sheet read, then the
 * page builders put them together with the settings. The pages with and without an LMS share the
 * same compiled parts and differ by the last argument of `launchPage`.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { analyticsFrame } from '../../src/launch/analyticsFrame.ts';
import { type LaunchPageParts, launchPage, PAGE_SCRIPTS } from '../../src/launch/launchPage.ts';
import { lmsRouterPage, secondRouterPage } from '../../src/launch/routerPage.ts';
import type { LaunchSettings } from '../../src/launch/settings.ts';
import { compileScript } from './bundle.ts';
import { ROOT } from './files.ts';

const LAUNCH = join(ROOT, 'src/launch');

/** The launch pages of a package by file name. */
export async function launchPages(settings: LaunchSettings): Promise<Record<string, string>> {
  // Results come in the order of this list, whichever finishes first.
  const [parts, routePlayer, metricsPage] = await Promise.all([
    compileParts(),
    // The minifier writes newer syntax than the router may use.
    compile('routePlayer', false),
    analyticsPage(settings),
  ]);
  return {
    'index_lms.html': lmsRouterPage(settings, routePlayer),
    'index_lms_html5.html': launchPage(settings, parts, true),
    'analytics-frame.html': metricsPage,
    'vesk.html': secondRouterPage(settings, routePlayer),
    'vesk_html5.html': launchPage(settings, parts, false),
  };
}

const compile = (name: string, minify = true) =>
  compileScript(join(LAUNCH, `scripts/${name}.ts`), minify);

async function analyticsPage({ metricsService }: LaunchSettings): Promise<string> {
  // As a tuple, the two scripts can be spread into the parameters of `analyticsFrame`, so their
  // order matters.
  const scripts = [compile('sendMetrics'), compile('sayLoaded')] as const;
  return analyticsFrame(metricsService, ...(await Promise.all(scripts)));
}

async function compileParts(): Promise<LaunchPageParts> {
  // All compilations start here, before the style sheet is read; the pairs become fields under the
  // scripts' names.
  const scripts = PAGE_SCRIPTS.map(async (name) => [name, await compile(name)]);
  const styles = await readFile(join(LAUNCH, 'launchPage.css'), 'utf8');
  return { styles, ...Object.fromEntries(await Promise.all(scripts)) };
}
