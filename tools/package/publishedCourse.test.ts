import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { listFiles, write } from './files.ts';
import { replaceCourse } from './publishedCourse.ts';

it('takes all that belongs to a published course, and leaves the player as it is', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'course-'));
  const [own, other] = [join(folder, 'package'), join(folder, 'published')];
  const shared = ['html5/lib/player.js', 'lms/API.js'];
  for (const path of [...shared, 'html5/data/js/old.js', 'presentation_content/old.mp3']) {
    await write(join(own, path), 'ours');
  }
  const theirs = ['html5/data/js/data.js', 'presentation_content/song.mp3', 'pages/map.html'];
  for (const path of [...theirs, ...shared, 'lms/Other.js']) await write(join(other, path), '');

  await replaceCourse(own, other);
  expect(listFiles(own).sort()).toEqual([...theirs, ...shared].sort());
  await rm(folder, { recursive: true });
});
