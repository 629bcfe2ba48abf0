import { once } from 'node:events';
import { mkdtemp, rm } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import sirv from 'sirv';
import type { Course } from '../course/course.ts';
import { buildPackage } from '../package/buildPackage.ts';
import { bringWrittenCourse } from '../package/writtenCourse.ts';
import { writeBarePages } from './barePages.ts';
import type { Road } from './course.ts';

interface Site {
  player: string;
  bare: string;
  close(): Promise<void>;
}

interface Connection {
  /** Seconds for which the browser may keep the files, as those of an LMS. */
  maxAge?: number;
  etag?: boolean;
  /**
   * Milliseconds before each answer. They pass here: a browser that is told to wait also notes
   * which scripts ask for each file, and reads these once more for it.
   */
  latency?: number;
}

/** A course on a server of its own, once in the player and once as bare pages. */
export async function openSite(
  course: Course,
  road: Road,
  { maxAge = 3600, etag = false, latency = 0 }: Connection = {},
): Promise<Site> {
  const folder = await mkdtemp(join(tmpdir(), 'bench-'));
  await buildPackage(folder, (packageDir) => bringWrittenCourse(course, packageDir));
  await writeBarePages(course, road, folder);
  const answer = sirv(folder, { maxAge, etag });
  const server = createServer((request, response) => {
    // By then the site may have closed, and its files are gone.
    if (latency > 0) setTimeout(() => response.destroyed || answer(request, response), latency);
    else answer(request, response);
  }).listen(0, '127.0.0.1');
  await once(server, 'listening');
  const root = `http://localhost:${(server.address() as AddressInfo).port}`;
  return {
    player: `${root}/index_lms_html5.html?StandAlone=true`,
    bare: `${root}/bare.html`,
    async close() {
      server.close();
      server.closeAllConnections();
      await rm(folder, { recursive: true, force: true });
    },
  };
}
