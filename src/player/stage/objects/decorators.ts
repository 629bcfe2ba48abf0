import { Draggable } from '../gestures/dragging/Draggable.ts';
import { Droppable } from '../gestures/dragging/Droppable.ts';
import { Tweenable } from '../motion/Tweenable.ts';
import { Rotatable } from './controls/Rotatable.ts';
import { Slideable } from './controls/Slideable.ts';
import type { SlideObjectView } from './SlideObjectView.tsx';

/**
 * A way in which the learner, or an animation, moves an object. It is made for one view and told
 * of the view's life.
 */
export interface Decorator {
  onWillMount?(): void;
  onDidMount?(): void;
  onDidUpdate?(
    previousProps: SlideObjectView['props'],
    previousState: SlideObjectView['state'],
  ): void;
  onWillUnmount?(): void;
  /** The object has been shown. */
  onAfterShow?(): void;
  /** An animation has ended here, in slide pixels, perhaps during a drag. */
  updateAfterTween?(x?: number, y?: number): void;
  /** Comes after the transform that the object has by itself. */
  getTransform?(): string;

  // Of those that hold a value, which the keyboard can change too
  focus?(): void;
  blur?(): void;
  /** An arrow key; true when it was of use. */
  step?(isDown: boolean): boolean;
  /** Home or End; true when the key was of use. */
  goToEdge?(isEnd: boolean): boolean;
}

export type DecoratorClass = new (view: SlideObjectView) => Decorator;

/** In the order in which they are told. */
export const decoratorNames = [
  'draggable',
  'droppable',
  'tweenable',
  'slideable',
  'rotatable',
] as const;

export type DecoratorName = (typeof decoratorNames)[number];

/** Those that are built. An object that asks for another one stays as it is. */
export const decoratorClasses: Partial<Record<DecoratorName, DecoratorClass>> = {
  draggable: Draggable,
  droppable: Droppable,
  tweenable: Tweenable,
  slideable: Slideable,
  rotatable: Rotatable,
};
