/**
 * What the SCORM standards let a course write of an answer. Many LMSs take more, the strict ones take
 * exactly this.
 */
export interface AnswerTypes {
  /** By the field's name without numbers, such as "objectives.id". */
  fields: Record<string, RegExp>;
  /** What was answered, and what would be right, by the type of question. */
  responses: Record<string, RegExp>;
}

const whole = (pattern: string) => new RegExp(`^(${pattern})?$`, 'i');

const CHARACTER = '[a-z\\d]';

export const answerTypes12: AnswerTypes = {
  fields: {
    id: /^[!-~]{1,255}$/,
    'objectives.id': /^[!-~]{1,255}$/,
    weighting: /^-?\d+(\.\d+)?$/,
  },
  responses: {
    'true-false': whole('[01tf]'),
    choice: whole(`${CHARACTER}(,${CHARACTER})*`),
    sequencing: whole(`${CHARACTER}(,${CHARACTER})*`),
    matching: whole(`${CHARACTER}\\.${CHARACTER}(,${CHARACTER}\\.${CHARACTER})*`),
    likert: whole(CHARACTER),
    'fill-in': whole('.{1,255}'),
  },
};

const IN_ADDRESSES = "(?:[\\w\\-.~:/?#@!$&'()*+;=]|%[\\da-f]{2})";
const IDENTIFIER = `${IN_ADDRESSES}{1,250}`;

export const answerTypes2004: AnswerTypes = {
  fields: {
    id: whole(`${IN_ADDRESSES}{1,4000}`),
    'objectives.id': whole(`${IN_ADDRESSES}{1,4000}`),
    description: whole('.{1,250}'),
    weighting: /^-?\d{1,10}(\.\d{1,7})?$/,
  },
  responses: {
    choice: whole(`${IDENTIFIER}(\\[,\\]${IDENTIFIER})*`),
    sequencing: whole(`${IDENTIFIER}(\\[,\\]${IDENTIFIER})*`),
    matching: whole(
      `${IDENTIFIER}\\[\\.\\]${IDENTIFIER}(\\[,\\]${IDENTIFIER}\\[\\.\\]${IDENTIFIER})*`,
    ),
    likert: whole(IDENTIFIER),
    'fill-in': whole('.{1,250}'),
    'long-fill-in': whole('.{1,4000}'),
  },
};

/** Whatever is not of an answer fits. */
export function fitsAnswer(
  { fields, responses }: AnswerTypes,
  element: string,
  value: string,
  typeOf: (index: string) => string,
): boolean {
  const [, index = '', field = ''] = /^cmi\.interactions\.(\d+)\.(.+)$/.exec(element) ?? [];
  const type = /response/.test(field)
    ? responses[typeOf(index)]
    : fields[field.replace(/\.\d+/g, '')];
  return type?.test(value) ?? true;
}
