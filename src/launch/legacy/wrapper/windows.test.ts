// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { command, openHostPage } from '../testing/openHostPage.ts';

// CreateWebObject and ResizeOptimal set timers; with fake ones, nothing they put off runs until a
// test moves the clock.
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.unstubAllGlobals());

/**
 * The sizes are stubbed first, since the resize handler is called at once and has to find the new
 * ones.
 */
function sizeWindow(width: number, height: number): void {
  vi.stubGlobal('innerWidth', width);
  vi.stubGlobal('innerHeight', height);
  onresize(new Event('resize'));
}

describe('a web object', () => {
  const frame = (id: string) => document.getElementById(`div${id}`) as HTMLIFrameElement;
  const show = (id: string, url: string, ...place: number[]) =>
    command('OpenWebObject', id, url, ...place, 0, 0);

  // The course is 800 by 600. In the first row (1000 - 800) / 2 + 10 gives 110, and the lack of
  // height adds no margin. In the third the scale is 0.5, so 301 becomes 150.5 and is cut to 150.
  it.each([
    { scale: 'noscale', fit: '', window: [1000, 500], rect: [110, 20, 301, 200] },
    { scale: 'noscale', fit: 'fit', window: [1000, 700], rect: [10, 20, 301, 200] },
    { scale: 'showall', fit: '', window: [400, 400], rect: [5, 60, 150, 100] },
    { scale: 'showall', fit: 'fit', window: [1600, 600], rect: [410, 20, 301, 200] },
  ])(
    'lies where the course has it: %o',
    ({ scale, fit, window: [width = 0, height = 0], rect }) => {
      openHostPage({ settings: { g_strScale: scale, g_strResizeType: fit } });
      show('1', 'about:blank', 10, 20, 301, 200);
      // The object is open before the size changes, so its style below is right only if the resize
      // places it anew.
      sizeWindow(width, height);
      const { left, top, width: across, height: down } = GetDivRect(g_oWebObjects['1'].Position);
      expect([left, top, across, down]).toEqual(rect);
      expect(g_oWebObjects['1'].Div.style.left).toBe(`${left}px`);
    },
  );

  it('opens again with its first address, where it was last', () => {
    openHostPage();
    show('1', 'about:blank?first', 10, 20, 30, 40);
    show('2', 'about:blank', 0, 0, 10, 10);
    // Closed ahead of CloseAllWebObjects, so it is not remembered and stays shut after the
    // restore.
    command('CloseWebObject', '2');
    show('1', 'about:blank?last', 10, 20, 30, 40);
    command('UpdateWebObjectPosition', '1', 11, 21, 31, 41);
    command('CloseAllWebObjects', 'true');
    expect(frame('1').src).toBe('http://course.test/older/content/blank.html');
    expect(g_arrStoredWebObjects).toEqual(['1']);
    command('RestoreWebObjects');
    expect(frame('1').src).toBe('about:blank?first');
    expect(g_oWebObjects['1'].Position).toMatchObject({ XPos: 11, Height: 41 });
    expect([g_oWebObjects['1'].Open, g_oWebObjects['2'].Open]).toEqual([true, false]);
  });
});

describe('a window', () => {
  beforeEach(() => {
    openHostPage();
    vi.stubGlobal('screen', { availWidth: 1000, availHeight: 700 });
    Object.assign(globalThis, { isChrome: false });
    sizeWindow(800, 600);
  });
  // One is in capitals, and it too has to come out as 1.
  const bars = ['true', 'TRUE', 'false', 'true', 'true', 'false'];

  // A width of 2000 is cut to the screen's 1000. The third row shows that the default beats even
  // full screen: no features are passed at all.
  it.each([
    ['custom', 'false', 'width=1000, height=300, '],
    ['FullScreen', 'false', 'left=0, top=0, width=1000, height=700, '],
    ['fullscreen', 'True', undefined],
    ['default', 'false', undefined],
  ])('opens for an address with the bars it asks for: %s, default %s', (size, usual, start) => {
    command('OpenUrl', 'http://a.test/%25x=1', 'wnd', size, '2000', '300', usual, ...bars);
    const features = start && `${start}toolbar=1, scrollbars=1, resizable=0, menubar=1, location=0`;
    const expected = ['http://a.test/?x=1', 'wnd', ...(features ? [features] : [])];
    expect(vi.mocked(open).mock.calls).toEqual([expected]);
  });

  it('opens for a plug-in file, and a video takes its place', () => {
    const close = vi.fn();
    // The handle that open returns has nothing but close, by which the test sees the first window
    // go.
    vi.mocked(open).mockReturnValue({ close } as never);
    command('OpenSwf', 'a.swf', '2000', '300', 'false', 'false');
    command('OpenVideo', 'v.flv', '400', '301', 320, 240, 9, 'true', 50, 'true', ...bars, 'flv', 3);
    expect(close).toHaveBeenCalledOnce();
    const base = 'http://course.test/older/content/';
    const all = 'status=1, toolbar=1, location=1, menubar=1, scrollbars=1, resizable=1';
    // The video lies at (800 - 400) / 2 = 200 and (600 - 301) / 2 = 149.5, which is the middle of
    // this window's size, not of the screen's.
    expect(vi.mocked(open).mock.calls).toEqual([
      [
        `${base}swf.html?path=content&file=a.swf&w=2000&h=300`,
        'SwfWnd',
        `width=1000, height=300, ${all}`,
      ],
      [
        `${base}VideoPlayer.html?exUrl=v.flv&exWndWidth=400&exWndHeight=301&exWidth=320&exHeight=240&exDuration=9&exPlaybar=true&exVolume=50&exAutoPlay=true&exType=flv&exASVersion=3`,
        'Video',
        'width=400, height=301, status=1, toolbar=1, menubar=1, scrollbars=1, resizable=0, left=200, screenX=200, top=149.5, screenY=149.5',
      ],
    ]);
  });

  it('is sized until the course fits', () => {
    const sizes: number[][] = [];
    vi.stubGlobal('screen', { availWidth: 1600, availHeight: 1200 });
    vi.spyOn(window.top as Window, 'resizeTo').mockImplementation((width, height) => {
      sizes.push([width, height]);
      // The browser has 20 pixels at the sides, and 100 above.
      sizeWindow(width - 20, height - 100);
    });
    // The beforeEach above left exactly the course's size, at which ResizeOptimal would return
    // without sizing.
    sizeWindow(500, 500);
    ResizeBrowser('optimal');
    vi.advanceTimersByTime(5000);
    // The first guess is the course plus 30 each way. It leaves 810 by 530 for the page, so
    // AddWindowFrame corrects it to 800 + 830 - 810 = 820 and 600 + 630 - 530 = 700.
    expect(sizes).toEqual([
      [830, 630],
      [820, 700],
    ]);
    // Five checks, not the ten that 5000 ms have room for: CheckSize stops its interval once the
    // count passes 4.
    expect([innerWidth, innerHeight, g_nIntervalCount]).toEqual([800, 600, 5]);
  });
});
