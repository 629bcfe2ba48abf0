// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { notesMarkup } from './notesMarkup.ts';
import { fileTypeOf } from './ResourcesView.tsx';

// Capitals make no difference, and docx and xlsx count as doc and xls. An unlisted ending, or
// none, gives file.
it.each([
  ['plan.PDF', 'pdf'],
  ['a/b.docx', 'doc'],
  ['times.xlsx', 'xls'],
  ['all.tar.gz', 'file'],
  ['README', 'file'],
  ['https://example.com/plan.pdf', 'link'],
  ['files/http-basics.pdf', 'link'],
])('shows %s as %s', (url, type) => {
  expect(fileTypeOf({ title: '', url })).toBe(type);
});

it('keeps the gaps and the tabs of the notes', () => {
  const notes = (content: string) => notesMarkup({ slideId: 's', content });
  // The tab becomes four no-break spaces, which innerHTML writes as `&nbsp;`.
  expect(notes('<p>One</p><p></p><p>\tTwo</p>')).toBe(
    `<p>One</p><p>&nbsp;</p><p>${'&nbsp;'.repeat(4)}Two</p>`,
  );
  // Bare text is no element, so the filling of empty paragraphs passes it by.
  expect(notes('No paragraph')).toBe('No paragraph');
  expect(notesMarkup()).toBe('');
});

it.each([
  ['rules.html', ' target="_blank" rel="noopener"'],
  ['#below', ''],
  ['mailto:captain@example.com', ''],
])('opens %s beside the course only if it is a page', (href, attributes) => {
  const content = `<a href="${href}">More</a>`;
  expect(notesMarkup({ slideId: 's', content })).toBe(`<a href="${href}"${attributes}>More</a>`);
});

it('shows notes that are a picture', () => {
  // The picture wins over the content. The quote in its name has to come out escaped, or it would
  // end the attribute.
  const note = { slideId: 's', content: 'unused', usePngNotesHtml5: true, notesPng: 'a"b.png' };
  expect(notesMarkup(note)).toBe('<img src="a&quot;b.png">');
});
