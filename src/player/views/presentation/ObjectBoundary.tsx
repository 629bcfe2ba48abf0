import { backtick, throwError } from '../../helpers/errorManager.ts';
import { Component, type ComponentChildren, type RefCallback } from '../../platform/view.ts';
import { SlideObject } from './SlideObject.ts';
import type { ContainedProps } from './slideObject/innard.ts';

interface Props {
  objectId: string | null | undefined;
  children: ComponentChildren;
}

/** A slide object whose view fails is reported and left out. The rest of the slide goes on. */
class ObjectBoundary extends Component<Props, { hasFailed?: boolean }> {
  override componentDidCatch(error: unknown): void {
    const id = backtick(this.props.objectId);
    throwError('SlideObject', 'render', 'object', id, 'could not be drawn and is left out:', error);
    this.setState({ hasFailed: true });
  }

  override render(): ComponentChildren {
    return this.state.hasFailed ? null : this.props.children;
  }
}

/** The view of a slide object, as layers and groups draw it. A reference gives the view itself. */
export function GuardedSlideObject(props: ContainedProps & { ref?: RefCallback<SlideObject> }) {
  return (
    <ObjectBoundary objectId={props.model.absoluteId}>
      <SlideObject {...props} />
    </ObjectBoundary>
  );
}
