import { degToRad, fix, type Point } from '../../base/utils.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import { buildTransformFn } from '../../drawing/transforms.ts';

/** Position, scale and rotation of a slide object. Scales are factors, the angle is in degrees. */
export interface ViewProps {
  RawXPos: number;
  RawYPos: number;
  ScaleX: number;
  ScaleY: number;
  Rotation: number;
  rotateXPos: number;
  rotateYPos: number;
}

/**
 * A position, scale, rotation and skew in one: it takes the point (x, y) to
 * (a·x + b·y + tx, c·x + d·y + ty). Mind that CSS and SVG name `b` and `c` the other way round.
 *
 * Every operation changes the matrix and acts in its local frame, that is, on a point before all
 * that the matrix holds already.
 */
export class TransMatrix {
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  tx = 0;
  ty = 0;

  reset(): this {
    return this.take(new TransMatrix());
  }

  copy(): TransMatrix {
    return new TransMatrix().take(this);
  }

  translate(x: number, y: number): this {
    this.tx += this.a * x + this.b * y;
    this.ty += this.c * x + this.d * y;
    return this;
  }

  scale(sx: number, sy: number, cx = 0, cy = 0): this {
    this.translate(cx, cy);
    this.a *= sx;
    this.b *= sy;
    this.c *= sx;
    this.d *= sy;
    return this.translate(-cx, -cy);
  }

  /** By degrees, clockwise on screen. */
  rotate(angle: number, cx: number, cy: number): this {
    const cos = Math.cos(degToRad(angle));
    const sin = Math.sin(degToRad(angle));
    return this.translate(cx, cy).appendLinear(cos, -sin, sin, cos).translate(-cx, -cy);
  }

  /** Degrees. */
  skew(angleX: number, angleY: number, cx = 0, cy = 0): this {
    const [kx, ky] = [Math.tan(degToRad(angleX)), Math.tan(degToRad(angleY))];
    return this.translate(cx, cy).appendLinear(1, kx, ky, 1).translate(-cx, -cy);
  }

  append(other: TransMatrix): this {
    const { a, b, c, d, tx, ty } = other;
    return this.translate(tx, ty).appendLinear(a, b, c, d);
  }

  /** Without an inverse (a scale of 0) the values are no numbers. */
  invert(): this {
    const { a, b, c, d, tx, ty } = this;
    const k = 1 / (a * d - b * c);
    return this.take({
      a: d * k,
      b: -b * k,
      c: -c * k,
      d: a * k,
      tx: k * (b * ty - d * tx),
      ty: k * (c * tx - a * ty),
    });
  }

  transformPoint(x: number, y: number): Point {
    return { x: this.a * x + this.b * y + this.tx, y: this.c * x + this.d * y + this.ty };
  }

  transform(x: number, y: number): Point {
    return this.transformPoint(x, y);
  }

  /** Where the point that is now at (x, y) came from. */
  unTransformPoint(x: number, y: number): Point {
    return this.copy().invert().transformPoint(x, y);
  }

  getScale(): Point {
    return { x: Math.hypot(this.a, this.c), y: Math.hypot(this.b, this.d) };
  }

  /** For a style's `transform`. */
  toCssTransform(noZ = false): string {
    const { a, b, c, d, tx, ty } = this;
    const matrix = buildTransformFn(
      'matrix',
      ...[a, c, b, d, tx, ty].map((value) => fix(value, 6)),
    );
    return noZ ? matrix : matrix + vendorOverrides.transformZ;
  }

  isEqual(other: TransMatrix): boolean {
    return this.isOnlyTranslated(other) && this.tx === other.tx && this.ty === other.ty;
  }

  /** Whether the two differ in position at most. */
  isOnlyTranslated({ a, b, c, d }: TransMatrix): boolean {
    return this.a === a && this.b === b && this.c === c && this.d === d;
  }

  adjustByViewProps(props: ViewProps): this {
    const { rotateXPos, rotateYPos } = props;
    return this.translate(props.RawXPos, props.RawYPos)
      .scale(props.ScaleX, props.ScaleY, rotateXPos, rotateYPos)
      .rotate(props.Rotation, rotateXPos, rotateYPos);
  }

  private appendLinear(a: number, b: number, c: number, d: number): this {
    const { a: oldA, b: oldB, c: oldC, d: oldD } = this;
    this.a = oldA * a + oldB * c;
    this.b = oldA * b + oldB * d;
    this.c = oldC * a + oldD * c;
    this.d = oldC * b + oldD * d;
    return this;
  }

  private take({ a, b, c, d, tx, ty }: Values): this {
    return Object.assign(this, { a, b, c, d, tx, ty });
  }
}

type Values = Pick<TransMatrix, 'a' | 'b' | 'c' | 'd' | 'tx' | 'ty'>;
