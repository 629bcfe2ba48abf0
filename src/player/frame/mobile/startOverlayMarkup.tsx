/*
 * Supplies the markup of two mobile overlays: one that starts or resumes the course, and one about
 * a disabled orientation. The functions hold no state of their own. They read texts and flags from
 * the view they are given, and the buttons hand each press back to methods of that view.
 */
import { viewClass } from '../../view/registry.ts';
import type { MobileDisabledOrientationView } from './MobileDisabledOrientationView.ts';
import type { MobileStartOverlayView } from './MobileStartOverlayView.ts';

/**
 * The resume prompt replaces the play button; course icon and title show in either case.
 */
export function MobileStartOverlay(view: MobileStartOverlayView) {
  return (
    <div class={`mobile-start-overlay ${view.displayClass()}`}>
      {view.state.isResumePrompt ? <Choice view={view} /> : <PlayButton view={view} />}
      <CourseIcon />
      <div class="mobile-start-course-title">{view.props.title}</div>
    </div>
  );
}

// The press itself starts the course: browsers count it as the gesture that lets sounds play.
// Screen readers only click.

function PlayButton({ view }: { view: MobileStartOverlayView }) {
  // One mouse press can reach onStart twice, first by mousedown and then by click, so that method
  // has to bear a repeated call.
  return (
    <button
      ref={view.ref('playIcon')}
      type="button"
      class="play-icon btn-unstyled"
      aria-label={view.state.i18nplay}
      onMouseDown={() => view.onStart()}
      onClick={() => view.onStart()}
      onKeyDown={(event: KeyboardEvent) => view.onPlayKey(event)}
    >
      <svg viewBox="-10 -10 80 80" aria-hidden="true">
        <rect id="icon-bounds" y="-7.5" width="60" height="60" rx="30" fill="transparent" />
        <circle cx="30" cy="22.5" r="25" />
        <path d="M25 13.5v18l15-9Z" />
      </svg>
    </button>
  );
}

/**
 * A tabIndex of -1 takes both buttons out of the tab order, though code can still focus them
 * through their refs. As with the play button, mousedown and click may both arrive for one press.
 */
function Choice({ view }: { view: MobileStartOverlayView }) {
  // Looked up by name when drawing, so the icon view has to be registered by then.
  const Icon = viewClass('views/player/Icon');
  return (
    <div class="mobile-start-resume-text">
      <button
        ref={view.ref('resume')}
        type="button"
        class="resume btn-unstyled"
        tabIndex={-1}
        onMouseDown={() => view.onStart()}
        onClick={() => view.onStart()}
      >
        {view.state.i18nresume}
      </button>
      <button
        ref={view.ref('restart')}
        type="button"
        class="restart btn-unstyled"
        tabIndex={-1}
        onMouseDown={() => view.onReset()}
        onClick={() => view.onReset()}
      >
        <Icon type="playbackReset" />
        <span>{view.state.i18nrestart}</span>
      </button>
    </div>
  );
}

/** A few slides, one behind the other. */
function CourseIcon() {
  // Mere decoration, hidden from screen readers; the title beside it is real text.
  return (
    <svg class="mobile-start-course-icon" viewBox="0 0 24 16" aria-hidden="true">
      <rect y="3" width="21" height="13" rx="3" fill="#D8D8D8" />
      <rect x="3.5" y="0.5" width="20" height="12" rx="3" fill="none" stroke="#D8D8D8" />
      <path d="M3 6.5h15M3 9.5h15M3 12.5h15" stroke="#1F1F1F" />
    </svg>
  );
}

export function MobileDisabledOrientation(view: MobileDisabledOrientationView) {
  const Icon = viewClass('views/player/Icon');
  // `forceHide` adds `hidden` whatever the orientation. `allowed` goes into the class as it is,
  // for style sheets to go by.
  const { forceHide, i18ndisabled_orientation } = view.state;
  return (
    <div class={`mobile-disabled-orientation-overlay ${view.allowed} ${forceHide ? 'hidden' : ''}`}>
      <div class="mobile-disabled-orientation-overlay-inner">
        <div class="mobile-disabled-orientation-overlay-icon">
          <Icon type="DisabledOrientation" />
        </div>
        {i18ndisabled_orientation}
      </div>
    </div>
  );
}
