/*
 * Shows the learner's record as the LMS has it, with a note while something is uncommitted. Before
 * the first launch there is no record, and the defaults fill the gaps.
 */
import { FoldedText } from './FoldedText.tsx';
import type { RecordSummary } from './peers/peer.ts';
import { clockTime } from './time.ts';

interface Props {
  record: RecordSummary | undefined;
  isSaved: boolean;
}

/** What came of all that the course said. */
export function RecordView({ record, isSaved }: Props) {
  const { status, score, time = 0, place, resumeText = '' } = record ?? {};
  // Empty texts get a dash as missing ones do. A score of "0" is a text that isn't empty, so it
  // shows.
  return (
    <section>
      <h2>
        What the LMS knows
        {!isSaved && <small title="The course has not committed it">not saved yet</small>}
      </h2>
      <dl class="record">
        <dt>Status</dt>
        <dd>{status || '–'}</dd>
        <dt>Score</dt>
        <dd>{score || '–'}</dd>
        <dt>Time</dt>
        <dd>{clockTime(time)}</dd>
        <dt>Place</dt>
        <dd>
          {place}
          {resumeText ? <FoldedText text={resumeText} head="In the resume text" /> : place || '–'}
        </dd>
      </dl>
    </section>
  );
}
