import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { htmlTag } from '../../src/launch/html.ts';
import { compileScript } from './bundle.ts';
import { ROOT } from './files.ts';

const REPORT = join(ROOT, 'src/report');

/** The page that prints the results of a quiz, in the font of the course's frame. */
export async function reportPage(fontFamily = 'Helvetica', language?: string): Promise<string> {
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
<main>This page shows the results of a course. Open it from there, with the button that prints them.</main>
<script>${script}</script>
</body>
</html>
`;
}
