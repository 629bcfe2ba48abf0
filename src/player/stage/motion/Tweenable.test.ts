// @vitest-environment happy-dom
import { afterEach, expect, it } from 'vitest';
import type { ActionRecord, AnimationRecord } from '../../../course-data/index.ts';
import { hide, type SlideSketch, show, showLayer } from '../../testing/records.ts';
import { openStage, type Stage, tell } from '../../testing/stage.ts';

let stage: Stage;

afterEach(() => stage.close());

/**
 * Linear easing makes half the time half the way, so the numbers below can be worked out: 500 ms
 * into a fade from 100 to 50 the box stands at 75 percent and 25 of its 50 pixels.
 */
const attribute = { easing: 'linear', easingdir: 'none', duration: 1000 } as const;

/** A second's way to the right, while the object fades. */
const fade = (id: string, from: number, to: number): AnimationRecord => ({
  id,
  duration: 1000,
  tweens: [
    {
      time: 0,
      alpha: { ...attribute, path: [{ start: from, end: to }] },
      position: {
        ...attribute,
        path: [{ anchora: { x: '$RawXPos', y: 0 }, anchorb: { x: '$RawXPos', dx: 50, y: 0 } }],
      },
    },
  ],
});

const animations = [fade('Entrance', 0, 100), fade('Exit', 100, 0), fade('Drift', 100, 50)];

const custom = (action: ActionRecord, animationId: string) =>
  ({ ...action, transition: 'custom', animationId }) as ActionRecord;
const enter = custom(show('box'), 'Entrance');
/**
 * The path starts from whoever acts. A button beside the box and the layer above it both find the
 * box in their parent, while the slide's own cue, which runs enter, names it directly.
 */
const leave = custom(hide('_parent.box'), 'Exit');
const drift = (isBack = false): ActionRecord => ({
  kind: 'exe_animation',
  id: 'Drift',
  objRef: { type: 'string', value: '_parent.box' },
  reverse: { type: 'boolean', value: isBack },
});

const button = (id: string, ...actions: ActionRecord[]) => ({
  id,
  on: { onrelease: actions },
  record: { kind: 'button' } as const,
});

/** A box that can be animated, and a button for each way to do so. */
function open({ isShown = true, ...slide }: Partial<SlideSketch> & { isShown?: boolean } = {}) {
  const on = {
    ontransitionincomplete: tell('in'),
    ontransitionoutcomplete: tell('out'),
  };
  const record = { kind: 'button', resume: true, animations } as object;
  const buttons = [button('exit', leave), button('drift', drift()), button('back', drift(true))];
  stage = openStage({ objects: [{ id: 'box', isShown, on, record }, ...buttons], ...slide });
}

/** Percent of opacity, and pixels from the left. */
function look() {
  const { opacity, transform } = stage.element('box').style;
  // Takes the x of either form: in 'matrix(1, 0, 0, 1, 25, 0)' four values are skipped and 25 is
  // caught. A transform that fits neither gives NaN, and so does a negative x.
  const [, x] = /(?:translate\(|matrix\((?:[^,]+, ){4})([\d.]+)/.exec(transform) ?? [];
  return [Number(opacity) * 100, Number(x)];
}

const isShown = () => stage.object('box').prop('OnStage');

it('sets out with the first cue of its layer, however often that opens', () => {
  const star = { id: 'star', record: { kind: 'button', animations } as object };
  const move = { ...drift(), objRef: { type: 'string', value: 'star' } } as ActionRecord;
  open({ layers: [{ id: 'sky', objects: [star], cues: [{ time: 0, actions: [move] }] }] });
  const sky = stage.slide().slideLayers().get('sky');
  // The second round must give the same 0.75 as the first: the star sets out from 100 again and
  // not from where the closing layer left it.
  for (const _time of ['first', 'second']) {
    sky?.show();
    stage.frames.play(500);
    expect(Number(stage.element('star').style.opacity)).toBeCloseTo(0.75);
    sky?.hide();
  }
});

it('looks the same at a time, whether played to it or sought from either side', () => {
  open({ isShown: false, cues: [{ time: 1000, actions: [enter] }] });
  const timeline = stage.slide().currentTimeline();
  stage.frames.play(1500);
  expect(look()).toEqual([50, 25]);
  // The cue comes at 1000, so 1500 is the middle of the entrance. It is reached from after the
  // animation, from within it and from before the cue, where the box must be hidden again.
  for (const elsewhere of [3000, 1100, 0]) {
    timeline.seek(elsewhere);
    expect(isShown()).toBe(elsewhere > 0);
    timeline.seek(1500);
    expect(look()).toEqual([50, 25]);
  }
});

it('leaves whole, and is gone', () => {
  open();
  stage.press('exit').release();
  stage.frames.play(480);
  expect(look()).toEqual([50, 25]);
  stage.frames.play(600);
  // The box gets its resting look back as it is hidden, 100 and 0, and not the 0 and 50 on which
  // the exit ended. 'in' was heard when the stage opened with the box on it.
  expect([isShown(), ...look()]).toEqual([false, 100, 0]);
  expect(stage.heard()).toBe('in out');
});

it('is hidden all the same when another animation cuts its exit short', () => {
  open();
  stage.press('exit').release();
  stage.frames.play(500);
  stage.press('drift').release();
  // Half of the exit was still to come. The drift doesn't wait for it: the box is hidden at once
  // and 'out' is told.
  expect([isShown(), stage.heard()]).toEqual([false, 'in out']);
});

it('leaves also when the layer closes before that whose cue has asked for it', () => {
  open({ layers: [{ id: 'sky', cues: [{ time: 100, actions: [leave] }] }] });
  const sky = stage.slide().slideLayers().get('sky');
  sky?.show();
  stage.frames.play(600);
  const before = look();
  // The cue came at 100, so the exit is half done when its layer closes. It must neither jump nor
  // stop there, but run its other half and hide the box.
  sky?.hide();
  expect([before, look()]).toEqual([
    [50, 25],
    [50, 25],
  ]);
  stage.frames.play(600);
  expect([isShown(), ...look()]).toEqual([false, 100, 0]);
  expect(stage.heard()).toBe('in out');
});

it('stays where its motion has led it, and tells which one has ended', () => {
  open();
  // These replace the box's triggers once 'in' has been heard. Both name the same animation and
  // differ in reverse, so the words heard show whether the right one was chosen.
  stage.object('box').set('events', [
    { kind: 'onanimationcomplete', id: 'Drift', reverse: false, actions: tell('there') },
    { kind: 'onanimationcomplete', id: 'Drift', reverse: true, actions: tell('back') },
  ]);
  stage.press('drift').release();
  stage.frames.play(1100);
  expect([stage.heard(), ...look()]).toEqual(['in there', 50, 50]);
  stage.press('back').release();
  stage.frames.play(1100);
  expect([stage.heard(), look()[0]]).toEqual(['in there back', 100]);
});

it('plays on while the page draws it anew', () => {
  open();
  stage.press('drift').release();
  stage.frames.play(480);
  stage.object('box').prop({ Enabled: false, depth: 7 });
  // New properties must not throw the box back to its resting look. Its view holds the present
  // frame in tweenedConfig, from which redraw can restore it.
  expect(look()).toEqual([75, 25]);
});

const openSky = [showLayer('sky')];
const early = { on: { onbeforeslidein: openSky } };
const atStart = { on: { onslidestart: [drift()] } };

it.each<[string, Partial<SlideSketch>, Partial<SlideSketch>]>([
  ['at the start of one that a cue opens', { cues: [{ time: 0, actions: openSky }] }, atStart],
  ['at the start of one that was open before', early, atStart],
  ['with the first cue of such a one', early, { cues: [{ time: 0, actions: [drift()] }] }],
])('sets out below a layer that opens with the slide, %s', (_words, slide, layer) => {
  // pauseParent halts the slide as the layer opens, yet the box on that slide must still make its
  // whole way, since the layer is what set it going.
  open({ ...slide, layers: [{ ...layer, id: 'sky', record: { pauseParent: true } }] });
  stage.frames.play(2000);
  expect(look()).toEqual([50, 50]);
});

it('asks for frames only while something moves', () => {
  open();
  stage.press('drift').release();
  stage.frames.play(6000);
  expect(stage.frames.requested()).toBe(0);
});

it.each([
  ['drift', true, 50, 50],
  ['exit', false, 100, 0],
])('is remembered as its %s will leave it, and nothing moves', (name, isThere, alpha, x) => {
  open();
  stage.press(name).release();
  stage.frames.play(500);
  const before = look();
  const record = stage.object('box').getFullResumeData(true);
  // Asking for the record in mid-motion must not move the box. The record holds the end and not
  // the middle: a drift is restored at 50 and 50, an exit as hidden with its resting look.
  expect(look()).toEqual(before);
  stage.frames.play(1000);
  stage.object('box').setResumeData(record);
  expect([isShown(), ...look()]).toEqual([isThere, alpha, x]);
});
