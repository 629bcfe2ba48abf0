import type { TextLink, VectorText as VectorTextRecord } from '../../course-data/index.ts';
import { hexify } from '../base/utils.ts';
import type { TextLibItem } from '../course/TextLibItem.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';
import { transformRotate, transformTranslate } from './svgUtils.ts';
import { VectorTextItemView } from './VectorTextItemView.tsx';

interface Props extends ViewProps {
  textLibItem: TextLibItem;
  hasShadow: boolean;
  /** Degrees, about the text's origin. */
  rotDeg: number;
  originX: number;
  originY: number;
}

interface State {
  /** The place in the list of the link under the pointer. */
  litLink?: number;
}

/**
 * Draws a text that was laid out in advance, with its shadow and its links. It tells of a link
 * with the link's id: `textOver`, `textOut` and `textHit`.
 */
export class VectorTextView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'VectorText', template: markup });
  }

  get item(): VectorTextRecord {
    return this.props.textLibItem.attributes as unknown as VectorTextRecord;
  }

  onOverLink(place: number, id: string): void {
    this.setState({ litLink: place });
    this.trigger('textOver', id);
  }

  onOutLink(id: string): void {
    this.setState({ litLink: undefined });
    this.trigger('textOut', id);
  }

  onHitLink(event: Event, id: string): void {
    // After a touch the browser would send a click as well.
    event.preventDefault();
    this.trigger('textHit', id);
  }
}

function markup(view: VectorTextView) {
  const { hasShadow, rotDeg = 0, originX = 0, originY = 0 } = view.props;
  const { vectortext, linkdata = [] } = view.item;
  const place = [
    transformRotate(rotDeg, originX, originY),
    transformTranslate(originX, originY),
  ].join(' ');
  const text = { pathLib: vectortext.pr.l, commandsetId: vectortext.pr.i };
  return (
    <g class="vector-text-item">
      {linkdata.map((link, idx) => (
        <LinkHighlight key={idx} link={link} isLit={view.state.litLink === idx} />
      ))}
      <g transform={place}>
        {hasShadow && <VectorTextItemView ref={view.ref('itemShadow')} {...text} isShadow />}
        <VectorTextItemView ref={view.ref('item')} {...text} />
      </g>
      {linkdata.map((link, idx) => (
        <VectorTextHitArea key={idx} view={view} link={link} idx={idx} />
      ))}
    </g>
  );
}

interface LinkPart {
  link: TextLink;
}

/** Lies under the glyphs, where the hit areas lie above them. */
function LinkHighlight({ link, isLit }: LinkPart & { isLit: boolean }) {
  const [colour] = link.fill.colors;
  return areasOf(link).map((area, k) => (
    <rect
      key={k}
      class="link-highlight-area"
      {...area}
      fill={colour ? hexify(colour.rgb) : 'none'}
      opacity={isLit ? 1 : 0}
    />
  ));
}

function VectorTextHitArea({ view, link, idx }: LinkPart & { view: VectorTextView; idx: number }) {
  const hit = (event: Event) => view.onHitLink(event, link.id);
  return areasOf(link).map((area, k) => (
    <rect
      key={k}
      class="link-hit-area"
      {...area}
      onMouseEnter={() => view.onOverLink(idx, link.id)}
      onMouseLeave={() => view.onOutLink(link.id)}
      onClick={hit}
      onTouchEnd={hit}
    />
  ));
}

const areasOf = ({ hotareas = [] }: TextLink) =>
  hotareas.map(({ xPos, yPos, width, height }) => ({ x: xPos, y: yPos, width, height }));
