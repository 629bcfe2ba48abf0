/** Content folders, by the kind of output that the frame names. */
export const VESK_CONTENT_URL = 'vesk_content/';
const TRIVVET_URL = 'quiz_content/';
const CORVANE_URL = 'presentation_content/';

/** The folder of a kind of output, where its report page lies. */
export function contentFolder(outputType?: string): string {
  if (outputType === 'zx') return TRIVVET_URL;
  return outputType === 'kd' ? CORVANE_URL : VESK_CONTENT_URL;
}
