/*
 * Lists the logged calls under a heading for each launch and keeps the newest in view. Each call
 * is drawn with its time in seconds, its arguments and its answer, and gets a class that tells
 * failures and calls about errors from the rest.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { type Call, EXCEPTION } from './callLog.ts';
import { FoldedText } from './FoldedText.tsx';
import { isAboutErrors } from './peers/scormCalls.ts';

/** The calls of the course as they come. Those that failed stand out. */
export function LogView({ calls }: { calls: Call[] }) {
  const list = useRef<HTMLOListElement>(null);
  // Scrolls before the browser paints, so the list doesn't jump. It watches the count because the
  // log adds to one and the same array, which would never look changed.
  useLayoutEffect(() => {
    list.current?.scrollTo(0, list.current.scrollHeight);
  }, [calls.length]);

  // The first call has none before it to compare with, so it gets a launch heading too.
  return (
    <section class="log">
      <h2>What the course says</h2>
      {calls.length === 0 && <p>Nothing yet.</p>}
      <ol ref={list}>
        {calls.map((call, index) => (
          <>
            {call.launch !== calls[index - 1]?.launch && (
              <li class="launch">Launch {call.launch}</li>
            )}
            <li class={classOf(call)}>
              <time>{(call.time / 1000).toFixed(1)}</time>
              <CallView {...call} />
            </li>
          </>
        ))}
      </ol>
    </section>
  );
}

/** "SetValue cmi.core.exit = suspend", and the answer when it says more than "true". */
function CallView({ name, arguments: [first, ...others], answer, error }: Call) {
  return (
    <div>
      <b>{name.replace(/^LMS/, '')}</b> {first && <FoldedText text={first} />}
      {others.map((value) => (
        <>
          {' = '}
          <FoldedText text={value} />
        </>
      ))}
      {answer !== 'true' && (
        <q>
          <FoldedText text={answer} />
        </q>
      )}
      {error && <em>error {error}</em>}
    </div>
  );
}

/**
 * Failure is asked about first, so a call about errors that itself fails still stands out.
 */
function classOf({ name, answer, error }: Call): string {
  if (error || answer === 'false' || answer === EXCEPTION) return 'refused';
  return isAboutErrors(name) ? 'minor' : '';
}
