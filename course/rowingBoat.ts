/** A small course of its own, which plays inside the tour. */
import { join } from 'node:path';
import { add, goTo } from '../tools/course/actions.ts';
import type { Course } from '../tools/course/course.ts';
import { liveText } from '../tools/course/liveText.ts';
import type { Slide } from '../tools/course/slide.ts';
import { frame, frameColours } from './frame.ts';
import { colours, fonts, type } from './look.ts';
import { button, stage, text } from './parts.ts';
import { setStates } from './states.ts';

/** The slides are shown at half their size. */
const large = (colour: string) => ({
  height: 96,
  width: 440,
  radius: 48,
  textStyle: { ...type.label, size: 34, colour },
});

/**
 * Builds one side of the water. `opposite` has to be the name of a slide in this course, since the
 * first button goes there by that name, and the two shores name each other. The second button
 * sends the event "wave" out to the host, and nothing on the slide changes by it. Both buttons are
 * 440 wide, so the second, at 560, leaves a gap of 40 after the first, which ends at 520.
 */
function shore(name: string, title: string, opposite: string, way: string): Slide {
  return {
    name,
    title,
    background: colours.mist,
    resume: true,
    objects: [
      text({
        name: 'title',
        x: 80,
        y: 72,
        width: 1100,
        text: title,
        style: { ...type.title, size: 72 },
      }),
      liveText({
        name: 'heard',
        x: 80,
        y: 208,
        width: 1100,
        height: 96,
        text: 'Whistles heard from the ferry: %@whistles%',
        style: { ...type.lead, size: 38 },
      }),
      button({
        name: 'row',
        x: 80,
        y: 400,
        text: way,
        ...large(colours.white),
        onRelease: [goTo(opposite)],
      }),
      button({
        name: 'wave',
        x: 560,
        y: 400,
        text: 'Wave to the ferry',
        quiet: true,
        ...large(colours.sea),
        onRelease: [{ kind: 'trigger_host_event', eventName: 'wave' }],
      }),
    ],
  };
}

/**
 * Used for the course and for the sidebar of its frame. Inside `shore` the parameter of the same
 * name hides it.
 */
const title = 'The rowing boat';

/**
 * The host speaks to this course through the event "whistle", which adds one to a variable of the
 * whole course. That is why both shores show the same count and crossing over does not reset it.
 * The view threshold of 2 matches the two slides, so a change in their number calls for a look at
 * it. The media are a stub that answers any name with id 0 and an empty address, so a slide with a
 * film would need real ones. Of the shared frame's control options, the sidebar's are replaced as
 * a whole and the others are kept.
 */
export const rowingBoat: Course = {
  id: '6NkRowBoat1',
  projectId: '5pRowBoatAb',
  title,
  language: 'en-US',
  description: 'A course inside a course.',
  author: 'The course player’s authors',
  version: '3.70.25094.0',
  stage,
  fonts: [fonts.display, fonts.text, fonts.strong],
  frameFont: { family: 'Figtree2D9B61C8', regular: fonts.text, bold: fonts.strong },
  colours: frameColours,
  frame: {
    ...frame,
    chromeless: true,
    controlOptions: { ...frame.controlOptions, sidebarOptions: { titleText: title } },
  },
  start: 'nearShore',
  scenes: [
    {
      name: 'water',
      title: 'On the water',
      slides: [
        shore('nearShore', 'At the jetty', 'farShore', 'Row across'),
        shore('farShore', 'On the island', 'nearShore', 'Row back'),
      ],
    },
  ],
  messages: [],
  media: { media: [], asset: () => ({ id: 0, url: '' }), path: () => '' },
  thumbnail: join(import.meta.dirname, 'thumbnail.jpg'),
  windows: [],
  variables: [{ kind: 'variable', name: 'whistles', type: 'number', value: 0, resume: true }],
  scoring: { type: 'view', viewThreshold: 2, passStatus: 'complete', failStatus: 'incomplete' },
  resume: { id: '6NkRowBoat1', prompt: false, flashresume: true, lmsresume: true },
  events: [{ kind: 'onhostevent', eventName: 'whistle', actions: [add('@whistles', 1)] }],
  actionGroups: { _setstates: { kind: 'actiongroup', actions: setStates } },
};
