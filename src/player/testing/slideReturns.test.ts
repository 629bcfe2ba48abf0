// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import type { ActionRecord, TimelineCue, TriggerRecord } from '../../course-data/index.ts';
import { type Dice, dice } from './dice.ts';
import { questionSlide } from './quizCourse.ts';
import { hide, hideLayer, setVariable, show, showLayer } from './records.ts';
import { openScreen, type Screen } from './screen.tsx';
import { waysBack } from './waysBack.ts';

// A learner does this and that on a slide, leaves it and comes back. It is what it was before.

beforeEach(() => {
  // Each run begins with empty storage, so a course only comes back to what it has stored itself.
  localStorage.clear();
  // The objects have no drawings.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});

/**
 * Also reaches into layers: 'film.star' becomes '_player.scene.hub.film.star'.
 */
const at = (id: string) => `_player.scene.hub.${id}`;
const objRef = (id: string) => ({ type: 'string', value: at(id) }) as const;

/**
 * One tween fills the whole 100 ms, and `part` is the key under which its path stands, such as
 * 'alpha'.
 */
const moving = (id: string, part: string, segment: object) => ({
  id,
  duration: 100,
  tweens: [{ time: 0, duration: 100, [part]: { duration: 100, path: [segment] } }],
});
const line = { type: 'line', anchora: { x: 0, dx: 0, y: 0, dy: 0 } };
/**
 * One object shared by both cards and stars alike: 'card', 'lamp' and the 'star' of each layer can
 * all change state and run these animations.
 */
const record = {
  resume: true,
  states: ['red', 'blue'].map((name) => ({ kind: 'state', name, data: {} })),
  animations: [
    moving('Fade', 'alpha', { start: 100, dstart: 0, end: 0, dend: 0 }),
    moving('Go', 'position', { ...line, anchorb: { x: 200, dx: 0, y: 40, dy: 0 } }),
    moving('Turn', 'rotation', { start: 0, dstart: 0, end: 90, dend: 0 }),
  ],
} as object;

/** Milliseconds. */
const CUE_DISTANCE = 600;
/**
 * 0, 600, 1200, 1800 and 2400. `actAtRandom` counts on cues of the base layer standing at
 * multiples of the distance.
 */
const CUE_TIMES = [0, 1, 2, 3, 4].map((count) => count * CUE_DISTANCE);
/**
 * Named as seen from the slide; they have to match the objects and layers that `randomCourse` puts
 * there.
 */
const OBJECTS = ['card', 'lamp', 'film.star', 'note.star'];
const LAYERS = ['film', 'note'];
const BUTTONS = ['one', 'two', 'three', 'four', 'five'];

/** Whatever an author may want a press, a cue or a change to do on the slide. */
function randomAction(dice: Dice): ActionRecord {
  // Object and layer are drawn before the action is chosen, so these draws are spent even if the
  // action needs neither.
  const id = dice.among(OBJECTS);
  const layer = at(dice.among(LAYERS));
  // Spread over a plain `hide`, this replaces its 'appear' and names the animation to run.
  const fading = { transition: 'custom', animationId: 'Fade' };
  return dice.among<() => object>([
    () => show(at(id)),
    () => hide(at(id)),
    () => ({ ...hide(at(id)), ...fading }),
    () => ({ kind: 'exe_animation', id: dice.among(['Go', 'Turn']), objRef: objRef(id) }),
    () => ({
      kind: 'setobjstate',
      objRef: objRef(id),
      stateRef: { type: 'string', value: dice.among(['red', 'blue', '_default']) },
    }),
    () => ({
      kind: 'set_enabled',
      objRef: objRef(id),
      enabled: { type: 'boolean', value: dice.happens() },
    }),
    () => ({ kind: 'bringtofront', objRef: objRef(id) }),
    () => ({
      kind: 'moveto',
      objRef: objRef(id),
      xPos: { type: 'number', value: dice.among([0, 50]) },
      yPos: { type: 'number', value: 0 },
    }),
    () => setVariable(at('word'), dice.among(['some', 'none'])),
    () => showLayer(layer),
    () => hideLayer(layer),
  ])() as ActionRecord;
}

/**
 * The times are drawn one by one, so cues may be out of order or share a time.
 */
const randomCues = (dice: Dice, times: readonly number[]): TimelineCue[] =>
  Array.from({ length: dice.below(4) }, () => ({
    time: dice.among(times),
    actions: [randomAction(dice)],
  }));

/**
 * Any change to the number or order of draws in here gives each seed another course, and the
 * chosen seeds would no longer stand for the same cases.
 */
function randomCourse(dice: Dice) {
  const question = questionSlide('hub');
  // This trigger needs an object and a property, which `on` cannot carry, so it goes into the
  // slide's `events` directly.
  const change: TriggerRecord = {
    kind: 'onpropchanged',
    objRef: dice.among(OBJECTS),
    propname: dice.among(['OnStage', 'Enabled', 'ObjectState']),
    actions: [randomAction(dice)],
  };
  // A button's action is settled here, so pressing it again repeats the same one.
  const buttons = BUTTONS.map((id) => ({ id, on: { onrelease: [randomAction(dice)] } }));
  const judge: ActionRecord = { kind: 'eval_interaction', interactionId: 'question' };
  // One button sets the choice and the other has it judged. They are pressed at random, so judging
  // may come first, or not at all.
  const answers = [
    { id: 'right', on: { onrelease: [setVariable(at('choice'), 'choices.right')] } },
    { id: 'submit', on: { onrelease: [judge] } },
  ];
  // Cues, objects and layers replace any that the question brings, while its variables are kept
  // and 'word' is added. Slide, base layer and layers are all set to resume.
  const hub = {
    ...question,
    slide: { ...question.slide, resume: true, events: [change] },
    record: { resume: true },
    variables: [
      ...(question.variables ?? []),
      { kind: 'variable', name: 'word', type: 'string', value: 'none' } as const,
    ],
    cues: randomCues(dice, CUE_TIMES),
    objects: [
      ...['card', 'lamp'].map((id) => ({ id, isShown: dice.happens(0.7), record })),
      ...[...buttons, ...answers],
    ],
    layers: LAYERS.map((id) => ({
      id,
      duration: 400,
      record: { resume: true, pauseParent: dice.happens(0.3) },
      cues: randomCues(dice, [0, 300]),
      objects: [{ id: 'star', record }],
    })),
  };
  const stored = { resume: { id: 'course', flashresume: true } as never };
  return { slides: [hub, { id: 'sea' }], record: stored };
}

/** Tells what the learner has done. What they have set moving comes to its end. */
function actAtRandom(dice: Dice, screen: Screen): string[] {
  // At least one step. Each is carried out as its text is made, so the list is in the order of
  // what happened.
  const steps = Array.from({ length: 1 + dice.below(8) }, () => {
    const id = dice.among(['right', 'submit', ...BUTTONS]);
    if (dice.happens(0.7)) {
      screen.press(id).release();
      // Read from the object itself, so that a failing test tells what the button did and not only
      // its name.
      const [trigger] = screen.object(id).events() ?? [];
      return `press ${JSON.stringify(trigger?.actions)}`;
    }
    const ms = dice.below(10) * 100;
    screen.frames.play(ms);
    return `wait ${ms}`;
  });
  // Enough for a layer opened by the last press: its cues come no later than 300, its timeline
  // lasts 400, and an animation takes 100.
  screen.frames.play(900);
  // Nothing moves, and no cue is to run in the few frames that go by on the way back.
  const time = screen.slide().getBaseLayer().timeline().elapsedTime();
  // From 1300, which is 100 past a cue time, this plays 600 - 100 + 450 = 950. If the timeline
  // keeps going, it stands at 2250, some 150 before the next cue time.
  screen.frames.play(CUE_DISTANCE - (time % CUE_DISTANCE) + 450);
  return steps;
}

const PROPS = [
  'OnStage',
  'ObjectState',
  'Enabled',
  'RawXPos',
  'Rotation',
  'Alpha',
  'depth',
] as const;

/**
 * Takes down plain values only, so that two looks can be compared though the objects and elements
 * behind them may be new. Classes are sorted, as their order does not matter, and hidden elements
 * are left out.
 */
function lookAt({ page, slide }: Screen) {
  const layers = slide().slideLayers();
  // Closed layers count here too, while `open` names only the active ones.
  const objects = layers.toArray().flatMap(({ objectIndex }) => objectIndex);
  return {
    open: layers.activeLayers.map(({ id }) => id),
    variables: slide()
      .variables()
      .map((variable) => variable.value()),
    answers: slide()
      .interactions()
      .map((question) => question.getResult()),
    objects: objects.map((object) => [
      object.absoluteId,
      ...PROPS.map((name) => object.prop(name)),
    ]),
    page: [...page.querySelectorAll<HTMLElement>('.slide-object')]
      .filter((element) => !element.closest('.hidden'))
      .map(({ className, style, dataset }) => [
        dataset.modelId,
        className.split(' ').sort(),
        style.cssText,
      ]),
  };
}

/** In each of these something once came back otherwise. */
const SEEDS = [4, 8, 11, 12, 14, 20, 30, 52];

// Every seed is paired with every way back; a way brings its name for the title and the function
// that goes it.
it.each(SEEDS.flatMap((seed) => waysBack.map((way) => [seed, ...way] as const)))(
  'seed %i is what it was, %s',
  (seed, _way, comeBack) => {
    // The same dice first build the course and then choose the steps, so the seed alone settles
    // both.
    const chance = dice(seed);
    const sketch = randomCourse(chance);
    // Opens the same sketch anew each time, for ways back that need to open the course again.
    const start = () => openScreen(sketch);
    let screen = start();
    const steps = actAtRandom(chance, screen);
    const before = lookAt(screen);
    // The way back may return another screen, so from here on only that one is looked at and
    // closed.
    screen = comeBack(screen, start);
    screen.frames.next();
    expect(lookAt(screen), `seed ${seed}:\n${steps.join('\n')}`).toEqual(before);
    screen.close();
  },
);
