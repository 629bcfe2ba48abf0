import type { DropListSlideObject } from '../../../course/objects/DropListSlideObject.ts';
import { BaseView } from '../../../view/BaseView.ts';
import { render } from '../../../view/view.ts';
import { extendView } from '../../../view/viewOverride.ts';
import type { InnardProps } from '../innard.ts';
import { DropListView } from './DropListView.tsx';

export interface DropListProps extends InnardProps {
  model: DropListSlideObject;
}

/**
 * The place of a drop list on the slide. The list itself is a tree of its own: while it is open it
 * lies above the whole player.
 */
export class DropListSlideObjectView extends BaseView<DropListProps> {
  static {
    extendView(this, { displayName: 'DropListSlideObject', template: () => <div /> });
  }

  declare private carrier: HTMLElement;
  declare private list?: DropListView;

  override didMount(): void {
    this.carrier = document.createElement('div');
    this.carrier.className = 'drop-list-carrier';
    this.el?.append(this.carrier);
    this.draw();
  }

  override didUpdate(): void {
    this.draw();
  }

  override willUnmount(): void {
    this.list?.close();
    render(null, this.carrier);
  }

  innardFocus(): void {
    this.list?.takeFocus();
  }

  innardRelease(): void {
    this.list?.leave();
  }

  override actionKeyCallback(): boolean {
    this.list?.toggle();
    return true;
  }

  override treeKeyCallback(_item: unknown, isForward: boolean): boolean {
    this.list?.step(isForward ? 1 : -1);
    return true;
  }

  override edgeKeyCallback(_item: unknown, isEnd: boolean): boolean {
    this.list?.goTo(isEnd ? Number.POSITIVE_INFINITY : 0);
    return true;
  }

  private draw(): void {
    const keep = (list: DropListView | null) => {
      this.list = list ?? undefined;
    };
    const places = { carrier: this.carrier, home: this.el as HTMLElement };
    render(<DropListView {...this.props} {...places} ref={keep} />, this.carrier);
  }
}
