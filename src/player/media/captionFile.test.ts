// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { parseCaptions } from './captionFile.ts';

/**
 * The escape makes a cue of one space, which is dropped as blank. The Windows line ends must
 * become plain ones before blocks can be split.
 */
const file = `WEBVTT - the ferry

NOTE Nobody reads this.

1
00:00.000 --> 00:02.500 line:10%
<v Anna Maria>Bell &amp; <b>horn</v> & more

00:03.000 --> 00:04.000
\u0020

01:00:05.500 --> 01:00:06.000
<script>alert(1)</script> 1 < 2: caf&eacute;s don&amp;#39;t &#x3c;b&gt; &ahoy;
two lines`.replaceAll('\n', '\r\n');

it('reads voices, marks and entities, and leaves all else as text', () => {
  // `</v>` comes while `b` is still open and closes both, so " & more" stands outside.
  // 01:00:05.500 gives 3600 + 5.5 seconds.
  expect(parseCaptions(file)).toMatchObject([
    {
      startTime: 0,
      endTime: 2.5,
      content: [
        { tag: 'q', voice: 'Anna Maria', children: ['Bell & ', { tag: 'b', children: ['horn'] }] },
        ' & more',
      ],
    },
    {
      startTime: 3605.5,
      endTime: 3606,
      content: [
        { tag: 'span', children: ['alert(1)'] },
        " 1 < 2: cafés don't <b> &ahoy;\ntwo lines",
      ],
    },
  ]);
});
