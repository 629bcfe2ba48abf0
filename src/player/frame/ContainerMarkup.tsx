/*
 * Draws a div whose class is `vq-container` plus an optional extra one, around the children.
 */
import type { ComponentChildren } from '../view/view.ts';
import type { ContainerView } from './ContainerView.ts';

export function Container({ props: { className = '', children } }: ContainerView) {
  return <div class={`vq-container ${className}`}>{children as ComponentChildren}</div>;
}
