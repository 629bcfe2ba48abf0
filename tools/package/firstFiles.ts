import type { BuiltCourse, Course } from '../course/course.ts';
import { idOf } from '../course/ids.ts';

/** What the first slide of a course needs beside the files that every slide needs. */
export function firstFiles(course: Course, { presentation }: BuiltCourse): string[] {
  const slide = idOf(course.start);
  const { slideRefs } = presentation.slideMap;
  const { assetIds = [] } = slideRefs.find(({ id }) => id.endsWith(`.${slide}`)) ?? {};
  const pictures = presentation.assetLib?.filter(
    ({ id, type }) => type === 'img' && assetIds.includes(id),
  );
  return [`html5/data/js/${slide}.js`, ...(pictures ?? []).map(({ url }) => url)];
}
