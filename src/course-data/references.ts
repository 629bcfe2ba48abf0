/**
 * An object path: segments joined by ".", each an id, a name, a `$property`, a `#variable` or one
 * of the words `_player`, `_playerVars`, `_parent`, `_this`, `_children`, `_currentSlide`.
 * It is resolved from the model that the record belongs to.
 */
export type ObjectPath = string;

/** An operand or argument: `type` says how `value` is read. */
export type TypedRef =
  | { type: 'string'; value: string }
  | { type: 'boolean'; value: boolean }
  | { type: 'object'; value: unknown }
  /** Numeric text is parsed; "RAND|low|high" stays text until a number variable takes it. */
  | { type: 'num' | 'number'; value: number | string }
  /** The value of the variable at this path. */
  | { type: 'var' | 'variable'; value: ObjectPath }
  /** The player property at this path, its last segment `$` and the property's name. */
  | { type: 'property'; value: ObjectPath }
  | { type: 'drawid'; value: ObjectPath }
  /** A parameter of the running action group. */
  | { type: 'param'; value: string }
  /** A named entry of the running `foreach`. */
  | { type: 'valueref'; value: string }
  /** A field of the running action's context. */
  | { type: 'actparam'; value: string }
  /** A reference inside a reference. */
  | { type: 'ref'; value: TypedRef };

/** An object named in a list of objects. */
export type ObjectRef = { kind: 'objref' } & TypedRef;

/** Names the command set "commandset-" + `i` of library `l` of the path library. */
export interface PathRef {
  l: string;
  i: number;
}
