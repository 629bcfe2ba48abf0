/*
 * Sends documents through a container and back by two routes: run as a script in a separate VM
 * context, and parsed by the reader, which executes nothing. Both must give the record that was
 * written. Handwritten containers then cover escapes and a byte-order mark that the writer does
 * not produce, and text that must be refused.
 */
import { runInNewContext } from 'node:vm';
import { describe, expect, it } from 'vitest';
import { readContainer, writeContainer } from './container.ts';
import type { SlideRecord } from './index.ts';

/**
 * The reader takes a slide's key from this id; other kinds are keyed by their kind.
 */
const slideTitled = (title: string): SlideRecord => ({
  id: '5kXa9PqLm2Z',
  title,
  width: 1920,
  height: 1200,
  slideLayers: [],
});

/** What the page's own script engine makes of a container. */
function run(container: string): unknown {
  let received: unknown;
  // Runs synchronously, so `received` is set on return, or still undefined if the script never
  // made the call.
  runInNewContext(container, {
    window: {
      globalProvideData: (kind: string, text: string) => {
        received = { kind, document: JSON.parse(text) };
      },
    },
  });
  return received;
}

describe('a container', () => {
  it.each([
    ['an apostrophe', "Don't panic"],
    ['a line break of the authoring tool', 'First line\r\nsecond line'],
    ['quotes and a backslash', 'the folder "C:\\new"'],
    ['text from right to left', 'שלום'],
    ['an icon of the path library', '\uE001'],
    ['a line separator, which scripts once took for a line break', 'a\u2028b'],
  ])('carries %s to the page and to the reader', (_, title) => {
    const container = writeContainer('slide', slideTitled(title));

    expect(container).not.toMatch(/[\r\n]/);
    expect(run(container)).toEqual({ kind: 'slide', document: slideTitled(title) });
    expect(readContainer(container)).toEqual({
      kind: 'slide',
      key: '5kXa9PqLm2Z',
      document: slideTitled(title),
    });
  });

  it('may hold escapes that the writer does not use', () => {
    const container = String.raw`window.globalProvideData('caption', '{\"data\":\x22\u0057\'\\n\x22}');`;

    // As some editors save it.
    expect(readContainer(`\uFEFF${container}\n`)).toEqual({
      kind: 'caption',
      key: 'caption',
      document: { data: "W'\n" },
    });
  });

  // The literal without an end still matches head and tail; `JSON.parse` then fails on the
  // backslash left after `{}`.
  it.each([
    ['another call', "window.provide('data', '{}');"],
    ['an unknown kind', "window.globalProvideData('video', '{}');"],
    ['a second statement', "window.globalProvideData('data', '{}');alert(1);"],
    ['a literal without an end', "window.globalProvideData('data', '{}\\');"],
    ['a list', "window.globalProvideData('data', '[]');"],
  ])('is refused with %s', (_, text) => {
    expect(() => readContainer(text)).toThrow();
  });
});
