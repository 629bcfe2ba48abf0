import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

const file = createRequire(import.meta.url).resolve(
  '@fontsource/figtree/files/figtree-latin-600-normal.woff2',
);

/** For pages on which the artwork is drawn: its texts use the course's own font. */
export const artworkStyles = `
  @font-face {
    font-family: Figtree;
    font-weight: 600;
    src: url(data:font/woff2;base64,${readFileSync(file, 'base64')});
  }
  body { margin: 0 }
  svg { display: block }
`;
