import { BaseView } from '../view/BaseView.ts';
import { extendView } from '../view/viewOverride.ts';

/** Filters and gradients that drawings all over the player refer to by id. */
export class SvgLibraryView extends BaseView {
  static {
    extendView(this, { displayName: 'SvgLibrary', template: markup });
  }
}

const FROM_TOP_TO_BOTTOM = 'rotate(90)';

function markup() {
  return (
    <div id="svg-library">
      <svg width="0" height="0" style={{ position: 'absolute' }} aria-hidden="true">
        <defs>
          <filter id="text-shadow" x="0%" y="0%" width="113%" height="113%">
            <feGaussianBlur stdDeviation="1 1" />
            <feOffset dx="1.5" dy="1.5" />
          </filter>
          <RichTextShadow />
          <InnerStroke />
          <Gradient id="dragdrop-gradient" />
          <Gradient id="dragdrop-hover-gradient" />
          <Gradient id="drop-list-gradient" />
        </defs>
      </svg>
    </div>
  );
}

/** A single letter's shadow needs that room. In other colours than the page's, letters look bolder. */
function RichTextShadow() {
  return (
    <filter id="rich-text-shadow" width="200%" height="140%">
      <feDropShadow
        dx="1.5"
        dy="1.5"
        stdDeviation="1"
        flood-color="#969696"
        color-interpolation-filters="sRGB"
      />
    </filter>
  );
}

/** A white ring, 1 px wide, just inside the edge of the shape. */
function InnerStroke() {
  return (
    <filter id="dragdrop-inner-stroke">
      <feFlood flood-color="#fff" result="white" />
      <feMorphology in="SourceAlpha" operator="erode" radius="2" result="inner" />
      <feMorphology in="SourceAlpha" operator="erode" radius="1" result="outer" />
      <feComposite in="inner" in2="outer" operator="xor" result="ring" />
      <feComposite in="white" in2="ring" operator="in" result="stroke" />
      <feMerge>
        <feMergeNode in="SourceGraphic" />
        <feMergeNode in="stroke" />
      </feMerge>
    </filter>
  );
}

/** Its colours stand in the style sheet. */
function Gradient({ id }: { id: string }) {
  return (
    <linearGradient id={id} gradientTransform={FROM_TOP_TO_BOTTOM}>
      <stop offset="0%" />
      <stop offset="100%" />
    </linearGradient>
  );
}
