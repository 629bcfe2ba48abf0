import type { SlideObject } from '../../course/objects/SlideObject.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import { adornSvg, type Rotations } from '../../drawing/adornments.ts';
import { DrawingView } from '../../drawing/DrawingView.ts';
import { svgManager } from '../../drawing/svgManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';
import { slideBehind } from './slideBehind.ts';
import { keepLinkFocus, onlyLinkOf } from './textLinks.ts';

/** Milliseconds. A browser has decoded a small picture by then. */
const PICTURE_DELAY = 32;

/** A shape with its pictures and texts. */
export class VectorSlideObjectView extends DrawingView<InnardProps> {
  static {
    extendView(this, { displayName: 'VectorSlideObject', template: markup });
  }

  /** Every state has a picture of its own: the last drawing stays until the next one is there. */
  declare isAlternating: boolean;
  declare private isSecondNext: boolean;

  override willMount(): void {
    const pictures = this.props.model.imagelib() ?? [];
    this.isAlternating =
      pictures.length > 1 && vendorOverrides.shouldAlternateSvgImage?.() !== false;
    this.isSecondNext = false;
  }

  override drawInto(element: Element): () => void {
    const { model, parent, winScale } = this.props;
    const [next = element, last] = this.isAlternating ? this.takeTurns(element) : [];
    const end = svgManager.getSvgFromData(model, next, {
      winScale,
      onLink: (event, linkId) => this.props[event]?.(linkId),
      isLink: onlyLinkOf(parent) !== undefined,
      slideBehind: () => slideBehind(parent),
    });
    adornSvg(next, rotationsOf(model));
    if (last) last.style.display = 'none';
    keepLinkFocus(parent);
    if (model.isCorrectIncorrectReview()) this.determineChildMouseBehavior();
    return end;
  }

  override shouldUpdate({ winScale, playerProps }: InnardProps): boolean {
    const { props } = this;
    const isRestarting = this.restartPictures();
    const isChanged =
      winScale !== props.winScale || playerProps.ObjectState !== props.playerProps.ObjectState;
    if (!isChanged && !isRestarting) return false;
    if (!this.isAlternating) return true;
    this.redrawSoon();
    return false;
  }

  onToggled(): void {
    if (!this.restartPictures()) return;
    if (this.isAlternating) this.redrawSoon();
    else this.forceUpdate();
  }

  /** An animated picture starts anew when it is loaded anew. */
  private restartPictures(): boolean {
    const isRestarting = this.props.model.shouldUpdateGif();
    if (isRestarting) this.find('svg image')?.setAttribute('href', '');
    return isRestarting;
  }

  private redrawSoon(): void {
    setTimeout(() => this.isMounted && this.forceUpdate(), PICTURE_DELAY);
  }

  /** Of the two places, the one for the next drawing and that of the last. */
  private takeTurns({ children }: Element): HTMLElement[] {
    const places = [...children] as HTMLElement[];
    if (this.isSecondNext) places.reverse();
    this.isSecondNext = !this.isSecondNext;
    return places;
  }

  /** A review mark lies over the answer, which is to stay in reach. */
  determineChildMouseBehavior(): void {
    for (const group of this.findAll('g')) group.style.pointerEvents = 'none';
    const outline = this.find('svg > g > path');
    if (outline) Object.assign(outline.style, { pointerEvents: 'all', cursor: 'pointer' });
  }
}

function markup({ isAlternating }: VectorSlideObjectView) {
  if (!isAlternating) return <div />;
  return (
    <div class="alternating-svg">
      <div />
      <div />
    </div>
  );
}

function rotationsOf(model: SlideObject): Rotations {
  const outer: number[] = [];
  model.forEachAncestor((ancestor) => {
    const object = ancestor as SlideObject;
    if (object.isSlideObject) outer.push(object.prop('Rotation'));
  });
  return { rotation: model.rotation(), outer };
}
