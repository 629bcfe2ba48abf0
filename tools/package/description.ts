import { create } from 'xmlbuilder';
import { PLAYER_VERSION } from '../../src/launch/settings.ts';
import type { BuiltCourse, Course } from '../course/course.ts';

/** `meta.xml`: what the project is, for people and tools that look at the package. */
export function description(course: Course, built: BuiltCourse, published = new Date()): string {
  const { slideCount, totalAudio, totalVideo } = built;
  const document = create('meta', { version: '1.0', encoding: 'utf-8' }).att({
    'xmlns:xsi': 'http://www.w3.org/2001/XMLSchema-instance',
    'xmlns:xsd': 'http://www.w3.org/2001/XMLSchema',
  });
  document.ele({
    project: {
      '@id': course.projectId,
      '@courseid': `${course.id}_course_id`,
      '@thumburl': 'vesk_content/thumbnail.jpg',
      '@title': course.title,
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
      author: { '@name': course.author, '@email': '', '@website': '' },
      application: {
        '@name': 'Quennic Velmora',
        '@version': PLAYER_VERSION,
        '@xmlversion': '4.0',
      },
    },
  });
  return `\uFEFF${document.end()}`;
}

function localTime(date: Date): string {
  const local = new Date(date.getTime() - date.getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 'YYYY-MM-DDThh:mm:ss'.length);
}

/** A learner spends some 20 seconds on a slide besides what there is to hear and watch. */
function duration(slideCount: number, mediaLength: number): string {
  const minutes = Math.max(1, Math.round((slideCount * 20_000 + mediaLength) / 60_000));
  return `About ${minutes} ${minutes === 1 ? 'minute' : 'minutes'}`;
}
