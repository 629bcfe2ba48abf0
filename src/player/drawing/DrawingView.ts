import { BaseView, type ViewProps } from '../view/BaseView.ts';

/** A view whose element holds a drawing, which is made anew whenever the view is drawn. */
export abstract class DrawingView<P extends ViewProps = ViewProps, S = object> extends BaseView<
  P,
  S
> {
  declare private endDrawing?: () => void;

  /** Gives the function that ends the drawing. */
  abstract drawInto(element: Element): () => void;

  override didMount(): void {
    this.draw();
  }

  override didUpdate(): void {
    this.draw();
  }

  override willUnmount(): void {
    this.endDrawing?.();
  }

  private draw(): void {
    this.endDrawing?.();
    this.endDrawing = this.el && this.drawInto(this.el);
  }
}
