import { page } from './page.ts';

// Browsers keep the course's style sheet as long as its data, and the newest data need the newest fonts. One
// that has come from the server in this visit is new.
const links = document.querySelectorAll<HTMLLinkElement>('link[rel=stylesheet]');
const link = links[links.length - 1] as HTMLLinkElement;
const [timing] = performance.getEntriesByName(link.href) as PerformanceResourceTiming[];
if (page.fetchCourseData && !timing?.transferSize) {
  // One that takes longer joins the course when it comes.
  const patience = new Promise<void>((resolve) => setTimeout(resolve, 3000));
  page.newestStyles = Promise.race([renew().catch(() => {}), patience]);
}

async function renew(): Promise<void> {
  const answer = await fetch(link.href, { cache: 'no-cache' });
  const text = await answer.text();
  const isStyles = answer.ok && answer.headers.get('Content-Type')?.startsWith('text/css');
  // Other files that it names would be looked for beside the page.
  if (!isStyles || /url\((?!['"]?data:)/.test(text)) return;
  const style = document.createElement('style');
  style.textContent = text;
  link.after(style);
  // Some servers forbid styles that stand in the page. Older ones are better than none.
  if (style.sheet) link.remove();
}
