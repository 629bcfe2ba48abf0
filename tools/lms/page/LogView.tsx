import { useLayoutEffect, useRef } from 'preact/hooks';
import type { Call } from './callLog.ts';
import { isAboutErrors } from './peers/scormCalls.ts';

/** The calls of the course as they come. Answers stand out when the LMS refused. */
export function LogView({ calls }: { calls: Call[] }) {
  const list = useRef<HTMLOListElement>(null);
  useLayoutEffect(() => {
    list.current?.scrollTo(0, list.current.scrollHeight);
  });

  return (
    <aside>
      <h2>What the course says</h2>
      <ol ref={list}>
        {calls.map((call, index) => (
          <>
            {call.launch !== calls[index - 1]?.launch && (
              <li class="launch">Launch {call.launch}</li>
            )}
            <li class={classOf(call)}>
              <time>{(call.time / 1000).toFixed(1)}</time>
              <span>
                <b>{call.name.replace(/^LMS/, '')}</b> {call.arguments.filter(Boolean).join(' = ')}
                {call.answer !== 'true' && <q>{call.answer}</q>}
                {call.error && <em>error {call.error}</em>}
              </span>
            </li>
          </>
        ))}
      </ol>
      {calls.length === 0 && <p>Nothing yet.</p>}
    </aside>
  );
}

function classOf({ name, answer, error }: Call): string {
  if (error || answer === 'false') return 'refused';
  return isAboutErrors(name) ? 'minor' : '';
}
