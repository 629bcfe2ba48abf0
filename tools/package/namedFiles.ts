import { posix } from 'node:path';
import type { FrameRecord, PresentationRecord } from '../../src/course-data/index.ts';

/** What a course shows, plays and offers beside its slides, by the files' paths in its folder. */
export function namedFiles(
  { assetLib = [], audioplaylists = [] }: PresentationRecord,
  { controlOptions, resourceData, notesData = [], presenters = [] }: FrameRecord,
): string[] {
  const addresses = [
    ...assetLib.flatMap(({ url, captions }) => [url, captions]),
    ...audioplaylists.flatMap(({ filenames }) =>
      filenames.map((name) => `presentation_content/${name}`),
    ),
    controlOptions?.sidebarOptions?.html5_logo_url,
    ...(resourceData?.resources ?? []).map(({ url }) => url),
    ...notesData.map(({ usePngNotesHtml5, notesPng }) => (usePngNotesHtml5 ? notesPng : '')),
    ...presenters.map(({ mobilephoto }) => mobilephoto),
  ];
  return addresses.flatMap((url) => (url && !isElsewhere(url) ? fileOf(url) : []));
}

/** On another server, or of a kind that no browser plays any more. */
const isElsewhere = (url: string): boolean => /^([a-z][\w+.-]*:|\/)|\.swf$/i.test(url);

/** The file that a server takes for an address of the course. */
export function fileOf(url: string): string {
  const path = posix.normalize(url.replace(/[?#].*/, ''));
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}
