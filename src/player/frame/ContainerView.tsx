import { BaseView, type ViewProps } from '../view/BaseView.ts';
import type { ComponentChildren } from '../view/view.ts';
import { extendView } from '../view/viewOverride.ts';

interface Props extends ViewProps {
  className?: string;
  role?: 'listitem';
  /** What Enter and Space do while the container has the focus. */
  actionKeyCallback?: BaseView['actionKeyCallback'];
}

/** A part of a panel that takes the focus as a whole. The panel enters it in the tab order. */
export class ContainerView extends BaseView<Props> {
  static {
    extendView(this, { displayName: 'Container', template: markup });
  }

  override willMount(): void {
    this.actionKeyCallback = this.props.actionKeyCallback;
  }
}

function markup({ props: { className = '', role, children } }: ContainerView) {
  return (
    <div class={`vq-container ${className}`} role={role}>
      {children as ComponentChildren}
    </div>
  );
}
