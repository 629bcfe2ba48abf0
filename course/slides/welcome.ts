import { goTo } from '../../tools/course/actions.ts';
import { shape } from '../../tools/course/shape.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { colours, type } from '../look.ts';
import { button, harbourView, margin, text } from '../parts.ts';

/** Shapes, a picture and text. It is silent, so that the course starts without a click. */
export const welcome: Slide = {
  name: 'welcome',
  title: 'Welcome aboard',
  background: colours.paper,
  // Without a Previous button. Most slides leave this out.
  layout: 'first',
  presenterRef: { id: 'leila' },
  objects: [
    harbourView(),
    shape({ name: 'mark', x: margin, y: 168, width: 56, height: 6, radius: 3, fill: colours.sun }),
    text({
      name: 'title',
      x: margin,
      y: 196,
      width: 500,
      text: 'Welcome\naboard',
      style: type.poster,
    }),
    text({
      name: 'lead',
      x: margin,
      y: 356,
      width: 460,
      text: 'A short tour of what a course can do. Look around, press things, and come back whenever you like.',
      style: type.lead,
    }),
    button({
      name: 'start',
      x: margin,
      y: 488,
      text: 'Start the tour',
      onRelease: [goTo('chart')],
    }),
  ],
  notes:
    '<p>This slide is made of shapes, a picture and text. On a keyboard, Tab reaches each of them.</p>',
};
