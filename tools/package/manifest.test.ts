/*
 * Checks the manifest's text for identifiers made from awkward titles, and for the order and
 * addresses of its file list.
 */
import { expect, it } from 'vitest';
import { identifiersOf, manifest } from './manifest.ts';

it('makes names of titles that XML takes for names', () => {
  const title = '1st "Aid" & Rescue ';
  const xml = manifest(title, identifiersOf('6abcdefghij', title), []);
  // Blanks, quotes and "&" each become "_", and another goes before the leading digit.
  expect(xml).toContain('<organization identifier="_1st__Aid____Rescue__ORG">');
  expect(xml).toContain('<title>1st "Aid" &amp; Rescue </title>');
});

it('lists the media first, the slides by name, and never itself', () => {
  const files = [
    'html5/data/js/data.js',
    'html5/data/js/bSlide.js',
    'html5/data/js/ASlide.js',
    'imsmanifest.xml',
    'index_lms.html',
    'mobile/a b#1.png',
    'vesk_content/blank.html',
    'vesk_html5.html',
  ];
  // The picture matches no group, so it counts as media; `data.js` is kept out of the slides'
  // group and follows them.
  const xml = manifest('Course', identifiersOf('id', 'Course'), files);
  const listed = Array.from(xml.matchAll(/<file href="(.*?)"/g), ([, path]) => path);
  expect(listed).toEqual([
    'mobile/a%20b%231.png',
    'html5/data/js/ASlide.js',
    'html5/data/js/bSlide.js',
    'html5/data/js/data.js',
    'vesk_html5.html',
    'vesk_content/blank.html',
    'index_lms.html',
  ]);
});
