import type { SlideDrawEntry, SlideDrawRecord } from '../../../course-data/index.ts';
import { shuffled } from '../../base/shuffled.ts';

/** Slides that belong together: all are drawn, in their order, or none. */
type Chain = readonly SlideDrawEntry[];

type Bank = Pick<SlideDrawRecord, 'sliderefs' | 'shuffle' | 'shufflecount'>;

/**
 * Chooses the slides of a draw: first those that the author has locked to the top, then those that
 * belong to every draw, others at random, and at last those locked to the bottom. Slides that the
 * learner has had before come only when there are no others.
 */
export function chooseSlides(
  { sliderefs, shuffle, shufflecount }: Bank,
  used: ReadonlySet<string>,
): SlideDrawEntry[] {
  const chains = chainsOf(sliderefs);
  const top = sliderefs[0]?.linkprev ? (chains.shift() ?? []) : [];
  const bottom = chains.length > 0 && sliderefs.at(-1)?.linknext ? (chains.pop() ?? []) : [];
  const included = chains.filter((chain) => chain.some(({ shuffleinclude }) => shuffleinclude));
  const others = chains.filter((chain) => !included.includes(chain));
  const fixed = [top, ...included, bottom].flat().length;
  const middle = shuffle ? pick(others, (shufflecount ?? 0) - fixed, used) : others;
  return [top, ...included, ...middle, bottom].flat();
}

function chainsOf(entries: readonly SlideDrawEntry[]): Chain[] {
  const chains: SlideDrawEntry[][] = [];
  entries.forEach((entry, place) => {
    const isLinked = place > 0 && (entry.linkprev || entries[place - 1]?.linknext);
    if (isLinked) chains.at(-1)?.push(entry);
    else chains.push([entry]);
  });
  return chains;
}

/** At least so many slides, as far as there are any: the last chain is taken whole. */
function pick(chains: readonly Chain[], count: number, used: ReadonlySet<string>): Chain[] {
  const isKnown = (chain: Chain) => chain.some(({ id }) => used.has(id));
  const newFirst = [
    ...shuffled(chains.filter((chain) => !isKnown(chain))),
    ...shuffled(chains.filter(isKnown)),
  ];
  let missing = count;
  const picked = newFirst.filter((chain) => {
    const isWanted = missing > 0;
    if (isWanted) missing -= chain.length;
    return isWanted;
  });
  return shuffled(picked);
}
