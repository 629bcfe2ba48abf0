import { vendorOverrides } from '../../device/vendorOverrides.ts';
import type { NodeViews } from '../../drawing/svgBuilder.ts';
import { svgManager } from '../../drawing/svgManager.ts';
import { VariableTextView } from '../../drawing/VariableTextView.tsx';
import { VectorTextView } from '../../drawing/VectorTextView.tsx';
import { BaseView } from '../../view/BaseView.ts';
import { type ComponentChildren, h } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';
import { ObjectSlideBackgroundView } from './ObjectSlideBackgroundView.tsx';

/** What a shape's drawing holds beside plain elements. */
const NODE_VIEWS: NodeViews = {
  vectorText: VectorTextView,
  variableText: VariableTextView,
  slideBackground: ObjectSlideBackgroundView,
};

/** Told of a text's links, with the link's id. */
const LINK_TRIGGERS = ['onlinkrelease', 'onlinkrollover', 'onlinkrollout'];
const LINK_EVENTS = ['textHit', 'textOver', 'textOut'] as const;
const TEXT_VIEWS = ['VectorText', 'VariableText', 'RichVariableText'];

/** Milliseconds. A browser has decoded a small picture by then. */
const PICTURE_DELAY = 32;

/** A shape with its pictures and texts. */
export class VectorSlideObjectView extends BaseView<InnardProps> {
  static {
    extendView(this, { displayName: 'VectorSlideObject', nodeViews: NODE_VIEWS });
  }

  declare nodeViews: NodeViews;
  /** Every state has a picture of its own: the last drawing stays until the next one is there. */
  declare private isAlternating: boolean;
  declare private drawings: ComponentChildren[];
  declare private isSecondNext: boolean;
  declare private texts: BaseView[];
  declare private hasLinks: boolean;

  override willMount(): void {
    const { model } = this.props;
    const pictures = model.imagelib() ?? [];
    this.isAlternating =
      pictures.length > 1 && vendorOverrides.shouldAlternateSvgImage?.() !== false;
    this.drawings = [];
    this.isSecondNext = false;
    this.texts = [];
    this.hasLinks = LINK_TRIGGERS.some((name) => model.hasEvent(name));
  }

  override template(): ComponentChildren {
    const drawing = svgManager.getSvgFromData(this.props.model, this);
    if (!this.isAlternating) return drawing;
    this.drawings[this.isSecondNext ? 1 : 0] = drawing;
    this.isSecondNext = !this.isSecondNext;
    return h('div', { class: 'alternating-svg' }, ...this.drawings);
  }

  override didMount(): void {
    this.bindEvents();
  }

  override didUpdate(): void {
    this.bindEvents();
  }

  override shouldUpdate(next: InnardProps): boolean {
    const { model, playerProps, winScale } = this.props;
    const isRestarting = model.shouldUpdateGif();
    // An animated picture starts anew when it is loaded anew.
    if (isRestarting) this.find('svg image')?.setAttribute('href', '');
    const isChanged =
      isRestarting ||
      next.winScale !== winScale ||
      next.playerProps.ObjectState !== playerProps.ObjectState;
    if (!isChanged || !this.isAlternating) return isChanged;
    setTimeout(() => this.refresh(), PICTURE_DELAY);
    return false;
  }

  /** Draws the other one of two drawings, and shows that alone. */
  refresh(): void {
    if (!this.isMounted) return;
    this.forceUpdate();
    const drawn = this.findAll('.slideobject-maskable');
    if (drawn.length !== 2) return;
    const newest = this.isSecondNext ? 0 : 1;
    drawn.forEach((drawing, index) => {
      drawing.style.display = index === newest ? 'block' : 'none';
    });
  }

  /** Every drawing brings new texts. */
  bindEvents(): void {
    for (const text of this.texts) this.stopListening(text);
    this.texts = this.hasLinks ? Object.values(this.refs).filter(isText) : [];
    for (const text of this.texts) {
      for (const event of LINK_EVENTS) {
        this.listenTo(text, event, (linkId) => this.props[event]?.(linkId));
      }
    }
    if (this.props.model.isCorrectIncorrectReview()) this.determineChildMouseBehavior();
  }

  /** A review mark lies over the answer, which is to stay in reach. */
  determineChildMouseBehavior(): void {
    for (const group of this.findAll('g')) group.style.pointerEvents = 'none';
    const outline = this.find('svg > g > path');
    if (outline) Object.assign(outline.style, { pointerEvents: 'all', cursor: 'pointer' });
  }
}

const isText = (child: unknown): child is BaseView =>
  child instanceof BaseView && TEXT_VIEWS.includes(child.displayName);
