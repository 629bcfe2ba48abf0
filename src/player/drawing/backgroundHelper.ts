import { uniqueId } from '../base/uniqueId.ts';
import { drawElement, type Step } from './draw.ts';
import { buildUrl, createElement } from './svgUtils.ts';
import { transformTranslate } from './transforms.ts';

/**
 * Fills what is to look like the bare slide with the part of the slide's background that lies under
 * it, wherever the object stands and however it is turned.
 */
export const applySlideBackground: Step = (node, drawing) => {
  const slide = node['data-slidefill'] ? drawing.slideBehind?.() : undefined;
  if (!slide) return node;
  const pattern = createElement('pattern');
  pattern.id = uniqueId('slide-bg-');
  pattern.setAttribute('patternUnits', 'userSpaceOnUse');
  pattern.setAttribute('width', String(slide.width));
  pattern.setAttribute('height', String(slide.height));
  const background = createElement('use');
  background.setAttribute('href', `#slide-bg-${slide.id}`);
  pattern.append(background);

  // The background stays in its place where the stroke has moved.
  const back = node['data-stroke-sharpened'] ? transformTranslate(-0.5, -0.5) : '';
  drawing.endings.push(
    slide.follow((transform) => pattern.setAttribute('patternTransform', `${back} ${transform}`)),
  );

  const group = createElement('g');
  const shape = drawElement({ ...node, fill: buildUrl(pattern.id) }, drawing);
  group.append(pattern, ...(shape ? [shape] : []));
  return group;
};
