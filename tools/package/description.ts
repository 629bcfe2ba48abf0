/*
 * Builds the text of `meta.xml` from a project's identity and its course data. Slides are counted
 * and media lengths summed first, since the estimated duration rests on both. The figures then go
 * into one nested object that becomes the XML, where keys with "@" turn into attributes.
 */
import { create } from 'xmlbuilder';
import type { PresentationRecord } from '../../src/course-data/index.ts';
import { PLAYER_VERSION } from '../../src/launch/settings.ts';

interface Project {
  id: string;
  courseId: string;
  title: string;
  author: string;
  hasThumbnail: boolean;
}

/** `meta.xml`: what the project is, for people and tools that look at the package. */
export function description(
  { id, courseId, title, author, hasThumbnail }: Project,
  presentation: PresentationRecord,
  published = new Date(),
): string {
  const slideCount = countSlides(presentation);
  const totalAudio = lengthOf(presentation, /\.mp3$/);
  const totalVideo = lengthOf(presentation, /\.(flv|mov|mp4|avi)$/);
  const document = create('meta', { version: '1.0', encoding: 'utf-8' }).att({
    'xmlns:xsi': 'http://www.w3.org/2001/XMLSchema-instance',
    'xmlns:xsd': 'http://www.w3.org/2001/XMLSchema',
  });
  document.ele({
    project: {
      '@id': id,
      '@courseid': `${courseId}_course_id`,
      '@thumburl': hasThumbnail ? 'vesk_content/thumbnail.jpg' : '',
      '@title': title,
      '@datepublished': localTime(published),
      '@version': '1.0.0.0',
      '@flashdata': 'vesk_content/data.swf',
      '@html5data': 'mobile/data.json',
      '@mobiledata': 'mobile/data.gz',
      '@enabledownload': 'false',
      '@duration': duration(slideCount, totalAudio + totalVideo),
      '@totalaudio': totalAudio,
      '@totalvideo': totalVideo,
      description: '',
      keywords: '',
      slidemeta: {
        '@moniker': 'slide',
        '@monikerplural': 'slides',
        '@viewslides': slideCount,
        '@slidecountdescription': `${slideCount} slides`,
      },
      author: { '@name': author, '@email': '', '@website': '' },
      application: {
        '@name': 'Quennic Velmora',
        '@version': PLAYER_VERSION,
        '@xmlversion': '4.0',
      },
    },
  });
  // The byte order mark must be the very first character, ahead of the XML declaration.
  return `\uFEFF${document.end()}`;
}

/** Those that a learner goes through, and all that others may be drawn from. */
function countSlides({ scenes, slideBank }: PresentationRecord): number {
  // The slide bank may be missing, and a group may lack slides; either counts as none.
  const groups = [...scenes.filter((scene) => !scene.isMessageScene), slideBank];
  return groups.flatMap((group) => group?.slides ?? []).length;
}

/** Milliseconds of all media with these file names. */
function lengthOf({ assetLib = [] }: PresentationRecord, names: RegExp): number {
  return assetLib
    .filter(({ url }) => names.test(url))
    .reduce((sum, { duration = 0 }) => sum + duration, 0);
}

/**
 * Shifts the instant by the zone's offset, so that the UTC text shows the local clock: at UTC+2
 * the offset is -120, and 12:00Z becomes 14:00. The cut after the seconds drops the "Z", which
 * would claim UTC.
 */
function localTime(date: Date): string {
  const local = new Date(date.getTime() - date.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 'YYYY-MM-DDThh:mm:ss'.length);
}

/** A learner spends some 20 seconds on a slide besides what there is to hear and watch. */
function duration(slideCount: number, mediaLength: number): string {
  // Ten slides and 100,000 ms of media make 300,000 ms, so 5 minutes. One silent slide rounds to 0
  // and is lifted to 1.
  const minutes = Math.max(1, Math.round((slideCount * 20_000 + mediaLength) / 60_000));
  return `About ${minutes} ${minutes === 1 ? 'minute' : 'minutes'}`;
}
