/** Of Hebrew, Arabic and their kin. */
export const RIGHT_TO_LEFT = /[\u0591-\u07ff\ufb1d-\ufdfd\ufe70-\ufefc]/;

/** Of scripts whose letters take their shape from those beside them. */
export const JOINING = /[\u0600-\u06ff\u0700-\u074f\u1800-\u18af]/;
