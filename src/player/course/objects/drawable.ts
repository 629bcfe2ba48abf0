import type {
  ActionRecord,
  Background,
  DrawingBox,
  ObjectData,
  ObjectRef,
  PathRef,
  VectorDrawing,
} from '../../../course-data/index.ts';
import { mixin } from '../../base/mixer.ts';
import type { SlideObject } from './SlideObject.ts';

/** The built-in state. Its data are the object's own; the others are listed in `states`. */
export const DEFAULT_STATE = '_default';

/** The box of a drawing, and the larger one (`full…`) that its stroke needs. Slide pixels. */
export interface ShapeBounds extends DrawingBox {
  fullX: number;
  fullY: number;
  fullWidth: number;
  fullHeight: number;
}

/** What a state brings: a look, or, for a state group, what it does to the group's objects. */
interface NamedState {
  name: string;
  data?: ObjectData;
  actions?: ActionRecord[];
  clickdef?: ObjectRef[];
}

/** Of what lies behind the content of some kinds. */
export const drawingOf = (background?: Background): VectorDrawing | undefined =>
  background && 'vectorData' in background ? background.vectorData : undefined;

/** Looks and measures as its present state says. */
export interface Drawable {
  /** Nothing for a state that the object lacks. */
  getCurrentStateData(): ObjectData | undefined;
  getCurrentStateMetrics(): DrawingBox;
  getBounds(): ShapeBounds;
  getPosition(): { top: number; left: number };

  /** The drawing in the path library: the library's name and the number of the drawing. */
  getPathRef(): Partial<PathRef> | undefined;
  getPathLib(): string;
  commandsetId(): number | string;

  /** All but the default one. Resume data keep a state by its place in this list. */
  getStates(): readonly NamedState[];
  isInDefaultState(): boolean;
  getStateFromVar(): NamedState | undefined;
  getStateFromName(name: string): NamedState | undefined;
  getStateFromIndex(index: number): string | undefined;
  getCurrentStateIndex(): number;
}

export const drawable = mixin<SlideObject>({
  getCurrentStateData() {
    return this.isInDefaultState() ? this.data() : this.getStateFromVar()?.data;
  },

  getCurrentStateMetrics() {
    const box: DrawingBox = {
      xPos: 0,
      yPos: 0,
      width: this.width(),
      height: this.height(),
      strokewidth: 0,
      ...this.getCurrentStateData()?.html5data,
    };
    // A line has no area; this much of it can still be seen and hit.
    if (!box.strokewidth && !(box.width && box.height)) box.strokewidth = 0.5;
    return box;
  },

  getBounds() {
    const metrics = this.getCurrentStateMetrics();
    const { xPos, yPos, width, height, strokewidth } = metrics;
    return {
      ...metrics,
      strokewidth: strokewidth * 2,
      fullX: Math.ceil(xPos - strokewidth),
      fullY: Math.ceil(yPos - strokewidth),
      fullWidth: width + strokewidth * 2,
      fullHeight: height + strokewidth * 2,
    };
  },

  getPosition() {
    return { top: this.prop('RawYPos'), left: this.prop('RawXPos') };
  },

  getPathRef() {
    return this.getCurrentStateData()?.vectorData?.pr;
  },

  getPathLib() {
    return this.getPathRef()?.l ?? '';
  },

  commandsetId() {
    return this.getPathRef()?.i ?? '';
  },

  getStates() {
    return this.states() ?? [];
  },

  isInDefaultState() {
    return this.prop('ObjectState') === DEFAULT_STATE;
  },

  getStateFromVar() {
    return this.getStateFromName(this.prop('ObjectState'));
  },

  getStateFromName(name: string) {
    return this.getStates().find((state) => state.name === name);
  },

  getStateFromIndex(index: number) {
    return this.getStates()[index]?.name;
  },

  getCurrentStateIndex() {
    const name = this.prop('ObjectState');
    return this.getStates().findIndex((state) => state.name === name);
  },
});
