/** Pixels at the sides of a tab's title, and what is kept free for the controls beside the title. */
const TAB_PADDING = 20;
const RESERVE = 150;

/** The room that the title has in the top bar, by its width. */
const TITLE_SHARE = 1.5;
const TIMER_SHARE = { ltr: 1.2, rtl: 1.5 };

interface Bar {
  width: number;
  title: number;
  /** How far the course has played; 0 when the author doesn't show it. */
  elapsed: number;
  /** 0 when none shows. */
  timer: number;
  isRtl: boolean;
}

/** How many of the tabs, first to last, find room in the bar. All sizes are pixels. */
export function countFitting(tabs: readonly number[], bar: Bar): number {
  const { width, title, elapsed, timer, isRtl } = bar;
  // What a long title has to spare holds the time beside it, too.
  const beside = Math.max(TITLE_SHARE * title, title + elapsed);
  let taken = beside + RESERVE + timer * TIMER_SHARE[isRtl ? 'rtl' : 'ltr'];
  const firstWithout = tabs.findIndex((tab) => {
    taken += tab;
    return taken > width;
  });
  return firstWithout < 0 ? tabs.length : firstWithout;
}

export function measureBar(isRtl: boolean): Bar {
  const widthOf = (selector: string) =>
    document.querySelector<HTMLElement>(selector)?.getBoundingClientRect().width ?? 0;
  return {
    width: widthOf('.header-primary'),
    title: widthOf('.title-text'),
    elapsed: widthOf('.elapsed-and-total-time'),
    timer: widthOf('.timer.shown'),
    isRtl,
  };
}

/** Whether it stands in the bar or in the list; 0 while a layout hides it. */
export function widthOfTab(item: Element | undefined): number {
  const button = item?.querySelector('.topmenu-tab');
  if (!button) return 0;
  const title = document.createRange();
  title.selectNodeContents(button);
  const { width } = title.getBoundingClientRect();
  return width && width + TAB_PADDING;
}
