/*
 * Fills the course's numbering variables from the slide that the learner is on. Slides are
 * numbered once at the start and again after each finished draw, and the result is kept in a map
 * by slide. When a slide mounts, a window closes or the history is cleared, the current slide is
 * looked up in that map and a table of readers computes each variable from its place. Viewed
 * counts are worked out anew on each of these updates, since they change while the numbers stay.
 */
import type { VariableRecord, VariableValue } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../slide/Slide.ts';
import type { windowManager } from '../windows/windowManager.ts';
import type { Presentation } from './Presentation.ts';
import type { Frame } from './playerGlobals.ts';
import { numberSlides, type SlideNumbers } from './slideNumbers.ts';

/** An empty text is a value that the course can test for; nothing is none at all. */
type Value = VariableValue | undefined;

/**
 * What the readers get: the current slide, its own numbers, and the counted slides in course
 * order. A slide that does not count has its own numbers but is missing from the list.
 */
interface Place {
  slide: Slide;
  own: SlideNumbers;
  all: [Slide, SlideNumbers][];
}

let presentation: Presentation;
let frame: Frame;
let windows: typeof windowManager;
/**
 * The keys are the slide objects themselves, so a slide that replaces another with the same id is
 * not found until the slides are counted again.
 */
let numbers = new Map<Slide, SlideNumbers>();

/**
 * Keeps the variables that tell where in the course the learner is, and how much of it they have
 * seen. Authors show them in texts: "3 of 12, 25%".
 */
export const slideNumberManager = {
  // The three references must be set before the first count, which reads the course and the frame.
  // The handlers rely on them too.
  initialize(manager: typeof windowManager, course: Presentation, player: Frame): void {
    windows = manager;
    presentation = course;
    frame = player;
    countSlides();
    pubSub.on({
      [events.slide.HAS_MOUNTED]: updateVariables,
      [events.window.CLOSING]: updateVariables,
      [events.slideWindow.CLEAR_HISTORY]: updateVariables,
      [events.draw.RESET_COMPLETE]: countSlides,
    });
  },

  // Needs no initialize before it, as it takes only the names from the table of readers. The four
  // texts begin empty and the others at 0. They are not resumed, because they can be worked out
  // again.
  getPlayerVariables: (): VariableRecord[] =>
    Object.keys(values).map((name) => ({
      kind: 'variable',
      name,
      ...(TEXTS.includes(name) ? { type: 'string', value: '' } : { type: 'number', value: 0 }),
      resume: false,
    })),
};

function countSlides(): void {
  numbers = numberSlides(presentation, frame);
}

/**
 * A slide without numbers, such as one in a message, leaves the variables as they are, so they go
 * on telling of the slide behind it.
 */
function updateVariables(): void {
  const slide = windows.getCurrentWindowSlide();
  const own = slide && numbers.get(slide);
  const variables = presentation.playerVars()?.variables();
  if (!own || !variables) return;
  const place = { slide, own, all: [...numbers].filter(([, { isCounted }]) => isCounted) };
  for (const [name, read] of Object.entries(values)) {
    variables.get(name)?.changeValue(read(place) as VariableValue);
  }
}

type Counted = [Slide, SlideNumbers];

const isViewed = ([slide]: Counted): boolean => slide.viewed;
const inMenu = ({ all }: Place): Counted[] => all.filter(([, { menu }]) => menu);
const inScene = ({ all, own }: Place): Counted[] =>
  all.filter(([, { scene }]) => scene === own.scene);
/**
 * For a slide outside the menu both sides could be undefined, and the slides that are not in the
 * menu would match as one section. The readers for sections are therefore wrapped in ifInMenu.
 */
const inSection = ({ all, own }: Place): Counted[] =>
  all.filter(([, { menu }]) => menu?.section === own.menu?.section);

const different = (things: unknown[]): number => new Set(things).size;

/**
 * Two viewed of six give 33.33, shown as "33%". An empty list gives an empty text, as the division
 * would yield NaN.
 */
function percent(slides: Counted[]): string {
  if (slides.length === 0) return '';
  return `${((100 * slides.filter(isViewed).length) / slides.length).toFixed(0)}%`;
}

/** Where the slide has no such place, an empty text stands in for the number. */
const orEmpty = (number: number | undefined): Value => number || '';
const ifInMenu =
  (read: (place: Place) => Value) =>
  (place: Place): Value =>
    place.own.menu ? read(place) : '';

const TEXTS = [
  'menuSlideTitle',
  'menuSlideReference',
  'projectSlideTitle',
  'projectSlideReference',
];

/**
 * The keys are the variables' names, for declaring as well as for updating, so a new entry here is
 * enough for both. A name that holds text must also stand in TEXTS to begin as a string.
 */
const values: Record<string, (place: Place) => Value> = {
  menuSlidesViewed: (place) => inMenu(place).filter(isViewed).length,
  menuTotalSlides: (place) => inMenu(place).length,
  menuProgress: (place) => percent(inMenu(place)),
  menuSectionSlidesViewed: ifInMenu((place) => inSection(place).filter(isViewed).length),
  menuSectionTotalSlides: ifInMenu((place) => inSection(place).length),
  menuSectionProgress: ifInMenu((place) => percent(inSection(place))),
  projectSlidesViewed: ({ all }) => all.filter(isViewed).length,
  projectTotalSlides: ({ all }) => all.length,
  projectProgress: ({ all }) => percent(all),
  sceneSlidesViewed: (place) => inScene(place).filter(isViewed).length,
  sceneTotalSlides: (place) => inScene(place).length,
  sceneProgress: (place) => percent(inScene(place)),
  menuSectionsViewed: (place) =>
    different(
      inMenu(place)
        .filter(isViewed)
        .map(([, { menu }]) => menu?.section),
    ),
  projectScenesViewed: ({ all }) => different(all.filter(isViewed).map(([, { scene }]) => scene)),
  menuSlideNumber: ({ own }) => orEmpty(own.menu?.number),
  menuSlideTitle: ({ own }) => own.menu?.title,
  menuSlideReference: ({ own }) => own.menu?.reference,
  menuSectionNumber: ({ own }) => orEmpty(own.menu?.section),
  menuSectionSlideNumber: ({ own }) => orEmpty(own.menu?.numberInSection),
  // Counts the top-level entries, including a heading that leads to no slide itself.
  menuTotalSections: () => frame.navData().outline().links().length,
  projectSlideNumber: ({ own }) => orEmpty(own.number),
  projectSlideTitle: ({ slide }) => slide.title(),
  // The second slide of scene 1 gives "1.2"; one that does not count gives "1.0", since its number
  // is 0.
  projectSlideReference: ({ own }) => `${own.scene.sceneNumber() ?? 0}.${own.numberInScene}`,
  // A scene whose number is 0 or not set is left out.
  projectTotalScenes: () =>
    presentation
      .scenes()
      .getNonMessageScenes()
      .filter((scene) => scene.sceneNumber()).length,
  projectSceneNumber: ({ own }) => orEmpty(own.scene.sceneNumber()),
  sceneSlideNumber: ({ own }) => orEmpty(own.numberInScene),
};
