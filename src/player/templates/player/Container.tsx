/*
 * Wraps its children in a div, with the given class name after its own.
 */
import type { ComponentChildren } from '../../platform/view.ts';
import type { Container as ContainerView } from '../../views/player/Container.ts';

export function Container({ props: { className = '', children } }: ContainerView) {
  return <div class={`vq-container ${className}`}>{children as ComponentChildren}</div>;
}
