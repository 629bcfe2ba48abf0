import type { Course, FrameColours } from '../course/course.ts';

/** The colours of one part of the frame by what they colour, each "#RRGGBB". */
export type ColourGroup = Record<string, string>;

type ColourGroups = ReturnType<typeof colourGroups>;

/** The colour groups of every scheme that a layout of the course may name. */
export function colourSchemes({ colours, schemes, frame }: Course): Record<string, ColourGroups> {
  const own = Object.values(frame.layouts).map(
    ({ colorscheme }) => [colorscheme, colours] as const,
  );
  const all = Object.entries({ ...Object.fromEntries(own), ...schemes });
  return Object.fromEntries(all.map(([name, each]) => [name, colourGroups(each)]));
}

/**
 * The frame's colour groups, from the few colours that a course chooses. The course's style sheet
 * and the frame description in XML are both made of them.
 */
function colourGroups(colours: FrameColours) {
  const { page, surface, raised, line, text, mutedText, accent, accentText, control } = colours;
  const panel = { background: surface, text, heading: text, line };
  const link = { text, hover: accent, viewed: mutedText };
  const bar = { track: control, fill: accent, handle: accent };
  return {
    accessibility: { focus: accent },
    HTML: { background: page },
    infopanel: panel,
    infopanelpopup: { ...panel, background: raised },
    timer: { text, track: control, fill: accent },
    window: { background: raised, text, line },
    editor: { text, link: accent },
    listitem: {
      ...link,
      hoverBackground: raised,
      selected: accentText,
      selectedBackground: accent,
    },
    glossary: panel,
    resource: panel,
    outline: panel,
    transcript: panel,
    tabs: { text: mutedText, hover: text, selected: text, underline: accent },
    seekcontrol: { ...bar, background: surface },
    searchinput: { background: raised, text, hint: mutedText, line: control },
    scrollarea: { track: surface, handle: control },
    menu: panel,
    logo: { background: surface },
    checkbox: { background: raised, line, mark: accent },
    button: { background: surface, text, line, hoverBackground: raised, hover: text, icon: text },
    base: { background: surface, text, line, brand: accent, brandText: accentText },
    settings: panel,
    volume: { ...bar, background: raised },
  } satisfies Record<string, ColourGroup>;
}
