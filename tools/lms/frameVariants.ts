import type { FrameRecord, MenuOptions } from '../../src/course-data/index.ts';

const withFlow =
  (flow: MenuOptions['flow']) =>
  ({ controlOptions }: FrameRecord) => {
    Object.assign(controlOptions?.menuOptions ?? {}, { flow });
  };

/** What else an author may choose for the frame, to be tried without a new build. */
export const frameVariants = {
  'restricted menu': withFlow('restricted'),
  'locked menu': withFlow('locked'),
  'right to left': (frame: FrameRecord) => {
    frame.textdirection = 'rtl';
    Object.assign(frame.controlOptions?.sidebarOptions ?? {}, { sidebarPos: 'right' });
  },
  /** Colours that the demonstration course brings. */
  'by night': ({ layouts }: FrameRecord) => {
    for (const layout of Object.values(layouts)) layout.colorscheme = 'night';
  },
  'no frame': (frame: FrameRecord) => {
    frame.chromeless = true;
  },
};

export type FrameVariant = keyof typeof frameVariants;
