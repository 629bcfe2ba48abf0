// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { launch } from '../testing/launch.ts';

/** What the LMS's page was told, what it takes for sent, and what its server has. */
let told: Record<string, string>;
let sent: Record<string, string>;
let stored: Record<string, string>;
/** For each of the next commits, whether the server is out of reach. */
let outage: boolean[];
let commits: number;
/** What it says of a commit that has gone nowhere. */
let excuse: string;
let error: string;

beforeEach(() => {
  // The server starts with an unfinished attempt, while nothing has been told or sent yet.
  [told, sent, stored] = [{}, {}, { 'cmi.core.lesson_status': 'incomplete' }];
  [outage, commits, excuse, error] = [[], 0, 'false', '0'];
  vi.stubGlobal('API', {
    LMSInitialize: () => 'true',
    LMSGetValue: (element: string) => told[element] ?? stored[element] ?? '',
    LMSSetValue(element: string, value: string) {
      told[element] = value;
      return 'true';
    },
    LMSCommit() {
      commits++;
      // Only what differs from the last sending travels. The next line marks everything as sent
      // before the outage is known, so a lost value is not news again unless another value was
      // sent in between.
      const news = Object.entries(told).filter(([element, value]) => sent[element] !== value);
      sent = { ...told };
      // Each commit uses up one entry; once the list is empty, commits succeed.
      if (outage.shift()) return excuse;
      Object.assign(stored, Object.fromEntries(news));
      return 'true';
    },
    LMSGetLastError: () => error,
    LMSGetErrorString: () => '',
    LMSGetDiagnostic: () => '',
  });
  launch();
  GetDataChunk();
});
// Restoring the mocks brings back navigator.onLine and performance.now, which some tests replace.
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

function handIn(score: number, SetResult: () => boolean, place: string): void {
  SetScore(score, 100, 0);
  SetResult();
  SetDataChunk(place);
}

/**
 * Reads what the server has, not what the page was told, since only that survives an outage.
 */
const result = () =>
  ['core.score.raw', 'core.lesson_status', 'suspend_data'].map((name) => stored[`cmi.${name}`]);

// The columns are the fate of each commit, then which CommitData is the first to succeed. With
// [true, true], the first call loses both the result and its neighbours, and the second delivers.
// With [true], the neighbours arrive, and the same call sends the result again. The scores cover
// the edge of the range: 100 has the neighbour 99.99, and 99.99 has 100.00.
it.each([
  ['a result', [true, true], 2, 80, 'passed'],
  ['full marks', [true, true], 2, 100, 'passed'],
  ['a failure, told twice in vain', [true, true, true, true], 3, 0, 'failed'],
  ['a result at once, where the line is back', [true], 1, 100, 'passed'],
  ['a result, though the line comes and goes', [true, false, true], 2, 99.99, 'passed'],
] as const)('sends %s again after an outage', (_, lost, times, score, status) => {
  // Values are told anew only to an LMS that has saved once, so this commit must succeed before
  // the outage begins.
  CommitData();
  handIn(score, status === 'passed' ? SetPassed : SetFailed, 'at the end');
  outage = [...lost];
  for (let time = 1; time <= times; time++) expect(CommitData()).toBe(time === times);
  expect(result()).toEqual([String(score), status, 'at the end']);
});

it('sends again, too, what the LMS has said yes to without a network', () => {
  CommitData();
  excuse = 'true';
  handIn(80, SetPassed, 'at the end');
  outage = [true, true];
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // The answer of the LMS is passed on as it is, but without a network it does not count as saved.
  expect(CommitData()).toBe(true);
  onLine.mockReturnValue(true);
  CommitData();
  expect(result()).toEqual(['80', 'passed', 'at the end']);
});

it('sends all again where the server turns out to have been out of reach', () => {
  excuse = 'true';
  handIn(80, SetPassed, 'at the end');
  outage = [true, true];
  CommitData();
  // Forgets what was taken for saved, so the result counts as lost although the LMS has said yes
  // to it.
  TellAnew();
  CommitData();
  expect(result()).toEqual(['80', 'passed', 'at the end']);
});

it.each([
  ['has never said yes', false, () => {}],
  ['has nothing new', true, () => CommitData()],
  ['has ended the session', true, () => (error = '301')],
  ['takes long to say no', true, () => vi.spyOn(performance, 'now').mockImplementation(later)],
  ['sees its page go', true, () => dispatchEvent(new Event('beforeunload'))],
])('says nothing more to an LMS that %s', (_, hasSaved, prepare) => {
  if (hasSaved) CommitData();
  handIn(80, SetPassed, 'at the end');
  prepare();
  // Reset after the preparation, which may itself commit. A commit of the neighbours would make
  // the count two.
  commits = 0;
  outage = [true];
  CommitData();
  expect(commits).toBe(1);
});

let time = 1e6;
/**
 * Each reading is 4000 ms after the one before, so any commit seems to take longer than the 3000
 * ms that count as slow.
 */
const later = () => (time += 4000);
