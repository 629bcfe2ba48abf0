/** What the frame offers beside the slides: words, files, people. */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { GlossaryEntry, PresenterRecord, ResourceRecord } from '../src/course-data/index.ts';
import { ATTACHMENTS } from '../tools/course/course.ts';
import { leilasPhoto } from './leila.ts';

/**
 * The entries stand in alphabetical order, and nothing in this module sorts them, so a new word
 * has to be put in its place by hand.
 */
export const glossary: GlossaryEntry[] = [
  { title: 'Bow', content: 'The front of the ferry.\nYou board here when the tide is low.' },
  { title: 'Bridge', content: 'Where the captain steers, and where the lights go on first.' },
  { title: 'Gangway', content: 'The way on board and off again.' },
  { title: 'Layer', content: 'More of a slide, shown above it when something asks for it.' },
  { title: 'Lightbox', content: 'A slide in a box of its own, above the course.' },
  { title: 'Port', content: 'Left, when you look towards the bow.' },
  { title: 'Starboard', content: 'Right, when you look towards the bow.' },
  { title: 'State', content: 'One of the looks of an object: hovered, disabled, picked.' },
  { title: 'Variable', content: 'What the course remembers by a name.' },
];

/**
 * The first three addresses are built on ATTACHMENTS and follow it when it changes. The last one
 * is a full web address and stands by itself.
 */
export const resources: ResourceRecord[] = [
  { title: 'Boarding card', url: `${ATTACHMENTS}/boarding-card.pdf` },
  { title: 'Packing list', url: `${ATTACHMENTS}/packing-list.docx` },
  { title: 'Timetable', url: `${ATTACHMENTS}/timetable.xlsx` },
  { title: 'Accessibility guidelines', url: 'https://www.w3.org/WAI/WCAG22/quickref/' },
];

/**
 * Takes the SVG markup itself, not a path to it. The encoding is needed because a bare # in a data
 * address would start a fragment and cut the drawing short at its first colour: "#F2A65E" goes in
 * as "%23F2A65E".
 */
const photo = (drawing: string): string => `data:image/svg+xml,${encodeURIComponent(drawing)}`;

/**
 * The harbour master's drawing is read while this module loads, from a path beside the module and
 * not from the working directory. If the file is not there, the import itself throws.
 */
export const presenters: PresenterRecord[] = [
  {
    id: 'leila',
    name: 'Leila Mansour',
    title: 'Captain of the ferry',
    email: 'leila.mansour@example.com',
    biotext:
      'Leila has crossed the bay nine thousand times and still looks up when the lighthouse comes into view.',
    bio: 'leila',
    mobilephoto: photo(leilasPhoto),
  },
  {
    id: 'jonas',
    name: 'Jonas Berg',
    title: 'Harbour master',
    email: 'jonas.berg@example.com',
    mobilephoto: photo(
      readFileSync(join(import.meta.dirname, 'artwork/harbourMaster.svg'), 'utf8'),
    ),
  },
];
