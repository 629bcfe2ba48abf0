/**
 * Of a union of records, those of one kind. Several kinds may share one record type, which
 * `Extract` would leave out.
 */
export type OfKind<Each extends { kind: string }, Kind> = Each extends unknown
  ? Kind extends Each['kind']
    ? Each & { kind: Kind }
    : never
  : never;
