/*
 * Lists the answers in reverse, and shows nothing at all while there are none.
 */
import type { Answer } from './peers/peer.ts';

/** What the learner has answered, the latest first. */
export function AnswersView({ answers }: { answers: readonly Answer[] }) {
  if (answers.length === 0) return null;
  // Reversing works in place, so it is done on a copy. The list counts down, which leaves the
  // first answer number 1.
  return (
    <section class="answers">
      <h2>Answers</h2>
      <ol reversed>
        {[...answers].reverse().map(({ question, response, result }) => (
          <li key={question} class={result === 'incorrect' || result === 'wrong' ? 'wrong' : ''}>
            <div>
              {question} <q>{response}</q>
              <em>{result}</em>
            </div>
          </li>
        ))}
      </ol>
    </section>
  );
}
