/*
 * Lets the page around a preview steer the player by messages. `initialize` keeps the player and
 * the course and starts listening; from then on a message goes through `onMessage` and `answerTo`
 * to one entry of `methods`, and its result or error is posted back as text. Notices take the same
 * way out through `write` and `send`, but carry no id. The methods rely on the player and course
 * that `initialize` has stored, so it has to run first.
 */
import type { ControlLayout, ControlOptions, VariableValue } from '../../course-data/index.ts';
import { refs } from '../base/constants.ts';
import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import { pubSub } from '../base/pubSub.ts';
import { resolver } from '../base/resolver.ts';
import { prefixWithPlayer } from '../base/utils.ts';
import type { Player } from '../course/frame/Player.ts';
import type { Presentation } from '../course/scenes/Presentation.ts';
import type { Slide } from '../course/slide/Slide.ts';
import { actionManager } from '../course/triggers/actionManager.ts';
import type { Variable } from '../course/variables/Variable.ts';
import { stringTabler } from '../view/stringTabler.ts';
import { isVariable, setVariable } from './courseVariables.ts';

let player: Player;
let presentation: Presentation;

/**
 * The authoring tool shows its preview in a frame. Its page asks by JSON-RPC 2.0 for slides, for
 * values, or for another look of the player's frame; and hears of what the player leaves to it.
 */
export const previewHelper = {
  initialize(frame: Player, course: Presentation): void {
    if (!course.isPreview()) return;
    // A window that isn't framed is its own parent, so every notice would come back to the player
    // itself.
    if (window.parent === window) {
      report('initialize', 'Cannot load parent window');
      return;
    }
    player = frame;
    presentation = course;
    addEventListener('message', onMessage);
    pubSub.on(events.preview.NOTIFY, notify);
    // Last, so that a page which asks as soon as it hears this already finds the listener in
    // place.
    notify('PREVIEW_FRAME_READY');
  },
};

const report = throwError('previewHelper');

/** Answers with what the asking page gets; nothing counts as null. */
const methods = {
  getValue(path: string): unknown {
    const found = find(path);
    // Anything but a variable is returned as it was found. If it can't be written as JSON, for
    // example because it refers to itself, `answerTo` turns that into an error.
    return isVariable(found) ? found.value() : found;
  },

  gotoSlide(slideId: string): void {
    // The path isn't looked up here, so an answer of null means only that the request went out,
    // not that there is such a slide.
    pubSub.trigger(events.request.NEXT_SLIDE, prefixWithPlayer(slideId));
  },

  overrideOrientations(orientations: unknown): void {
    player.set({ orientations } as never);
  },

  resetPlayer(slideId: string): void {
    const startslideid = prefixWithPlayer(slideId);
    actionManager.executeAction({ kind: 'reset_player', startslideid }, { context: presentation });
  },

  resetSlide(path: string): void {
    const found = find(path);
    if (!isSlide(found)) throw new Error(`Object at "${path}" is not a slide`);
    found.reset();
  },

  setVariable(path: string, value: VariableValue): void {
    const found = find(path);
    if (!isVariable(found)) throw new Error(`Object at "${path}" is not a variable`);
    // A variable without an absolute id stays as it is, and the page still gets null.
    setVariable(presentation, found as Variable, value);
  },

  setBackgroundColor(colour: string): void {
    document.body.style.background = colour;
  },

  setStringTable(table: string): void {
    stringTabler.reInit(JSON.parse(table));
  },

  setColorScheme(scheme: string): void {
    const { css, name } = JSON.parse(scheme);
    // Replaces the text of the one style element, so a new scheme doesn't pile up on the last. The
    // rules are in place before the listeners hear of the change.
    previewStyle().textContent = css;
    pubSub.trigger(events.scheme.CHANGED, name);
  },

  setControlOptions(optionsText: string, layoutText: string): void {
    const options: ControlOptions = JSON.parse(optionsText);
    const layout: ControlLayout = JSON.parse(layoutText);
    // The button needs both: options that allow captions and a layout that has them. If either is
    // missing, it is hidden.
    const hasCaptions = options.controls?.closed_captions && layout.closed_captions;
    const settings = globalThis.globals;
    // Raised before the first event, so that listeners can tell an update of the preview from
    // other changes.
    if (settings) settings.isUpdatingPreview = true;
    try {
      pubSub.trigger(events.controlOptions.CHANGED, options);
      pubSub.trigger(events.controlLayout.CHANGED, layout, refs.FRAME);
      pubSub.trigger(hasCaptions ? events.captions.SHOW_BUTTON : events.captions.HIDE_BUTTON);
    } finally {
      // Lowered even if a listener throws; the error still travels on and becomes the answer.
      if (settings) settings.isUpdatingPreview = false;
    }
  },
};

function onMessage({ source, data }: MessageEvent): void {
  if (source !== window.parent) return;
  const request = parse(data);
  // JSON has no undefined, so that value can only mean text that didn't parse, and it gets no
  // answer. `Object` lets plain values be taken apart: the text `null` becomes an empty object and
  // is answered with an error and the id null.
  if (request !== undefined) send(answerTo(Object(request)));
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

function answerTo({ id = null, method, params = [] }: Record<string, unknown>): string {
  try {
    // Only own names count, otherwise a request could call what `methods` inherits, such as
    // `constructor`.
    if (!Object.hasOwn(methods, method as string)) throw new Error(`There is no method ${method}`);
    // Called without its object, so an entry of `methods` must not use `this`.
    const run = methods[method as keyof typeof methods] as (...args: unknown[]) => unknown;
    // JSON would drop an undefined result, leaving an answer with neither result nor error.
    // Spreading and writing happen inside the `try`, so params that aren't a list are answered
    // with an error too.
    return write({ id, result: run(...(params as unknown[])) ?? null });
  } catch (error) {
    return write({ id, error: { code: -1, message: String((error as Error).message) } });
  }
}

/** JSON would make null of data that aren't there. */
const notify = (notice: string, data?: unknown): void =>
  send(write({ method: 'notifyPreview', params: data === undefined ? [notice] : [notice, data] }));

const write = (message: object): string => JSON.stringify({ jsonrpc: '2.0', ...message });

/** Whatever page the authoring tool has: it alone knows its address. */
const send = (text: string): void => window.parent.postMessage(text, '*');

function find(path: string): unknown {
  const found = resolver.resolvePath(prefixWithPlayer(path), { optional: true });
  // Only null and undefined count as missing; 0, false or an empty text would pass.
  if (found == null) throw new Error(`No object exists at path "${path}"`);
  return found;
}

/**
 * `in` throws on plain values, hence `Object`. The mere presence of the property decides, not its
 * value.
 */
const isSlide = (found: unknown): found is Slide => 'isSlide' in Object(found);

function previewStyle(): HTMLElement {
  const id = 'player-preview-css';
  const present = document.getElementById(id);
  if (present) return present;
  const style = document.createElement('style');
  style.id = id;
  document.body.append(style);
  return style;
}
