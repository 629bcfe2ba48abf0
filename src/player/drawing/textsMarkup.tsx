/*
 * Renders the two kinds of slide text: glyphs laid out in advance as an SVG group, and live text
 * as HTML that the page lays out. Both take their place and their content from a view, which also
 * holds the state and receives the events. For glyphs, the view's `litLink` picks the link whose
 * highlights show, while the hit areas report hovering and presses back to it.
 */
import type { TextLink } from '../../course-data/index.ts';
import { hexify } from '../base/utils.ts';
import { viewClass } from '../view/registry.ts';
import { transformRotate, transformTranslate } from './svgUtils.ts';
import type { VariableTextView } from './VariableTextView.ts';
import type { VectorTextView } from './VectorTextView.ts';

export function VectorText(view: VectorTextView) {
  const { hasShadow, rotDeg = 0, originX = 0, originY = 0 } = view.props;
  const { vectortext, linkdata = [] } = view.item;
  // SVG applies the rightmost transform first: the text moves to its origin and then turns about
  // that point. With 30 degrees at (7, 8), the glyphs' own zero point lands on (7, 8) and stays
  // there.
  const place = [
    transformRotate(rotDeg, originX, originY),
    transformTranslate(originX, originY),
  ].join(' ');
  const text = { pathLib: vectortext.pr.l, commandsetId: vectortext.pr.i };
  const VectorTextItem = viewClass('views/presentation/VectorTextItem');
  return (
    <g class="vector-text-item">
      {linkdata.map((link, idx) => (
        <LinkHighlight key={idx} link={link} isLit={view.state.litLink === idx} />
      ))}
      <g transform={place}>
        {hasShadow && <VectorTextItem ref={view.ref('itemShadow')} {...text} isShadow />}
        <VectorTextItem ref={view.ref('item')} {...text} />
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
  // Only the first colour counts. A link without colours gets the fill "none" and stays invisible
  // even when lit.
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

/**
 * All areas of a link pass on the same index and id, so a link that spans several lines acts as
 * one.
 */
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

/**
 * The names become those of a `rect`, since the result is spread into its attributes. A link
 * without areas draws nothing.
 */
const areasOf = ({ hotareas = [] }: TextLink) =>
  hotareas.map(({ xPos, yPos, width, height }) => ({ x: xPos, y: yPos, width, height }));

/**
 * From a text's vertical alignment to the ending of a flex class; an unknown one falls back to
 * "start".
 */
const ALIGNMENTS: Record<string, string> = { top: 'start', center: 'center', bottom: 'end' };

export function VariableText(view: VariableTextView) {
  const { model, id, hasShadow, originX = 0, originY = 0, rotDeg = 0, winScale } = view.props;
  // `translate` stands before `scale` in the style below, so the scale does not touch it and the
  // origin is scaled here: 10 at a scale of 2 moves the text by 20px.
  const [x, y] = [originX * winScale, originY * winScale];
  return (
    <div
      id={id}
      class={`textlib ${hasShadow ? 'object-text-shadow' : ''}`}
      style={{ width: `${model.width()}px`, height: `${model.height()}px` }}
    >
      <div
        class={`textlib-inner align-flex-${ALIGNMENTS[model.valign()] ?? 'start'}`}
        style={{ transform: `translate(${x}px, ${y}px) rotate(${rotDeg}deg) scale(${winScale})` }}
        onClick={(event) => view.onClick(event)}
        onTouchEnd={(event) => view.onClick(event)}
      >
        <div
          ref={view.ref('content')}
          class="textlib-content-wrap"
          // The author's text is markup.
          dangerouslySetInnerHTML={{ __html: view.state.embeddedTemplate }}
        />
      </div>
    </div>
  );
}
