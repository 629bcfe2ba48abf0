import { line, ring } from './strokes.ts';

const lines = [
  [24, 10],
  [24, 16],
  [18, 22],
]
  .map(([end = 0, y = 0]) =>
    line([
      [6, y],
      [end, y],
    ]),
  )
  .join('');

/** Three bars, of which the last is short, like lines of a text. They stand out of its height. */
export function MenuIcon() {
  return (
    <svg class="cs-icon menu-icon" width="30" height="12" viewBox="0 10 30 12" aria-hidden="true">
      <path d={lines} />
    </svg>
  );
}

const opening = line([
  [8, 8],
  [11.5, 11.5],
  [8, 15],
]);

/** Points right; an opened entry turns it down. Its invisible part is there for the finger. */
export function CarrotIcon() {
  return (
    <svg
      class="cs-icon cs-icon-carrot"
      width="30"
      height="30"
      viewBox="0 0 30 30"
      aria-hidden="true"
    >
      <rect x="-10" width="40" height="30" fill-opacity="0" />
      <path d={opening} />
    </svg>
  );
}

const magnifier = (radius: number, end: number, width: number): string => {
  const middle = radius + width / 2;
  const edge = middle + radius * Math.SQRT1_2;
  return (
    ring([middle, middle], radius, width) +
    line(
      [
        [edge, edge],
        [end, end],
      ],
      width,
    )
  );
};
const small = magnifier(3.9, 11, 1.55);
const large = magnifier(11, 34, 4);

/** A magnifier. It is wider than its height tells and stands in the middle. */
export function SearchIcon() {
  return (
    <svg class="search-icon" width="43" height="13" viewBox="0 0 10 10" aria-hidden="true">
      <path d={small} transform="translate(-.9 -.9)" />
    </svg>
  );
}

export function SearchIconMobile() {
  return (
    <svg class="cs-icon search-icon" width="22" height="22" viewBox="0 0 40 40" aria-hidden="true">
      <path d={large} transform="translate(2 2)" />
    </svg>
  );
}
