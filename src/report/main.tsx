import { render } from 'preact';
import type { PrintRecord } from '../player/hosts/printRecord.ts';
import { ReportView } from './ReportView.tsx';

// The page that prints the results of a quiz. The course opens it, and is asked for them.

const course = window.opener as Window | null;

addEventListener('message', ({ data, source, origin }) => {
  if (!course || source !== course || origin !== self.origin) return;
  show(JSON.parse(data));
});
// A page of the file system has no origin that could be named.
course?.postMessage('getQuizData', self.origin === 'null' ? '*' : self.origin);

// It does not print by itself: the browser's dialog would hold up the course behind it.
function show(record: PrintRecord): void {
  document.title = record.g_listQuizzes[record.g_oPrintOptions.strMainQuizId]?.strQuizName ?? '';
  render(<ReportView record={record} />, document.body);
}
