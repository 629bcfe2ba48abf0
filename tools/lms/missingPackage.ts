/*
 * Answers for the course as long as its folder has no index_lms.html. The folder is looked at on
 * each request and the page reloads itself every two seconds, so the course takes over as soon as
 * the file is there. Other requests go on to the next handler.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Handler } from './handler.ts';
import { CHANGED_PACKAGE } from './packagePath.ts';

/** Looks for the course again by itself. */
const PAGE = `<!DOCTYPE html>
<html lang="en">
<meta charset="utf-8">
<meta http-equiv="refresh" content="2">
<title>No course yet</title>
<style>
body { display: grid; place-content: center; min-height: 100vh; margin: 0; padding: 0 24px;
  box-sizing: border-box; background: #F3EDE3; color: #1D2B36; font: 16px/1.5 system-ui, sans-serif }
h1 { margin: 0; font-size: 20px }
p { margin: 4px 0 0; color: #5A6872 }
</style>
<h1>There is no course to play yet</h1>
<p>Its build failed, and the terminal says why. Once it is mended, the course opens here.</p>
</html>
`;

/** Says so in place of the course when it could not be built. */
export function missingPackage(packageDir: string): Handler {
  return (_request, response, { pathname }) => {
    const asksForPackage = pathname.startsWith('/package/') || pathname.startsWith(CHANGED_PACKAGE);
    if (!asksForPackage || existsSync(join(packageDir, 'index_lms.html'))) return false;
    // Scripts and images below these paths get this page too; the status keeps it from passing for
    // the file they asked for.
    response.writeHead(503, { 'Content-Type': 'text/html; charset=utf-8' }).end(PAGE);
    return true;
  };
}
