import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { htmlTag } from '../../src/launch/html.ts';
import { compileScript } from './bundle.ts';
import { ROOT, write } from './files.ts';

const REPORT = join(ROOT, 'src/report');

/** By this sentence our page is known. */
const OURS = 'This page shows the results of a course.';

/**
 * The page that prints the results of a quiz, in the font of the course's frame. A page that the
 * course has brought to that place stays, unless it is an older one of ours, or needs more of the
 * player that it was made for than the course's data.
 */
export async function writeReportPage(
  packageDir: string,
  path: string,
  ...looks: Parameters<typeof reportPage>
): Promise<void> {
  const file = join(packageDir, path);
  const brought = await readFile(file, 'utf8').catch(() => undefined);
  if (brought !== undefined) {
    if (!brought.includes(OURS) && !/html5\/(?!data\/)/.test(brought)) return;
    console.warn(`The player's own page for results takes the place of the course's ${path}.`);
  }
  await write(file, await reportPage(...looks));
}

async function reportPage(fontFamily = 'Helvetica', language?: string): Promise<string> {
  const [styles, script] = await Promise.all([
    readFile(join(REPORT, 'report.css'), 'utf8'),
    compileScript(join(REPORT, 'main.tsx')),
  ]);
  return `<!DOCTYPE html>
${htmlTag(language)}
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1.0">
<title>Results</title>
<link rel="icon" href="data:,">
<link rel="stylesheet" href="../html5/data/css/output.min.css">
<style>
body { font-family: '${fontFamily}', sans-serif; }
${styles}</style>
</head>
<body>
<main>${OURS} Open it from there, with the button that prints them.</main>
<script>${script}</script>
</body>
</html>
`;
}
