import type { Ancestral } from '../base/ancestral.ts';
import { backtick, throwError } from '../base/errorManager.ts';
import type { Model } from '../base/Model.ts';
import { type Hook, hooksOf, type Mixin, mixInto } from '../base/mixer.ts';
import { Observable } from '../base/Observable.ts';
import { type ShortEventable, shortEventable } from '../base/shortEventable.ts';
import { type Subscribable, subscribable } from '../base/subscribable.ts';
import { shallowEqual } from '../base/utils.ts';
import { after, Deferred } from '../base/vow.ts';
import { detection } from '../device/detection.ts';
import { type Focusable, focusable } from './focusable.ts';
import type { Tabbable } from './keyboard/keyManager.ts';
import { type Stringable, stringable } from './stringable.ts';
import {
  Component,
  type ComponentChildren,
  type RefCallback,
  redrawSoon,
  rootElement,
} from './view.ts';

export interface ViewProps {
  model?: Model;
  /** The inner view of a slide object: it takes no focus and stands for no model. */
  isInnard?: boolean;
  /** The slide-frame object whose nested slide holds this view. */
  slideFrame?: BaseView;
  /** Player properties handed down, for views that don't mirror them themselves. */
  playerProps?: Record<string, unknown>;
  [name: string]: unknown;
}

export interface ViewState {
  isVisible?: boolean;
  /** The view holds the focus that Tab gave it; a click gives it no frame. */
  tabFocused?: boolean;
}

/** A model as views meet it. */
export interface ViewedModel extends Model, Ancestral {
  currView?: BaseView | null;
  isSlideObject?: boolean;
  prop?(name: string): unknown;
}

/** What views may declare; the base and the keyboard's focus call these when they are there. */
export interface BaseView<P extends ViewProps = ViewProps, S = object>
  extends Observable,
    Subscribable,
    ShortEventable,
    Stringable,
    Focusable {
  /** The view's name, by which others find it. */
  displayName: string;
  initialVisibility?: boolean;
  /** Draws the view. */
  template?(view: this): ComponentChildren;
  /** Draws it on mobile devices, where it looks different there. */
  mobileTemplate?(view: this): ComponentChildren;
  mixins?: readonly Mixin[];

  willMount?(): void;
  didMount?(): void;
  willUpdate?(nextProps: P, nextState: S & ViewState): void;
  didUpdate?(previousProps: P, previousState: S & ViewState): void;
  willUnmount?(): void;
  getInitialState?(): Partial<S>;
  /** One of the steps above, or `render`, has failed and was reported. */
  onFailure?(step: string): void;

  /** False keeps a changed view from being drawn again. */
  shouldUpdate?(nextProps: P, nextState: S & ViewState): boolean;
  enabledHook?(): boolean;
  /** Takes over all of the focusing. */
  stealFocus?(item: Tabbable, byClick?: boolean): void;
  releaseFocus?(item: Tabbable): void;
  /** Space or Enter on the focused item; true when the key was of use. */
  actionKeyCallback?(item: Tabbable, isEnter: boolean): boolean;
  /** An arrow on the focused item; true when the key was of use. */
  treeKeyCallback?(item: Tabbable, decrease: boolean, keys: unknown): boolean;
  /** Home or End on the focused item; true when the key was of use. */
  edgeKeyCallback?(item: Tabbable, isEnd: boolean): boolean;
  /** What to focus when the view is clicked. */
  getFocusTarget?(event: Event): Tabbable | undefined;
  /** What Tab stops at in a view of the frame, in its order. Asked anew at each Tab. */
  getTabbableItems?(): Tabbable[] | undefined;
  /** The element that scrolls back to its top when the view is focused. */
  getLayer?(): HTMLElement | undefined;
}

const BASE_MIXINS = [subscribable, shortEventable, stringable];
const report = throwError('baseView')('baseView');

/**
 * The base of every view. Set-up and tear-down go through the mixins in their order and then
 * through the view's own `willMount`, `didMount`, `willUpdate`, `didUpdate` and `willUnmount`; a
 * variant calls its base's with `super`.
 */
export class BaseView<P extends ViewProps = ViewProps, S = object> extends Component<
  P,
  S & ViewState
> {
  /** The root element, once mounted. */
  declare el?: HTMLElement;
  declare isMounted: boolean;
  /** Child views and elements by the names that the template gives them. */
  declare refs: Record<string, unknown>;
  declare focusClickListener?: (event: Event) => void;
  declare private hasFailed?: boolean;
  declare private refCallbacks: Record<string, RefCallback<unknown>>;

  constructor(props: P) {
    super(props);
    this.isMounted = false;
    this.refs = {};
    this.refCallbacks = {};
    this.state = { isVisible: this.initialVisibility ?? true } as S & ViewState;
    for (const state of this.runHooks('getInitialState')) Object.assign(this.state, state);
  }

  override componentWillMount(): void {
    if (!this.displayName) report('Must specify a `displayName`');
    this.runHooks('willMount');
  }

  override componentDidMount(): void {
    this.isMounted = true;
    this.el = rootElement(this);
    this.setOrRemoveTabManagement(true);
    this.linkModel(true);
    this.runHooks('didMount');
  }

  override shouldComponentUpdate(nextProps: P, nextState: S & ViewState): boolean {
    if (globalThis.globals?.isUpdatingPreview) return true;
    const isSame = shallowEqual(this.props, nextProps) && shallowEqual(this.state, nextState);
    return !isSame && (this.shouldUpdate?.(nextProps, nextState) ?? true);
  }

  override componentWillUpdate(nextProps: P, nextState: S & ViewState): void {
    this.runHooks('willUpdate', nextProps, nextState);
  }

  override componentDidUpdate(previousProps: P, previousState: S & ViewState): void {
    this.runHooks('didUpdate', previousProps, previousState);
  }

  override componentWillUnmount(): void {
    this.stopListening();
    this.setOrRemoveTabManagement(false);
    this.linkModel(false);
    this.runHooks('willUnmount');
    this.isMounted = false;
  }

  override render(): ComponentChildren {
    const template = (detection.isMobile && this.mobileTemplate) || this.template;
    if (this.hasFailed || !template) return null;
    return (this.attempt('render', template, [this]) as ComponentChildren) ?? null;
  }

  /** Something in the template that is no view itself has failed. */
  override componentDidCatch(error: unknown): void {
    reportFailure(this, 'render', error);
    this.onFailure?.('render');
    this.hasFailed = true;
    redrawSoon(this);
  }

  /** A reference callback that keeps a child view or element under a name in `refs`. */
  ref<T = unknown>(name: string): RefCallback<T> {
    this.refCallbacks[name] ??= (child) => {
      this.refs[name] = child;
    };
    return this.refCallbacks[name] as RefCallback<T>;
  }

  /** At the next display frame. */
  htmlReady(callback: () => void): void {
    requestAnimationFrame(() => callback());
  }

  /** At the second display frame from now. */
  afterHtmlReady(callback: () => void): void {
    this.htmlReady(() => this.htmlReady(callback));
  }

  /** Once the view and all that it lies in are shown, and one display frame later. */
  onShown(callback: () => void): void {
    const waits: Deferred[] = [];
    let model = this.props.model as ViewedModel | undefined;
    while (model) {
      // An object that its record has brought back may be on stage before it has a view.
      if (!model.prop?.('OnStage') && !model.currView?.isVisible()) {
        const shown = new Deferred();
        waits.push(shown);
        for (const event of ['shown', 'resume:shown'] as const)
          this.listenToOnce(model, event, () => shown.resolve());
      }
      model = model.getClosestAncestor((ancestor) => (ancestor as ViewedModel).currView) as
        | ViewedModel
        | undefined;
    }
    after(...waits).done(() => this.htmlReady(callback));
  }

  find<E extends Element = HTMLElement>(selector: string): E | undefined {
    return this.el?.querySelector<E>(selector) ?? undefined;
  }

  findAll<E extends Element = HTMLElement>(selector: string): E[] {
    return [...(this.el?.querySelectorAll<E>(selector) ?? [])];
  }

  /** The nearest view below this one that has the name, or is the given one. */
  findComponent<V extends BaseView = BaseView>(nameOrView: string | V): V | undefined {
    for (const view of viewsBelow(this)) {
      if (view === nameOrView || view.displayName === nameOrView) return view as V;
    }
    return undefined;
  }

  findAllComponents<V extends BaseView = BaseView>(name: string): V[] {
    return [...viewsBelow(this)].filter(({ displayName }) => displayName === name) as V[];
  }

  isVisible(): boolean {
    const model = this.props.model as ViewedModel | undefined;
    if (!model?.isSlideObject) return Boolean(this.state.isVisible);
    if (model.get('kind') === 'shufflegroup') return true;
    return Boolean(model.prop?.('OnStage') && !model.prop?.('HiddenByLayer'));
  }

  displayClass(): 'shown' | 'hidden' {
    return this.isVisible() ? 'shown' : 'hidden';
  }

  toggleVisibility(isVisible = !this.isVisible()): this {
    this.setState({ isVisible } as Partial<S & ViewState>);
    return this;
  }

  show(): this {
    return this.toggleVisibility(true);
  }

  hide(): this {
    return this.toggleVisibility(false);
  }

  isEnabled(): boolean {
    if (this.enabledHook) return this.enabledHook();
    return (this.state as { Enabled?: boolean }).Enabled === true;
  }

  /** The handler in the mobile preview, where the mouse plays the finger; nothing elsewhere. */
  previewMouseEvent<H>(handler: H): H | undefined {
    return detection.isMobilePreview ? handler : undefined;
  }

  /** In plain loops: a slide that opens does this some thousand times. */
  private runHooks(name: Hook, ...args: unknown[]): unknown[] {
    const results: unknown[] = [];
    for (const hook of hooksOf(BASE_MIXINS, name)) results.push(this.attempt(name, hook, args));
    if (this.mixins) {
      for (const hook of hooksOf(this.mixins, name)) results.push(this.attempt(name, hook, args));
    }
    const own = (this as Record<string, unknown>)[name] as (() => unknown) | undefined;
    if (own) results.push(this.attempt(name, own, args));
    return results;
  }

  /** What fails is reported and left out: the slide and the frame around it go on. */
  private attempt(step: string, action: (...args: never[]) => unknown, args: unknown[]): unknown {
    try {
      return action.apply(this, args as never[]);
    } catch (error) {
      reportFailure(this, step, error);
      this.onFailure?.(step);
      return undefined;
    }
  }

  /** A newer view of the model may be there already when this one goes. */
  private linkModel(isShown: boolean): void {
    const model = this.props.model as ViewedModel | undefined;
    if (!model || this.props.isInnard) return;
    if (isShown) model.currView = this;
    else if (model.currView === this) model.currView = null;
  }
}

mixInto(BaseView.prototype, [Observable.prototype, ...BASE_MIXINS, focusable]);

function reportFailure({ displayName, props }: BaseView, step: string, error: unknown): void {
  const models = Object.values(props) as ({ absoluteId?: string } | undefined)[];
  const id = models.find((model) => model?.absoluteId)?.absoluteId ?? '';
  const { stack = '' } = error as Error;
  const place = stack.includes(String(error)) ? stack : `${error}\n${stack}`;
  throwError(displayName, step, backtick(id), 'failed and is left out:', place);
}

/** Every view that can be reached by named references, the nearest first. */
function* viewsBelow(view: BaseView): Generator<BaseView> {
  const waiting = [view];
  for (const next of waiting) {
    for (const child of Object.values(next.refs)) {
      if (!(child instanceof BaseView)) continue;
      yield child;
      waiting.push(child);
    }
  }
}
