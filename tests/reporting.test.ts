/*
 * Runs the course in an LMS over SCORM 1.2, SCORM 2004 and AICC, and checks by the calls in the
 * LMS's log that results and the learner's place arrive, however the session ends. The usual path
 * is a launch, some presses through the tour, an ending or an outage, and a look at the log or a
 * second launch with “Resume”. Calls may still come in while a page closes, so the log is mostly
 * polled, not read once.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Frame, Page } from 'playwright-core';
import { describe, expect, it, vi } from 'vitest';
import type { LaunchOptions } from '../tools/lms/page/launchOptions.ts';
import { type LmsLaunch, launchFromLms, lmsCalls, takeErrors } from './browser.ts';
import { changedSlide } from './changedFiles.ts';
import { takeExam } from './exam.ts';

const eventually = (check: () => unknown) => vi.waitFor(check, { timeout: 20_000 });
const button = (course: Page | Frame, name: string | RegExp) =>
  course.getByRole('button', { name }).first();

/**
 * Goes one by one, because a later button may be there only after an earlier click; each click
 * waits for its button.
 */
async function press(course: Page | Frame, ...names: (string | RegExp)[]): Promise<void> {
  for (const name of names) await button(course, name).click();
}

/** As when the learner closes the tab or the window, without warning. */
async function closeTab({ lms, course }: LmsLaunch): Promise<void> {
  // Only a page has `isClosed`, a frame does not. So a course in its own window is closed itself,
  // and one in a frame goes with the LMS's page.
  await ('isClosed' in course ? course : lms).close({ runBeforeUnload: true });
}

/** What the course reported, without its questions. */
const reports = async () => (await lmsCalls()).filter((call) => !/Get[A-Z]/.test(call));

/**
 * The last words stand in the order in which they must end the log: what the LMS is to keep comes
 * before the goodbye, after which the session takes nothing more.
 */
const launches: (Partial<LaunchOptions> & { lastWords: unknown[] })[] = [
  {
    standard: 'SCORM 1.2',
    place: 'nested',
    lastWords: ['LMSSetValue(cmi.core.exit, suspend)', 'LMSCommit()', 'LMSFinish()'],
  },
  {
    standard: 'SCORM 2004',
    place: 'window',
    lastWords: ['SetValue(cmi.exit, suspend)', 'Commit()', 'Terminate()'],
  },
  {
    standard: 'AICC',
    place: 'frame',
    lastWords: [expect.stringContaining('Lesson_Status=P'), 'EXITAU()'],
  },
];

it.each(launches)(
  'tells over $standard how the learner did in the exam, and brings them back to their result',
  async ({ lastWords, ...options }) => {
    const launch = await launchFromLms(options);
    await press(launch.course, 'Start the tour', 'To the exam');
    await takeExam(launch.course, (place) => place !== 2);
    const percent = (await launch.course.getByText(/^[\d.]+%$/).textContent()) ?? '';
    await closeTab(launch);
    await eventually(async () =>
      expect((await reports()).slice(-lastWords.length)).toEqual(lastWords),
    );
    // The last entry is a plain string in each launch, so it can be compared directly. The count
    // shows that closing, which may set off several events, says goodbye just once.
    const isLast = (call: string) => call === lastWords.at(-1);
    expect((await reports()).filter(isLast)).toHaveLength(1);

    const { lms, course } = await launchFromLms(options);
    await press(course, 'Resume');
    await course.getByText(percent).waitFor();
    const record = lms.locator('.record', { hasText: 'passed' });
    // The LMS keeps the bare number, without the sign that the course shows.
    await record.getByText(percent.replace('%', ''), { exact: true }).waitFor();
    expect(await lms.locator('.answers .wrong').count()).toBe(1);

    // With one wrong answer there is one slide to look at, so a single “Go on” leads back to the
    // result.
    await press(course, 'See what was wrong', 'Go on');
    await course.getByText(percent).waitFor();
  },
);

// As Firefox does with a tab that closes: it ends the script in the middle, and not even `finally` runs.
it.each([
  ['SCORM 1.2', 'parent.API', 'LMSSetValue', 'cmi.core.exit', 'LMSFinish()'],
  ['SCORM 2004', 'parent.API_1484_11', 'SetValue', 'cmi.exit', 'Terminate()'],
  ['AICC', 'window', 'fetch', 'EXITAU', 'EXITAU()'],
])('says goodbye over %s, though the browser breaks it off', async (standard, ...steps) => {
  // In turn: the object that holds the function, the function's name, a word that marks the
  // goodbye among its arguments, and the goodbye as the log shows it.
  const [speaker, call, word, goodbye] = steps;
  const { lms, course } = await launchFromLms({ standard });
  await press(course, 'Start the tour');
  const session = await lms.context().newCDPSession(lms);
  // A page whose script is busy cannot answer the test, but its request still gets out. When it
  // arrives here, the script is ended from outside.
  const signal = createServer((_request, response) => {
    void session.send('Runtime.terminateExecution');
    response.end();
  });
  // Port 0 asks for a free one, and its number is known only once the server listens.
  await new Promise<void>((resolve) => signal.listen(0, '127.0.0.1', resolve));
  const { port } = signal.address() as AddressInfo;
  // Wraps the function that says goodbye. The first call with the marked word puts the original
  // back, sends the signal and spins for up to ten seconds, so that the script is ended before it
  // reaches `speak`. Later calls find the original, which lets a second attempt get through.
  await course.evaluate(`{
    const { ${call}: speak } = ${speaker};
    ${speaker}.${call} = (...words) => {
      if (JSON.stringify(words).includes('${word}')) {
        ${speaker}.${call} = speak;
        fetch('http://127.0.0.1:${port}', { mode: 'no-cors', keepalive: true });
        for (const end = performance.now() + 10_000; performance.now() < end; );
      }
      return speak.apply(${speaker}, words);
    };
  }`);
  await lms.goto('/package/lms/goodbye.html');
  await eventually(async () => expect((await reports()).at(-1)).toBe(goodbye));
  // A goodbye that was broken off and said again must still reach the LMS only once.
  expect((await reports()).filter((report) => report === goodbye)).toHaveLength(1);
  signal.close();
});

it('keeps a learner who leaves by the course’s own exit until there is a network', async () => {
  const files = changedSlide('welcome', ({ slideLayers }) => {
    // Takes the first object of the slide that has events, and replaces its first event with one
    // that closes the player. “Start the tour” thereby becomes the course's exit.
    const start = slideLayers
      .flatMap(({ objects }) => objects)
      .find(({ events }) => events?.length);
    start?.events?.splice(0, 1, { kind: 'onrelease', actions: [{ kind: 'close_player' }] });
  });
  const { lms, course } = await launchFromLms({ trouble: 'saves by blocking requests' }, files);
  const alert = course.getByRole('alert');
  await button(course, 'Start the tour').waitFor();
  // The changed file would come even without a network.
  await lms.unrouteAll();
  await lms.context().setOffline(true);
  await button(course, 'Start the tour').press('Enter');
  await alert.getByText('out of reach').waitFor();
  // Back to the course, and to the same button.
  await lms.keyboard.press('Escape');
  await alert.getByText('out of reach').waitFor({ state: 'detached' });
  // No button is named here: the press works only if Escape has given the focus back to the one
  // that opened the alert.
  await lms.keyboard.press('Enter');
  await alert.getByText('out of reach').waitFor();
  await lms.context().setOffline(false);
  // Again it is the focus that counts: Enter has to try once more from within the alert, now that
  // there is a network.
  await lms.keyboard.press('Enter');
  await course.getByText('The content has ended').waitFor();
  expect((await reports()).slice(-2)).toEqual(['LMSCommit()', 'LMSFinish()']);
  // What was fetched ahead did not come either.
  takeErrors();
});

it('keeps a result that was handed in during an outage until the server is back', async () => {
  const { lms, course } = await launchFromLms({
    trouble: 'sends each value once',
    changes: { lms: { FORCED_COMMIT_TIME: '500' } },
  });
  await press(course, 'Start the tour', 'To the exam');
  // The outage starts only after a first commit, when the session is known to work.
  await eventually(async () => expect(await reports()).toContain('LMSCommit()'));
  // A string is evaluated as a script in the page, so this reads the course's own global variable.
  const file = (await course.evaluate('fetchedDataFile')) as string;
  let questions = 0;
  for (const address of [lms.url(), file]) {
    // Both the LMS's page and this file are cut off, as in an outage. Only requests for the file
    // are counted, and more than one shows that the course goes on asking.
    await lms.route(address, (route) => {
      if (address === file) questions++;
      return route.abort();
    });
  }
  await takeExam(course);
  await eventually(() => expect(questions).toBeGreaterThan(1));
  // From here on nobody presses anything: the result has to arrive by the course's own next
  // attempt.
  await lms.unrouteAll();
  const record = lms.locator('.record', { hasText: 'passed' });
  await record.getByText('100', { exact: true }).waitFor();
  takeErrors();
});

it('saves when the LMS’s window closes before that of the course', async () => {
  const { lms, course } = await launchFromLms({ place: 'window' });
  await press(course, 'Start the tour', /^On board/);
  await button(course, 'Book it').waitFor();
  await lms.close({ runBeforeUnload: true });
  // The course's window is still open, so the log ends with a commit and not with a goodbye.
  await eventually(async () => expect((await reports()).at(-1)).toBe('LMSCommit()'));
  // This launch uses the default place, not a window, and still finds what was saved.
  const next = await launchFromLms();
  await press(next.course, 'Resume');
  await button(next.course, 'Book it').waitFor();
});

it('saves before the LMS’s page ends the session as it goes', async () => {
  const options = { standard: 'SCORM 2004', isStrict: true };
  const { lms, course } = await launchFromLms(options);
  await press(course, 'Start the tour', /^Back home/);
  await course.getByLabel('A shell').click();
  // Ends the session from the LMS's side as its page goes. SCORM 2004 takes no values after
  // `Terminate`, so the tick has to be saved before this listener runs.
  await lms.evaluate(`addEventListener('beforeunload', () => API_1484_11.Terminate(''))`);
  await lms.close({ runBeforeUnload: true });
  const next = await launchFromLms(options);
  await press(next.course, 'Resume');
  await next.course.getByRole('checkbox', { name: 'A shell', checked: true }).waitFor();
});

it('saves while the learner thinks', async () => {
  const changes = { lms: { FORCED_COMMIT_TIME: '200' } };
  await launchFromLms({ changes });
  // Nothing is pressed after the launch. Two rounds of time and commit at the end of the log show
  // that saving repeats by itself; the poll waits for a moment when the second round is complete.
  await eventually(async () =>
    expect((await reports()).slice(-4)).toEqual([
      expect.stringContaining('cmi.core.session_time'),
      'LMSCommit()',
      expect.stringContaining('cmi.core.session_time'),
      'LMSCommit()',
    ]),
  );
});

describe('an LMS that', () => {
  it.each(['throws on writes', 'loses its session'])(
    '%s does not stop the learner, and support can see why nothing was kept',
    async (trouble) => {
      const { course } = await launchFromLms({ trouble });
      await press(course, 'Start the tour', /^On board/);
      await button(course, 'Book it').waitFor();
      // The course's own debug log is joined into one text, and the `s` flag lets the match run
      // over line breaks from the call to its error.
      await eventually(async () =>
        expect(await course.evaluate('aryDebug.join()')).toMatch(/In SetDataChunk\(.*ERROR - /s),
      );
    },
  );

  it('cannot be found is told to the learner, who can try again', async () => {
    // The LMS offers another standard.
    const { course } = await launchFromLms({ changes: { lms: { strLMSStandard: 'SCORM2004' } } });
    await course.getByRole('alert').getByRole('button', { name: 'Try again' }).waitFor();
    expect(await course.evaluate('aryDebug.join()')).toContain(
      'In DisplayError, strMessage=Error - unable to acquire LMS API',
    );
  });
});
