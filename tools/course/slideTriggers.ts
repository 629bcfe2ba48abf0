/*
 * Puts together the triggers of a slide: it picks the frame layout before coming in, notes itself
 * as last seen during its transition, and leads on and back where it names a target. An unknown
 * layout throws before any trigger is built.
 */
import type { TriggerRecord } from '../../src/course-data/index.ts';
import { compare, goTo, when } from './actions.ts';
import type { Course } from './course.ts';
import { CourseFault } from './courseFault.ts';
import type { Slide } from './slide.ts';

/** The variable in which a course keeps the slide that was seen last. */
export const lastSlideVariable = (course: Course) => `LastSlideViewed_${course.id}`;

/** What every slide does, and the slide's own triggers behind it. */
export function slideTriggers(slide: Slide, course: Course): TriggerRecord[] {
  const { events = [], layout = course.frame.default_layout, next, previous } = slide;
  const controllayout = course.frame.layouts[layout]?.controllayout;
  if (!controllayout) throw new CourseFault(`there is no frame layout \`${layout}\``);
  const lastSlide = `@_player.${lastSlideVariable(course)}`;
  const isInFrame = compare({ type: 'property', value: '$WindowId' }, 'eq', {
    type: 'string',
    value: '_frame',
  });

  // The reference is written in two steps whose order matters: `set` replaces the old value with
  // `_player.`, then `add` appends the slide's absolute id.
  const triggers: TriggerRecord[] = [
    {
      kind: 'onbeforeslidein',
      actions: [
        when(
          isInFrame,
          [{ kind: 'set_frame_layout', name: layout }],
          [{ kind: 'set_window_control_layout', name: controllayout }],
        ),
      ],
    },
    {
      kind: 'ontransitionin',
      actions: [
        {
          kind: 'adjustvar',
          variable: lastSlide,
          operator: 'set',
          value: { type: 'string', value: '_player.' },
        },
        {
          kind: 'adjustvar',
          variable: lastSlide,
          operator: 'add',
          value: { type: 'property', value: '$AbsoluteId' },
        },
      ],
    },
  ];
  // An empty string counts as no target, so that button gets no trigger here.
  if (next) triggers.push({ kind: 'onnextslide', actions: [goTo(next)] });
  if (previous) triggers.push({ kind: 'onprevslide', actions: [goTo(previous)] });
  // The slide's own triggers come last and so find the layout actions listed before them.
  return [...triggers, ...events];
}
