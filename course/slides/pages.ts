import { show } from '../../tools/course/actions.ts';
import type { Slide } from '../../tools/course/slide.ts';
import { PAGES, webObject } from '../../tools/course/webObject.ts';
import { colours, type } from '../look.ts';
import { media } from '../media.ts';
import { button, margin, panel, stop, text } from '../parts.ts';

/** Web pages on a slide: one is there at once, the other when the learner asks for it. */
export const office: Slide = {
  name: 'office',
  title: 'The harbour office',
  background: colours.paper,
  objects: [
    ...stop('The harbour office', 'Web pages on a slide. Press the lighthouse to open its log.'),
    panel({ name: 'board', x: margin, y: 208, width: 536, height: 360 }),
    webObject({
      name: 'tides',
      x: margin + 8,
      y: 216,
      width: 520,
      height: 344,
      page: `${PAGES}/tides.html`,
      label: 'Tides today',
    }),
    webObject({
      name: 'keeper',
      x: 664,
      y: 208,
      width: 536,
      height: 360,
      page: `${PAGES}/lighthouse.html`,
      label: 'The keeper’s log',
      thumbnail: media.asset('lighthouse.jpg').id,
    }),
  ],
};

/** A course that plays inside this one, and talks to it. Its place is kept with this slide. */
export const tow: Slide = {
  name: 'tow',
  title: 'A boat in tow',
  background: colours.paper,
  resume: true,
  objects: [
    ...stop('A boat in tow', 'Another course plays in this one, and finds its place again.'),
    webObject({
      name: 'rowingBoat',
      x: margin,
      y: 208,
      width: 720,
      height: 405,
      page: 'vesk_content/rowingBoat/index.html',
      label: 'The rowing boat',
      isCourse: true,
      extras: {
        events: [{ kind: 'onclientevent', eventName: 'wave', actions: [show('greeting')] }],
      },
    }),
    button({
      name: 'whistle',
      x: 848,
      y: 208,
      width: 240,
      text: 'Blow the whistle',
      onRelease: [
        {
          kind: 'trigger_webobject_client_event',
          eventName: 'whistle',
          objRef: { type: 'string', value: '@rowingBoat' },
        },
      ],
    }),
    text({
      name: 'hint',
      x: 848,
      y: 284,
      width: 352,
      text: 'The rowers hear it. When they wave, you see it here.',
    }),
    text({
      name: 'greeting',
      x: 848,
      y: 376,
      width: 352,
      text: 'Someone waves from the boat!',
      style: type.heading,
      extras: { appears: 'later' },
    }),
  ],
};
