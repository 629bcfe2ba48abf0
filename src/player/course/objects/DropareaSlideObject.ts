import { extend } from '../../base/extend.ts';
import { displayFrames } from '../../time/displayFrames.ts';
import { SlideObject } from './SlideObject.ts';

/** Where the items of a matching or word-bank question are dropped. */
export class DropareaSlideObject extends SlideObject {
  static {
    extend(this, { variableProps: { SelectedItem: { type: 'number', value: -1 } } });
  }

  /** What lies on it may stay there. What goes home takes its answer along. */
  override resetForSeek(): void {
    const [SelectedItem, DragConnectData] = [
      this.prop('SelectedItem'),
      this.prop('DragConnectData'),
    ];
    super.resetForSeek();
    this.prop({ SelectedItem, DragConnectData });
  }

  /** Its view draws the review marks anew. */
  override setResumeData(text: string): void {
    super.setResumeData(text);
    if (this.currView) displayFrames.request(() => this.trigger('resumeReview'));
  }
}
