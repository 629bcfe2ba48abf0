import { extend } from '../../base/extend.ts';
import { ON_STAGE_AND_DISABLED } from '../resume/objectRecord.ts';
import { SlideObject } from './SlideObject.ts';

/** An item of a matching or word-bank question. Its view takes it home on `unDrop`. */
export class DragitemSlideObject extends SlideObject {
  static {
    extend(this, { variableProps: { SelectedItem: { type: 'number', value: -1 } } });
  }

  /** Before a record is read its area may have its own back already, and is left alone. */
  unDrop(isBeforeResume = false): void {
    this.trigger('unDrop', isBeforeResume);
  }

  /** A word that stands in its gap is off stage itself, and can always be taken out again. */
  override getFlagsLeftOut(): number {
    const isInGap = this.get('style') === 'wordbank' && (this.prop('SelectedItem') ?? -1) >= 0;
    return isInGap ? ON_STAGE_AND_DISABLED : 0;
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
    if (!isLimited) this.unDrop(true);
  }
}
