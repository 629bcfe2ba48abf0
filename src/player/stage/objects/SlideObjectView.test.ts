// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import type { SlideObjectRecord } from '../../../course-data/index.ts';
import { hide, show } from '../../testing/records.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';
import { ButtonSlideObjectView } from './ButtonSlideObjectView.tsx';
import { innardViewOf } from './innard.ts';
import { stylesOf } from './placement.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

let stage: Stage | undefined;

// The body is emptied as well, because some tests add an element to it that is not the stage's
// own.
afterEach(() => {
  stage?.close();
  stage = undefined;
  document.body.innerHTML = '';
  vi.restoreAllMocks();
});

/**
 * A complete placement for objects inside groups, turning about its own middle: 50 and 20 are half
 * of 100 and 40.
 */
const whole = {
  xPos: 0,
  yPos: 0,
  width: 100,
  height: 40,
  rotation: 0,
  rotateXPos: 50,
  rotateYPos: 20,
  scaleX: 100,
  scaleY: 100,
  alpha: 100,
  depth: 1,
};

/** An object inside a group. */
const part = (id: string, more: object = {}) => ({ kind: 'button', id, ...whole, ...more });
const group = (...objects: object[]) =>
  ({ kind: 'objgroup', objects }) as unknown as Partial<SlideObjectRecord>;

/**
 * Looked up anew at each call, so it gives the view that the object has at that moment.
 */
const viewOf = (id: string) => stage?.object(id).currView as SlideObjectView;

// Rounding comes after the window's scale: 10.4 * 1.5 is 15.6 and gives 16, where rounding first
// would give 15. The turning point is scaled too, from 50 and 20 to 75 and 30.
it('stands on whole pixels of the window, however large that is', () => {
  const record = { kind: 'button', ...whole, xPos: 10.4, yPos: 20, alpha: 50 } as const;
  stage = openStage({ objects: [{ id: 'a', record }] });
  expect(stylesOf(stage.object('a'), viewOf('a').state, 0, 1.5)).toMatchObject({
    transform: 'translate(16px, 30px) rotate(0deg) scale(1, 1)',
    transformOrigin: '75px 30px',
    width: '150px',
    opacity: '0.5',
  });
});

// The group's 30 degrees and the object's 10 make 40. Read from the right, the object is turned by
// 40, halved in width and turned back; with the group's own turn, the halving ends up along the
// slide's horizontal and not along the object's side.
it('is stretched along the slide when it lies in a turned group', () => {
  const inner = part('a', { rotation: 10, scaleX: 50 });
  stage = openStage({ objects: [{ id: 'g', record: { rotation: 30, ...group(inner) } }] });
  expect(stage.element('a').style.transform).toBe(
    'translate(0px, 0px) rotate(10deg) rotate(-40deg) scale(0.5, 1) rotate(40deg)',
  );
});

it('lacks what can not be drawn of it, and the rest of the slide is there', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Taken before the spy replaces it, or the call below would run into the mock again without end.
  const draw = ButtonSlideObjectView.prototype.getClassNames;
  vi.spyOn(ButtonSlideObjectView.prototype, 'getClassNames').mockImplementation(function (
    this: ButtonSlideObjectView,
  ) {
    if (this.props.model.id === 'b') throw new Error('no style');
    return draw.call(this);
  });
  const objects = [
    { id: 'g', record: group(part('b'), part('c')) },
    { id: 'd', record: { kind: 'button' } as const },
  ];
  stage = openStage({ objects });
  // The outer element is expected even for the object that fails; only the button inside it is
  // absent. Its neighbour in the group and the object outside are drawn.
  const isDrawn = (id: string) => stage?.element(id).querySelector('.btn') !== null;
  expect(['b', 'c', 'd'].map(isDrawn)).toEqual([false, true, true]);
  expect(warn).toHaveBeenCalledWith(expect.stringMatching(/`_player.scene.stage.g.b`.*no style/));
});

it('shows the name of a kind that it does not know, and reports it', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  stage = openStage({ objects: [{ id: 'a', record: { kind: 'hologram' as never } }] });
  expect(stage.element('a').textContent).toBe('hologram');
  expect(warn).toHaveBeenCalledWith(expect.stringMatching(/`hologram`.*`_player.scene.stage.a`/));
  // Every plain object inherits a property of this name, so a careless lookup by kind would find
  // something here.
  expect(innardViewOf('constructor')).toBeUndefined();
});

it('tells screen readers its name and state as they are now', () => {
  // The second label has no variable in it, so a later change of the story must leave it as it is.
  // The first has to follow the variable without a change of state.
  const label = (altText: string, accState = 0) => ({ accState, textdata: { altText } });
  const record = {
    kind: 'button',
    accType: 'checkbox',
    data: label('Story: %_player.story%'),
    states: [{ kind: 'state', name: 'picked_Disabled', data: label('Picked', 1 + 16) }],
  } as unknown as SlideObjectRecord;
  stage = openStage({ objects: [{ id: 'a', record }] });
  const element = stage.element('a');
  stage.presentation.variables().get('story')?.changeValue('once');
  expect(element.getAttribute('aria-label')).toBe('Story: once');
  stage.object('a').prop('ObjectState', 'picked_Disabled');
  stage.presentation.variables().get('story')?.changeValue('twice');
  expect(element.getAttribute('aria-label')).toBe('Picked');
  expect(element.getAttribute('aria-checked')).toBe('true');
  expect(element.getAttribute('aria-disabled')).toBe('true');
});

it('is released by a key with all that it lies in, but for what is locked', () => {
  const inner = part('a', { events: [{ kind: 'onrelease', actions: tell('a') }] });
  const on = { onrelease: tell('group') };
  stage = openStage({ objects: [{ id: 'g', on, record: group(inner, part('b')) }] });
  // What was heard before is cut off, so each result holds only what this key set off. The release
  // goes from the object outwards, hence 'a' before 'group'.
  const press = (id: string) => {
    const before = stage?.heard() ?? '';
    const isUsed = viewOf(id).onActionKey(viewOf(id), true);
    const isDisabled = stage?.element(id).matches('[aria-disabled=true]');
    return [isUsed, stage?.heard().slice(before.length).trim(), isDisabled];
  };
  expect(press('a')).toEqual([true, 'a group', false]);
  // A locked group falls silent itself but does not lock a part that has its own events. The part
  // without any counts as disabled along with the group. The key is used up in each case, even
  // when nothing is heard.
  stage.object('g').prop('Enabled', false);
  expect(press('a')).toEqual([true, 'a', false]);
  expect(press('b')).toEqual([true, '', true]);
  stage.object('a').prop('Enabled', false);
  expect(press('a')).toEqual([true, '', true]);
});

it.each([
  ['a picture', {}, 'out out out'],
  // The second key makes it small again.
  ['a picture that grows', { zoomdata: { imagedata: {}, html5data: {} } }, 'out out'],
])('is released by the keyboard as %s, too', (_, zoom, heard) => {
  document.body.insertAdjacentHTML('beforeend', '<div id="presentation-canvas">');
  const record = { kind: 'image', ...zoom } as unknown as SlideObjectRecord;
  stage = openStage({ objects: [{ id: 'a', on: { onrelease: tell('out') }, record }] });
  // With zoom the first press releases the picture and makes it large, the second only closes it,
  // and the third releases it again: two in place of three.
  for (let count = 0; count < 3; count += 1) viewOf('a').onActionKey(viewOf('a'), true);
  expect(stage.heard()).toBe(heard);
});

it('leaves the next click alone when its picture is closed just before it is large', () => {
  document.body.insertAdjacentHTML('beforeend', '<div id="presentation-canvas">');
  const record = { kind: 'image', zoomdata: { imagedata: {}, html5data: {} } } as never;
  stage = openStage({ objects: [{ id: 'a', record }] });
  const press = () => viewOf('a').onActionKey(viewOf('a'), true);
  press();
  stage.frames.play(240);
  press();
  stage.frames.play(1000);
  // It has to be cancelable, or defaultPrevented would stay false even if a leftover listener had
  // tried to stop the click.
  const click = new MouseEvent('click', { bubbles: true, cancelable: true });
  document.body.dispatchEvent(click);
  expect(click.defaultPrevented).toBe(false);
});

it('counts in a state group only where its state lets it', () => {
  // Only 'b' is named, so of the two clicks below just the second reaches the group. In the state
  // 'elsewhere', which the record does not define, a click on 'b' adds nothing either.
  const clickdef = [{ kind: 'objref', type: 'string', value: '_this.b' }];
  const record = {
    ...group(part('a'), part('b')),
    kind: 'stategroup',
    actionstates: [{ kind: 'state', name: '_default', actions: [], clickdef }],
  } as unknown as SlideObjectRecord;
  const on = { onrelease: tell('group') };
  stage = openStage({ objects: [{ id: 'g', on, record }] });
  for (const id of ['a', 'b']) {
    stage.mouse(id, 'mousedown');
    stage.mouse(id, 'mouseup');
  }
  expect(stage.heard()).toBe('group');
  stage.object('g').prop('ObjectState', 'elsewhere');
  stage.mouse('b', 'mousedown');
  stage.mouse('b', 'mouseup');
  expect(stage.heard()).toBe('group');
});

it('comes and goes by its class alone, and is drawn again for whatever else changes', () => {
  const record = { ...group(part('a')), kind: 'stategroup' } as Partial<SlideObjectRecord>;
  stage = openStage({ objects: [{ id: 'g', record }] });
  const [object, element] = [stage.object('g'), stage.element('g')];
  // Spied on after the first draw, which therefore does not count. The three draws expected at the
  // end belong to Alpha at 50, 40 and 30; a change of OnStage adds none, whether alone or together
  // with Alpha.
  const draw = vi.spyOn(viewOf('g'), 'render');
  // Both the outer element and the view inside it carry the class, and they have to agree.
  const isHidden = () =>
    [element, element.firstElementChild].map((each) => each?.classList.contains('hidden'));
  object.prop('OnStage', false);
  expect(isHidden()).toEqual([true, true]);
  object.prop('OnStage', true);
  expect(isHidden()).toEqual([false, false]);
  expect(draw).not.toHaveBeenCalled();
  object.prop('Alpha', 50);
  expect(isHidden()).toEqual([false, false]);
  for (const Alpha of [40, 30]) {
    object.prop({ OnStage: false, Alpha });
    expect(isHidden()).toEqual([true, true]);
    object.prop('OnStage', true);
  }
  expect(draw).toHaveBeenCalledTimes(3);
});

it('tells once that it has come or gone, however a seek tosses it about', () => {
  const cues = [
    { time: 1000, actions: [show('g')] },
    { time: 3000, actions: [hide('g')] },
  ];
  const objects = [{ id: 'g', isShown: false, record: group(part('a')) }];
  stage = openStage({ objects, cues });
  const heard: boolean[] = [];
  const inner = stage.object('a');
  inner.on('trueVisibilityChanged', (isVisible) => heard.push(isVisible));
  // The object itself is on stage from here on, but its group is not, so what it truly shows has
  // not changed and nothing may be told.
  inner.prop({ OnStage: true, TimelineControlled: false });
  stage.frames.next();
  expect(heard).toEqual([]);

  const timeline = stage.slide().getBaseLayer().timeline();
  // The seek to 1500 passes the show at 1000, and the one to 3500 passes the hide at 3000. Those
  // to 2000 and 4000 change nothing in the end, so four seeks give two reports.
  for (const time of [1500, 2000, 3500, 4000]) timeline.seek(time);
  expect(heard).toEqual([true, false]);
});
