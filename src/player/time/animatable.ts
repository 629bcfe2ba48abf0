/** One number of an element's look, or a plain field of an object. */
export interface Animatable {
  read(): number;
  write(value: number): void;
}

type PairStyle = 'translate' | 'scale';

/**
 * Finds what a tween moves: on an element `x`, `y`, `scale`, `scaleX`, `scaleY`, `rotation`
 * (degrees), `opacity` and lengths in pixels such as `left`; on anything else the field itself.
 */
export function animatable(target: object, name: string): Animatable {
  if (!isStyled(target)) return field(target, name);
  switch (name) {
    case 'x':
      return partOfPair(target, 'translate', 0);
    case 'y':
      return partOfPair(target, 'translate', 1);
    case 'scaleX':
      return partOfPair(target, 'scale', 0);
    case 'scaleY':
      return partOfPair(target, 'scale', 1);
    case 'scale':
      return style(target, 'scale', '', 1);
    case 'rotation':
      return style(target, 'rotate', 'deg');
    case 'opacity':
      return style(target, 'opacity', '', 1);
    default:
      return name in target.style ? style(target, name, 'px') : field(target, name);
  }
}

const isStyled = (target: object): target is HTMLElement => 'ownerDocument' in target;

function field(target: object, name: string): Animatable {
  const fields = target as Record<string, number>;
  return {
    read: () => fields[name] ?? 0,
    write: (value) => {
      fields[name] = value;
    },
  };
}

function style(element: HTMLElement, name: string, unit: string, atRest = 0): Animatable {
  const inline = element.style as unknown as Record<string, string>;
  return {
    read: () => number(styleOf(element, name), atRest),
    write: (value) => {
      inline[name] = `${value}${unit}`;
    },
  };
}

/**
 * `translate` and `scale` hold two numbers each. Unlike the one `transform` they leave each other,
 * and what else has been set on the element, alone.
 */
function partOfPair(element: HTMLElement, name: PairStyle, index: 0 | 1): Animatable {
  const [unit, atRest] = name === 'translate' ? ['px', 0] : ['', 1];
  const read = (): [number, number] => {
    const [first = '', second] = styleOf(element, name).split(' ');
    const x = number(first, atRest);
    return [x, number(second ?? '', name === 'scale' ? x : atRest)];
  };
  return {
    read: () => read()[index],
    write: (value) => {
      const pair = read();
      pair[index] = value;
      element.style[name] = pair.map((each) => `${each}${unit}`).join(' ');
    },
  };
}

function styleOf(element: HTMLElement, name: string): string {
  type Styles = Record<string, string | undefined>;
  return (
    (element.style as unknown as Styles)[name] ||
    (getComputedStyle(element) as unknown as Styles)[name] ||
    ''
  );
}

function number(text: string, atRest: number): number {
  const value = Number.parseFloat(text);
  return Number.isNaN(value) ? atRest : value;
}
