/** Content folders, by the kind of output that the frame names. */
export const VESK_CONTENT_URL = 'vesk_content/';
export const TRIVVET_URL = 'quiz_content/';
export const CORVANE_URL = 'presentation_content/';
