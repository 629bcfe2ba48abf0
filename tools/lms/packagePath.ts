import type { PresentationRecord } from '../../src/course-data/index.ts';
import type { LaunchGlobals } from '../../src/launch/settings.ts';
import type { FrameVariant } from './frameVariants.ts';

/** What a launch changes in the package's settings, so that every variant can be tried. */
export interface PackageChanges {
  /** Page settings, such as `themeName`. */
  globals?: Partial<LaunchGlobals>;
  /** Settings of the LMS layer, such as `strLMSStandard`. */
  lms?: Record<string, unknown>;
  /** Another choice of the author's for the frame. */
  frame?: FrameVariant;
  /** The origin that usage metrics go to. */
  metricsService?: string;
  /** Of the course itself, such as `preview`. */
  presentation?: Partial<PresentationRecord>;
}

/** Below this path the server changes the package's settings as the next segment says. */
export const CHANGED_PACKAGE = '/with/';

/** Where the test server has the package, with its settings changed. */
export function packagePath(changes: PackageChanges = {}): string {
  const isUnchanged = Object.keys(changes).length === 0;
  return isUnchanged
    ? '/package/'
    : `${CHANGED_PACKAGE}${encodeURIComponent(JSON.stringify(changes))}/`;
}
