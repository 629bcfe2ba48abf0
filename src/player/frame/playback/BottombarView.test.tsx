// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ControlLayout, ControlSettings } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { Player } from '../../course/frame/Player.ts';
import '../../stage/gestures/newPress.ts';
import { type OpenCourse, openCourse } from '../../testing/openCourse.ts';
import { addTo, type SlideSketch } from '../../testing/records.ts';
import { render } from '../../view/view.ts';
import { BottombarView } from './BottombarView.tsx';

/**
 * Leaves out the volume, so the test of the sound sends a layout of its own.
 */
const layout = { previous: true, next: true, submit: true, seekbar: true, pauseplay: true };
/**
 * openBar fills these three anew, so a test has to call it before it uses any helper below.
 */
let page: HTMLElement;
let course: OpenCourse;
let player: Player;

/** The bar below the first of these slides, and what the course hears of its buttons. */
function openBar(slides: SlideSketch[], controls: ControlSettings = {}): string[] {
  course = openCourse({ slides, windows: ['LightboxWnd'] });
  player = new Player();
  player.set({ controlOptions: { controls } });
  page = document.body.appendChild(document.createElement('div'));
  // Sent before the bar is drawn: the bar cannot hear this event and has to pick up the layout
  // that is already in force.
  pubSub.trigger(events.controlLayout.CHANGED, layout as ControlLayout, '_frame');
  draw();
  // Listening starts after the drawing. The array is returned empty and fills while the test goes
  // on.
  const heard: string[] = [];
  pubSub.on(events.presentation.ON_OBJECT_EVENT, (name) => heard.push(name));
  return heard;
}

const draw = () => render(<BottombarView player={player} slide={course.slide()} />, page);
const button = (kind: string) =>
  page.querySelector(`.slide-control-button-${kind}`) as HTMLButtonElement;
const frameKey = (key: string) =>
  pubSub.trigger(events.keyManager.FRAME_CONTROL_KEY, { [key]: true });

afterEach(() => {
  // Lets the bar unmount properly, which removing the element alone would not do. The pubSub is
  // shared by all tests here.
  render(null, page);
  page.remove();
});

it('lets an action disable a button until the next layout', () => {
  const heard = openBar([{ id: 'one' }]);
  const change = { name: 'next', enable: false };
  pubSub.trigger(events.navcontrols.CHANGED, change);
  button('next').click();
  frameKey('RIGHT');
  // The button is marked by an ARIA attribute, and the empty list proves that neither the click
  // nor the key got through.
  expect(button('next').getAttribute('aria-disabled')).toBe('true');
  expect(heard).toEqual([]);

  // The very same layout as before is enough to lift the ban.
  pubSub.trigger(events.controlLayout.CHANGED, layout as ControlLayout, '_frame');
  button('next').click();
  frameKey('RIGHT');
  expect(heard).toEqual(['next_pressed', 'next_pressed']);
});

it('keeps the learner on a locked slide, but takes answers', () => {
  const heard = openBar([{ id: 'locked', slide: { slideLock: true } }]);
  // Three clicks and one key are tried, and just the answer gets through.
  for (const kind of ['previous', 'next', 'submit']) button(kind).click();
  frameKey('LEFT');
  expect(heard).toEqual(['submit_pressed']);
});

it('takes a double click on “Submit” for one, and each press on “Next”', () => {
  const heard = openBar([{ id: 'one' }]);
  // Starts a second ahead of the clock, so these clicks are later than any real event so far.
  let time = performance.now() + 1000;
  const click = (kind: string, after: number) => {
    time += after;
    // The time stamp of an event is read-only, so a property of the object itself has to cover it.
    const event = new MouseEvent('click', { bubbles: true });
    button(kind).dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: time }));
    // Emptying the array makes the result the count for this one click.
    return heard.splice(0).length;
  };
  // The second click comes 399 after the first and is dropped; the third, 401 after the second and
  // 800 after the first, counts. In the next row “Submit” is pressed 270 after its last press,
  // which would be too soon had “Next” not come between.
  expect([click('submit', 0), click('submit', 399), click('submit', 401)]).toEqual([1, 0, 1]);
  // Something else was pressed in between.
  expect([click('next', 90), click('next', 90), click('submit', 90)]).toEqual([1, 1, 1]);
});

it('leaves the arrow keys to a window above, though that has no buttons', () => {
  const heard = openBar([{ id: 'one' }, { id: 'two' }]);
  // The bar is not drawn again, so it still belongs to the first slide while the second lies above
  // it.
  course.goTo('two', 'LightboxWnd');
  frameKey('RIGHT');
  expect(heard).toEqual([]);
});

it('lets a finger leave the field that it was in before a button is heard', () => {
  const heard = openBar([{ id: 'one' }]);
  const field = page.appendChild(document.createElement('input'));
  field.addEventListener('blur', () => heard.push('written'));
  field.focus();
  // A plain event stands for the touch, so the lists of fingers have to be added by hand.
  const touch = { touches: [], changedTouches: [] };
  button('next').dispatchEvent(Object.assign(new Event('touchstart'), touch));
  // The order is the point: the field must have handled its blur before the button acts, or an
  // answer just typed could be missed.
  expect(heard).toEqual(['written', 'next_pressed']);
});

it('plays a slide that has ended from its start', () => {
  openBar([{ id: 'film', duration: 1000 }]);
  // 1100 is past the duration of 1000, so the slide has ended.
  course.frames.play(1100);
  const play = page.querySelector('.play-pause') as HTMLButtonElement;
  expect(document.body.className).not.toContain('timeline-playing');
  play.click();
  course.frames.play(100);
  // After 100 more the time is under 200. Had it gone on from the end, it would be at 1000 or
  // above.
  expect(course.slide().currentTimeline().elapsedTime()).toBeLessThan(200);
  expect(document.body.className).toContain('timeline-playing');
});

it('frees the seek bar once the slide has played to its end', async () => {
  // `readonly` locks the bar, and `readonlyOnce` limits that to the time before the slide first
  // ends.
  openBar([{ id: 'film', duration: 1000 }], { readonly: true, readonlyOnce: true });
  const seekBar = () => page.querySelector('input[aria-label="Seekbar"]') as HTMLInputElement;
  expect(seekBar().disabled).toBe(true);
  course.frames.play(1100);
  // The bar is drawn again some time after the slide ends, so the test polls for it.
  await expect.poll(() => seekBar().disabled).toBe(false);
});

it.each([
  ['moves along', {}, 1],
  ['does not move along one that only shows', { readonly: true }, 0],
])('a finger on the seek bar %s', (_words, controls, progress) => {
  openBar([{ id: 'film', duration: 1000 }], controls);
  // happy-dom lays nothing out, so the bar has no width and a finger at 5 is expected to land at
  // the very end, with a progress of 1. A bar that is read-only stays at 0.
  const touch = { touches: [], changedTouches: [], targetTouches: [{ pageX: 5 }] };
  const bar = page.querySelector('.progress-bar');
  bar?.dispatchEvent(Object.assign(new Event('touchstart'), touch));
  expect(course.slide().currentTimeline().progress()).toBe(progress);
});

it('shows that the sound is muted, and how loud it is after that', () => {
  openBar([{ id: 'film' }]);
  pubSub.trigger(events.controlLayout.CHANGED, { volume: true } as ControlLayout, '_frame');
  // Counts the parts of the icon that are made invisible, two of them while muted. The slider is
  // read along with it, as it must keep 0.8 throughout.
  const shown = () => [
    page.querySelectorAll('.volume path[opacity="0"]').length,
    (page.querySelector('#control-volume-slider input') as HTMLInputElement).value,
  ];
  expect(shown()).toEqual([0, '0.8']);
  pubSub.trigger(events.volume.TOGGLE);
  expect(shown()).toEqual([2, '0.8']);
  pubSub.trigger(events.volume.TOGGLE);
  expect(shown()).toEqual([0, '0.8']);
});

it('counts once what a key passes that is held on the seek bar', () => {
  const variables = [{ kind: 'variable', name: 'gulls', type: 'number', value: 0 } as const];
  // The cue lies at 100 of 1000, so the first step to 0.3 already passes it.
  const cues = [{ time: 100, actions: [addTo('#gulls', 1)] }];
  openBar([{ id: 'film', duration: 1000, variables, cues }]);
  const bar = page.querySelector('input') as HTMLInputElement;
  // Three keydown events without a keyup make a held key. The value is set before each input
  // event, as a browser would do it.
  for (const place of ['0.3', '0.6', '0.9']) {
    bar.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight' }));
    bar.value = place;
    bar.dispatchEvent(new Event('input'));
  }
  document.dispatchEvent(new KeyboardEvent('keyup'));
  const slide = course.slide();
  // The steps to 0.6 and 0.9 must not count the cue again, so the variable ends at 1 although the
  // bar moved three times.
  expect([slide.currentTimeline().progress(), slide.variables().get('gulls')?.value()]).toEqual([
    0.9, 1,
  ]);
});
