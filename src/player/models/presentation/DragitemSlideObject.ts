import { extend } from '../../helpers/extend.ts';
import { SlideObject } from './SlideObject.ts';

/** An item of a matching or word-bank question. Its view takes it out of its area on `unDrop`. */
export class DragitemSlideObject extends SlideObject {
  static {
    extend(this, { variableProps: { SelectedItem: { type: 'number', value: -1 } } });
  }

  unDrop(): void {
    this.trigger('unDrop');
  }

  override resetForSeek(): void {
    super.resetForSeek();
    this.unDrop();
  }

  override onPlayerReset(): void {
    super.onPlayerReset();
    this.unDrop();
  }

  override resetObjectBeforeResume(isLimited?: boolean): void {
    super.resetObjectBeforeResume(isLimited);
    this.unDrop();
  }
}
