import type { VectorText as VectorTextRecord } from '../../course-data/index.ts';
import type { TextLibItem } from '../course/TextLibItem.ts';
import { BaseView, type ViewProps } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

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
    extendView(this, { displayName: 'VectorText' });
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
