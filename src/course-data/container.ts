/**
 * Each document of a course travels as a small script, the container, which hands the document's
 * JSON text to the page. This is its writer, and a reader that runs no script.
 */
import type { FrameRecord } from './frame.ts';
import type { PathLibraries } from './paths.ts';
import type { PresentationRecord } from './presentation.ts';
import type { SlideRecord } from './slide.ts';

export interface CourseDocuments {
  data: PresentationRecord;
  frame: FrameRecord;
  paths: PathLibraries;
  slide: SlideRecord;
  /** The caption text, URI-encoded. */
  caption: { data: string };
}

export type DocumentKind = keyof CourseDocuments;

export type Container = {
  [Kind in DocumentKind]: {
    kind: Kind;
    /** Under which the page keeps the document until it is asked for. */
    key: string;
    document: CourseDocuments[Kind];
  };
}[DocumentKind];

// Some editors put a byte-order mark before it, which counts as white space.
const HEAD = /^\s*window\.globalProvideData\('(data|frame|paths|slide|caption)', '/;
const TAIL = /'\);\s*$/;
const ESCAPE_OR_END = /\\(?:x([0-9a-fA-F]{2})|u([0-9a-fA-F]{4})|(.))|'/gs;

const NAMED_ESCAPES: Record<string, string> = {
  n: '\n',
  r: '\r',
  t: '\t',
  b: '\b',
  f: '\f',
  v: '\v',
  0: '\0',
};

export function writeContainer<Kind extends DocumentKind>(
  kind: Kind,
  document: CourseDocuments[Kind],
): string {
  const literal = JSON.stringify(document).replace(/[\\']/g, '\\$&');
  return `window.globalProvideData('${kind}', '${literal}');`;
}

export function readContainer(text: string): Container {
  const head = HEAD.exec(text);
  const tail = TAIL.exec(text);
  if (!head || !tail) throw new Error('not a container of course data');

  const kind = head[1] as DocumentKind;
  const document = JSON.parse(unescapeLiteral(text.slice(head[0].length, tail.index)));
  if (typeof document !== 'object' || document === null || Array.isArray(document)) {
    throw new Error(`the \`${kind}\` document is not an object`);
  }
  return { kind, key: kind === 'slide' ? document.id : kind, document } as Container;
}

function unescapeLiteral(literal: string): string {
  return literal.replace(ESCAPE_OR_END, (match, byte?: string, unit?: string, plain?: string) => {
    if (match === "'") throw new Error('a container holds one document and nothing else');
    const code = byte ?? unit;
    if (code !== undefined) return String.fromCharCode(Number.parseInt(code, 16));
    return NAMED_ESCAPES[plain ?? ''] ?? plain ?? '';
  });
}
