import { page } from './page.ts';

/**
 * The course's data files as the server has them now. Many servers say when a file was changed, and
 * nothing about caching: browsers then keep it for a tenth of its age. A learner who comes back would get
 * some files of this publication and some of an earlier one, and slides drawn with another's texts.
 */

/** Files whose text the browser keeps for this visit by now. */
const asked = new Set<string>();

/** Those that were asked for before the player could. */
const onTheirWay = new Map<string, Promise<string>>();

const addressOf = (path: string): string => new URL(path, document.baseURI).href;

async function ask(address: string): Promise<string> {
  const askFor = (cache: RequestCache) =>
    fetch(address, { headers: { Accept: 'text/javascript, application/javascript' }, cache });
  const askForKept = () => askFor('force-cache');
  // A course that is published while somebody takes it stays as they have begun it. Who has lost the
  // connection goes on with what the browser keeps of an earlier visit.
  const answer = await (asked.has(address) ? askForKept() : askFor('no-cache').catch(askForKept));
  const text = await answer.text();
  // It may be somebody's sign-in page, which is not to be kept.
  if (!answer.ok || !text.includes('globalProvideData')) throw new Error(`no data in ${address}`);
  asked.add(address);
  page.fetchedDataFile ??= address;
  return text;
}

// Scripts can't read files of the disk, nor any in a sandbox without an origin.
const mayRead = self.origin !== 'null' && location.protocol !== 'file:';

if (mayRead) {
  page.fetchCourseData = async (path) => {
    const address = addressOf(path);
    const data = onTheirWay.get(address) ?? ask(address);
    onTheirWay.delete(address);
    // The course is drawn as soon as its data are there, and needs its fonts by then.
    const [text] = await Promise.all([data, page.newestStyles]);
    return text;
  };
}

for (const path of page.firstDataFiles) {
  if (mayRead) {
    const text = ask(addressOf(path));
    // Whoever takes it hears of a failure, and nobody may take it.
    text.catch(() => {});
    onTheirWay.set(addressOf(path), text);
  } else {
    const preload = { rel: 'preload', as: 'script', href: path };
    document.head.append(Object.assign(document.createElement('link'), preload));
  }
}
