/*
 * Defines two timers and a slide of buttons that command them by id. The `tide` buttons send one
 * or two commands each. `board` resets `boarding` before it shows and starts it, so that another
 * press counts from the beginning; when that timer completes, it adds one to `_player.departures`,
 * which the live text shows, and hides itself. Two more buttons switch the frame's `next` control
 * off and on.
 */
import type { TimerRecord } from '../../src/course-data/index.ts';
import { add, enableControl, tellTimer } from '../../tools/course/actions.ts';
import { liveText } from '../../tools/course/liveText.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, type } from '../look.ts';
import { button, margin, openWater, panel, stop, text } from '../parts.ts';

/** They run on over the next slides, too. */
export const timers: TimerRecord[] = [
  { id: 'tide', duration: 90_000 },
  {
    id: 'boarding',
    duration: 5000,
    events: [
      {
        kind: 'timercomplete',
        actions: [add('_player.departures', 1), ...tellTimer('boarding', 'hidetimer')],
      },
    ],
  },
];

/**
 * Inset of 32 in the left panel: 32, then 472 of text, then 32 again fill its 536.
 */
const left = margin + 32;
/**
 * The same inset in the right panel, 664 + 32. It is a fixed number and does not follow `margin`.
 */
const right = 696;

/**
 * Two buttons of 224 with a gap of 24 fill the text's 472, hence the 248 between columns. The name
 * also decides the look: `start` alone is not quiet, so renaming it changes its style.
 */
const small = (name: string, x: number, y: number, words: string, onRelease: StageActions) =>
  button({ name, x, y, width: 224, text: words, quiet: name !== 'start', onRelease });

/**
 * Taken from `button` itself, so it follows any change there. `NonNullable` removes undefined,
 * which obliges callers of `small` to pass actions.
 */
type StageActions = NonNullable<Parameters<typeof button>[0]['onRelease']>;

const words = (name: string, x: number, y: number, title: string, line: string): StageObject =>
  text({ name, x, y, width: 472, text: [{ text: `${title}\n`, style: type.heading }, line] });

/** The course commands its frame: clocks in the top bar, and the button that leads on. */
export const helm: Slide = {
  name: 'helm',
  title: 'You are at the helm',
  background: colours.paper,
  objects: [
    ...stop('You are at the helm', 'What you press here changes the frame around the slide.'),
    panel({ name: 'tidePanel', x: margin, y: 216, width: 536, height: 304 }),
    words('tideWords', left, 244, 'The tide', 'It turns in a minute and a half, on any slide.'),
    small('start', left, 364, 'Start', tellTimer('tide', 'showtimer', 'starttimer')),
    small('pause', left + 248, 364, 'Pause', tellTimer('tide', 'pausetimer')),
    small('again', left, 436, 'Begin again', tellTimer('tide', 'resettimer')),
    small('hideTide', left + 248, 436, 'Hide', tellTimer('tide', 'hidetimer')),

    panel({ name: 'departurePanel', x: 664, y: 216, width: 536, height: 304 }),
    words(
      'gateWords',
      right,
      244,
      'The departure',
      'Everyone is aboard in five seconds. You can lock the way to the next slide until then.',
    ),
    small('board', right, 364, 'All aboard', [
      ...tellTimer('boarding', 'resettimer', 'showtimer', 'starttimer'),
    ]),
    liveText({
      name: 'departures',
      x: right + 248,
      y: 364,
      width: 224,
      height: 52,
      text: 'Departures: %_player.departures%',
      style: type.body,
      align: 'center',
      valign: 'center',
    }),
    small('lock', right, 436, 'Lock it', [enableControl('next', false)]),
    small('free', right + 248, 436, 'Unlock it', [enableControl('next', true)]),
    openWater(),
  ],
};
