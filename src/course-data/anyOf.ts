/**
 * All the fields that the records of a union have, for code that handles any of them. A field that
 * only some of them have may be missing.
 */
export type AnyOf<Each> = Pick<Each, keyof Each> & {
  [Name in Exclude<NamesIn<Each>, keyof Each>]?: Each extends { [N in Name]?: infer Value }
    ? Value
    : never;
};

type NamesIn<Each> = Each extends unknown ? keyof Each : never;
