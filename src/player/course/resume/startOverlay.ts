import { detection } from '../../device/detection.ts';
import type { Presentation } from '../scenes/Presentation.ts';

interface Launch {
  /** Sound or video of the first slide needs the learner's gesture. */
  hasOverlay: boolean;
  /** The overlay asks whether to resume. */
  mobileStartAsPrompt: boolean;
  presentation: Presentation;
}

type Start = () => void;

/**
 * What the overlay runs when the learner starts the course: it resumes or starts afresh. The
 * classic theme on desktops gets it bare.
 */
export type StartRequest =
  | Start
  | {
      rejectDeferred: Start;
      /** The learner chooses between resuming and starting over. */
      mobileStartAsPrompt: boolean;
    };

/** Whether the learner starts the course with a click on the start overlay. */
export function needsStartOverlay({
  hasOverlay,
  mobileStartAsPrompt,
  presentation,
}: Launch): boolean {
  if (hasOverlay) return true;
  const { isClassic, isDesktop, isPhonePreview, isMobileAndNotPreview } = detection;
  const isWanted = isClassic || !isDesktop || mobileStartAsPrompt;
  const isPossible =
    isPhonePreview || isMobileAndNotPreview || (!isClassic && !presentation.isPreview());
  return isWanted && isPossible;
}
