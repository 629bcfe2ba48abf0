/**
 * A variable of an object, layer, slide, scene, draw, quiz or of the course.
 * Without `resume` it is kept in the resume data.
 */
export type VariableRecord = { kind: 'variable'; name: string; resume?: boolean } & (
  | { type: 'string'; value: string }
  | { type: 'boolean'; value: boolean }
  /** The text "RAND|low|high" becomes a random whole number from low to high. */
  | { type: 'number'; value: number | `RAND|${number}|${number}` }
);

export type VariableValue = string | number | boolean;
