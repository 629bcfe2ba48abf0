import type { TextLink } from '../../course-data/index.ts';
import { pointInRect, rotatePoint } from '../base/utils.ts';
import { isTspanNode, type NodeConfig } from './nodeConfig.ts';
import type { TextPlace } from './textHelper.ts';

type Areas = NonNullable<TextLink['hotareas']>;

/** Pixels from the start of a letter, where its neighbour may begin a hair too early. */
const INSIDE = 1;

/** What a text that was laid out in advance says where a link can be pressed. */
export function wordsUnder(areas: Areas, glyphs: NodeConfig, place: TextPlace): string {
  const { originX, originY, rotDeg } = place;
  const isLinked = (letterX: number, baseline: number) => {
    const [left, top] = [originX + letterX + INSIDE, originY + baseline - INSIDE];
    const { x, y } = rotatePoint(left, top, originX, originY, rotDeg);
    return areas.some(({ xPos, yPos, width, height }) =>
      pointInRect(x, y, [
        [xPos, yPos],
        [xPos + width, yPos + height],
      ]),
    );
  };
  const lines = new Map<number, string>();
  for (const piece of piecesOf(glyphs)) {
    const places = String(piece.x).split(/[\s,]+/);
    const y = Number(piece.y);
    const text = piece.children?.join('') ?? '';
    const linked = [...text].filter((_, index) => isLinked(Number(places[index]), y));
    lines.set(y, (lines.get(y) ?? '') + linked.join(''));
  }
  return [...lines.values()].join(' ').replace(/\s+/g, ' ').trim();
}

function piecesOf(node: NodeConfig): NodeConfig[] {
  if (isTspanNode(node)) return [node];
  return (node.children ?? []).flatMap((child) =>
    typeof child === 'string' ? [] : piecesOf(child),
  );
}
