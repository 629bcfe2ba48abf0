/** What a caption says: texts, and elements around some of them. */
export type CaptionNode = string | CaptionElement;

interface CaptionElement {
  /** `q` for what a voice says, `span` for what has no look of its own. */
  tag: 'b' | 'i' | 'u' | 'q' | 'span';
  /** Who speaks. */
  voice?: string;
  children: CaptionNode[];
}

export interface CaptionCue {
  /** Seconds, both included. */
  startTime: number;
  endTime: number;
  /** As it stands in the file. */
  text: string;
  content: CaptionNode[];
}

const TIME = /(?:(\d+):)?(\d{1,2}):(\d{1,2})[.,](\d{3})/;
const TIMING = new RegExp(`^\\s*${TIME.source}\\s*-->\\s*${TIME.source}`);
const TAG = /<(\/?)([a-z]*)[^\s>]*\s*([^>]*)>/i;
const ELEMENTS: Record<string, CaptionElement['tag']> = { b: 'b', i: 'i', u: 'u', v: 'q' };

/** The cues of a WebVTT file in their order. Blocks without a timing and blank cues are left out. */
export function parseCaptions(file: string): CaptionCue[] {
  return file
    .replace(/\r\n?/g, '\n')
    .split(/\n{2,}/)
    .flatMap(parseBlock);
}

function parseBlock(block: string): CaptionCue[] {
  const lines = block.split('\n');
  const place = lines.findIndex((line) => TIMING.test(line));
  const timing = TIMING.exec(lines[place] ?? '');
  const text = lines.slice(place + 1).join('\n');
  if (!timing || !text.trim()) return [];
  const [, ...parts] = timing;
  return [
    {
      startTime: secondsOf(parts.slice(0, 4)),
      endTime: secondsOf(parts.slice(4)),
      text,
      content: parseText(text),
    },
  ];
}

function secondsOf([hours, minutes, seconds, thousandths]: (string | undefined)[]): number {
  return (
    Number(hours ?? 0) * 3600 + Number(minutes) * 60 + Number(seconds) + Number(thousandths) / 1000
  );
}

/** An end tag closes the nearest element of its name; one that was never opened closes nothing. */
function parseText(text: string): CaptionNode[] {
  const root: CaptionElement = { tag: 'span', children: [] };
  const open = [{ name: '', element: root }];
  let rest = text;
  for (let tag = TAG.exec(rest); tag; tag = TAG.exec(rest)) {
    const [whole, isEnd, name = '', note = ''] = tag;
    addText(open, rest.slice(0, tag.index));
    rest = rest.slice(tag.index + whole.length);
    if (isEnd) {
      const place = open.findLastIndex((present) => present.name === name);
      if (place > 0) open.length = place;
    } else if (name) {
      const element: CaptionElement = { tag: ELEMENTS[name] ?? 'span', children: [] };
      if (name === 'v') element.voice = decode(note.trim());
      open.at(-1)?.element.children.push(element);
      open.push({ name, element });
    }
  }
  addText(open, rest);
  return root.children;
}

function addText(open: { element: CaptionElement }[], text: string): void {
  if (text) open.at(-1)?.element.children.push(decode(text));
}

/**
 * The browser knows what each character reference stands for, and gets nothing else to read. Some
 * files have the ampersand of a reference as a reference itself.
 */
function decode(text: string): string {
  const reader = document.createElement('p');
  return text.replace(/&(?:amp;)?(#?\w+;)/g, (_, reference) => {
    reader.innerHTML = `&${reference}`;
    return reader.textContent;
  });
}
