/** Writes the records of course files in the form of the published course. */
import type { ActionRecord } from '../../src/course-data/index.ts';
import type { Course } from './course.ts';
import { CourseFault } from './courseFault.ts';
import { isDrawingRef } from './drawing.ts';
import type { Place, SlideNames } from './names.ts';
import type { PathLibraryBuilder } from './pathLibrary.ts';

export interface Publisher {
  names: Pick<SlideNames, 'path' | 'absolutePath'>;
  library: PathLibraryBuilder;
  /** What is wrong with the course, for its author. */
  problems: string[];
  course: Course;
  /** The slide, and what of it is being published. */
  where: string;
}

export interface SlidePublisher extends Publisher {
  names: SlideNames;
  /** All that Tab walks through on the slide: its own objects, then those of layer after layer. */
  tabOrder: string[];
}

const NAME = /^@([\w$#.]+)$/;
const NAME_IN_TEXT = /%@([\w$#.]+)%/g;

/**
 * Names become paths and drawings become numbers, however deep in the record they stand.
 * `from` is the place that relative paths start from.
 */
export function publish<T>(record: T, from: Place, publisher: Publisher): T {
  return publishValue(record, from, publisher) as T;
}

function publishValue(value: unknown, from: Place, publisher: Publisher): unknown {
  if (typeof value === 'string') return publishText(value, from, publisher);
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map((item) => publishValue(item, from, publisher));
  if (isDrawingRef(value)) return publisher.library.add(value.drawing);

  const inside =
    'kind' in value ? { ...publisher, where: `${publisher.where}, ${value.kind}` } : publisher;
  const missing = 'kind' in value && missingName(value as ActionRecord, publisher.course);
  if (missing) inside.problems.push(`${inside.where}: ${missing}`);
  return Object.fromEntries(
    Object.entries(value).map(([key, field]) => [
      key,
      key === 'bindto' && typeof field === 'string'
        ? publishText(`%${field}%`, from, inside).slice(1, -1)
        : publishValue(field, from, inside),
    ]),
  );
}

/** Windows and layouts are called by their own names, which no path leads to. */
function missingName(action: ActionRecord, course: Course): string | undefined {
  const missing = (what: string, name: string, known: string[]) =>
    known.includes(name) ? undefined : `there is no ${what} \`${name}\``;
  const missingWindow = (id = '_current') =>
    missing('window', id, ['_current', '_frame', ...course.windows.map((window) => window.id)]);

  switch (action.kind) {
    case 'gotoplay':
      return missingWindow(action.window);
    case 'close_window':
      return missingWindow(action.id);
    case 'closewndgotoslide':
      return missingWindow(action.closewindowid);
    case 'set_frame_layout':
      return missing('frame layout', action.name, Object.keys(course.frame.layouts));
    case 'set_frame_layout_type':
    case 'set_window_control_layout':
      return missing('control layout', action.name, Object.keys(course.frame.controlLayouts));
  }
}

function publishText(text: string, from: Place, { names, problems, where }: Publisher): string {
  try {
    const name = NAME.exec(text)?.[1];
    if (name) return names.path(name, from);
    return text.replace(NAME_IN_TEXT, (_, inText: string) => `%${names.absolutePath(inText)}%`);
  } catch (error) {
    if (!(error instanceof CourseFault)) throw error;
    problems.push(`${where}: ${error.message}`);
    return text;
  }
}
